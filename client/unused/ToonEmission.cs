using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Gives one emission to several drawables, so that an animator needs only one track for them.</summary>
public sealed class ToonEmission : Component
{
    [Bound] public Color EmissionColor = Color.Black;

    [Bound] private Drawable[] _objs = [];

    private Color preEmissionColor = Color.Black;

    public Color _MyColor { get; set; }

    protected override void OnUpdate()
    {
        if (EmissionColor == preEmissionColor) return;

        foreach (var drawable in _objs)
            drawable.Emission = EmissionColor;

        preEmissionColor = EmissionColor;
    }
}
