using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Lets keepers show through a large creature that stands in front of them.</summary>
[Needs(typeof(FigureView))]
public sealed class ShowsSquad : Component
{
    /// <summary>Of each four by four points, an even grid of four stays.</summary>
    private const float MostSheer = 0.75f;

    private const float SheerPerSecond = 4;

    /// <summary>Head and feet: it is enough that one of them is hidden.</summary>
    private static readonly Vector3[] _partsOfKeeper = [new(0, 0.2f, 0), new(0, 1.3f, 0)];

    protected override void OnUpdate()
    {
        var figure = SceneObject.Get<FigureView>()!;
        var wanted = HidesKeeper(figure) ? MostSheer : 0;
        var most = SheerPerSecond * Time.WorldDelta;
        figure.Sheer += Math.Clamp(wanted - figure.Sheer, -most, most);
    }

    private static bool HidesKeeper(FigureView figure)
    {
        if (CameraController._Camera is not { SceneObject.Position: var eye }) return false;

        foreach (var keeper in Actor._Actors.Values)
        {
            if (keeper._Dead) continue;

            foreach (var part in _partsOfKeeper)
            {
                if (figure.Hides(keeper.SceneObject.Position + part, eye)) return true;
            }
        }

        return false;
    }
}
