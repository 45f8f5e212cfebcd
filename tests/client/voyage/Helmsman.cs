using GameCenterPlugin;
using Actor = LanternDrift.Client.Actor;
using World = LanternDrift.Client.World;

namespace LanternDrift.Tests;

/// <summary>
/// Fights one battle. Where there is auto-play it switches that on. Where there is none it walks by keys to where auto-play
/// would go, casts what is charged, and leaves through the gate once that is open.
/// </summary>
internal sealed class Helmsman(TestGame game)
{
    /// <summary>How far ahead a way is judged, in the world's units.</summary>
    private const float Stride = 1;

    private const float TileSize = 1f / Ground.TilesAcrossACell;

    /// <summary>Less of a way than this along an axis isn't worth its key.</summary>
    private const float Trifle = 0.15f;

    /// <summary>The ways that the keys can give, on the ground as x and z.</summary>
    private static readonly Vector2[] _ways = [.. Enumerable.Range(0, 8).Select(eighth => Geometry.Direction(45 * eighth))];

    private static readonly Vector2[] _sides = [Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY];

    private readonly Toggle? _autoPlay = Voyages.Shows("ToggleAuto") ? Hand.Find<Toggle>("ToggleAuto") : null;

    /// <summary>Null while the gate is shut.</summary>
    private Dictionary<Vector2, Vector2>? _wayOut;

    private static Battle Battle => ((WorldTwin)Exports.Find(World.Instance!._NativeComponentPtr)!).Battle!;

    private static Vector2 Leader => Battle.Squad.Leader.Position;

    public void Act()
    {
        if (_autoPlay is null) Steer();
        else if (!_autoPlay.IsOn && Hand.CanReach(_autoPlay.SceneObject)) game.Click(_autoPlay);
    }

    private static Vector2 SafestWay()
    {
        var outlook = new Outlook(Battle, true);
        outlook.Survey();
        return _ways.Where(way => Battle.Ground.IsFree(Leader + way * Stride)).DefaultIfEmpty()
            .MaxBy(way => outlook.Score(Leader + way * Stride));
    }

    private static Vector2 TileOf(Vector2 place) =>
        TileSize * new Vector2(MathF.Floor(place.X / TileSize) + 0.5f, MathF.Floor(place.Y / TileSize) + 0.5f);

    /// <summary>For each free tile the next one on the shortest walk to the mark that the player is shown.</summary>
    private static Dictionary<Vector2, Vector2> ChartTheWayOut()
    {
        var mark = Hand.Find("way_out").Position;
        var goal = TileOf(new Vector2(mark.X, mark.Z));
        var onwards = new Dictionary<Vector2, Vector2> { [goal] = goal };
        var reached = new Queue<Vector2>([goal]);
        while (reached.TryDequeue(out var tile))
        {
            foreach (var beside in _sides.Select(side => tile + side * TileSize))
            {
                if (Battle.Ground.IsFree(beside) && onwards.TryAdd(beside, tile)) reached.Enqueue(beside);
            }
        }

        return onwards;
    }

    private static void Walk(Vector2 way)
    {
        // On the screen, +x is left and +z is down.
        Hold(Key.A, way.X > Trifle);
        Hold(Key.D, way.X < -Trifle);
        Hold(Key.S, way.Y > Trifle);
        Hold(Key.W, way.Y < -Trifle);
    }

    private static void Hold(Key key, bool isHeld)
    {
        if (isHeld) Input.PressKey(key);
        else Input.ReleaseKey(key);
    }

    private void Steer()
    {
        if (Voyages.Shows("way_out")) _wayOut ??= ChartTheWayOut();
        Walk(_wayOut is null ? SafestWay() : _wayOut[TileOf(Leader)] - Leader);
        CastWhatIsCharged();
    }

    /// <summary>A follower must be made the leader first.</summary>
    private void CastWhatIsCharged()
    {
        foreach (var (seat, keeper) in Actor._Actors.Values.Index())
        {
            if (keeper._Dead || !keeper.HasFullEnergy()) continue;

            var button = keeper == Actor.MyActor ? "ButtonBurst" : $"SelectActorButton{seat + 1}";
            game.Click(Hand.MiddleOf(Hand.Find(button)));
            return;
        }
    }
}
