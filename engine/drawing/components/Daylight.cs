namespace LanternDrift.Engine.Drawing;

/// <summary>Chooses one of the library's lights instead of the place's own, and lets shadows of clouds lie on the land.</summary>
[Tag("daylight")]
public sealed class Daylight : Drawable
{
    [Bound("light")] private Light? _light;

    /// <summary>How much of the sun a cloud takes, from 0 to 1.</summary>
    [Bound] public float Clouds { get; set; }

    /// <summary>A layer of clouds: how often it repeats in twenty cells along x and z, then its offset in repeats.</summary>
    [Bound] public Vector4 FirstLayer { get; set; } = new(1, 1, 0, 0);

    [Bound] public Vector4 SecondLayer { get; set; } = new(2, 2, 0, 0);

    internal override void Draw(DrawList list)
    {
        list.ChosenLight = _light;
        list.Clouds = new(Clouds, FirstLayer, SecondLayer);
    }
}
