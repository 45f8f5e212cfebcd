using World = LanternDrift.Client.World;

namespace LanternDrift.Tests;

/// <summary>The grounds of the battle scenes, as the client hands them to the library.</summary>
internal sealed class Islands
{
    private readonly Dictionary<int, Ground> _byScene = [];

    public Islands(Tables tables)
    {
        using var game = new TestGame().LogIn();
        foreach (var scene in tables.All<CDatasetStage_sceneData>())
        {
            game.Await(Scenes.Load(scene.Scene));
            game.Step();
            var world = (WorldTwin)Exports.Find(World.Instance!._NativeComponentPtr)!;
            _byScene[scene.ID] = world.Ground ?? throw new InvalidDataException($"{scene.Scene} lays no ground.");
        }
    }

    /// <summary>A copy, since a battle puts its props on it.</summary>
    public Ground GroundOf(int sceneId)
    {
        var ground = _byScene[sceneId];
        sbyte[] levels = [.. Enumerable.Range(0, ground.TileCount).Select(tile => (sbyte)(ground.IsFree(tile) ? 0 : 1))];
        return new Ground(ground.Frame, ground.TileSize * Ground.TilesAcrossACell, ground.CellsX, ground.CellsY, levels);
    }
}
