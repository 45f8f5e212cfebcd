namespace LanternDrift.Engine.Drawing;

/// <summary>How much work a picture may take. Templates name one of the library's.</summary>
public sealed class RenderQuality
{
    private RenderQuality() { }

    internal RenderQuality(DataRow row)
    {
        Scale = row.Number("scale", Scale, least: 0.1f, most: 1);
        Oversample = row.Number("oversample", Oversample, least: 1, most: 2);
        ShadowDistance = row.Number("shadows", ShadowDistance);
        FineLamps = row.Has("fine-lamps");
    }

    public static RenderQuality Current { get; set; } = new();

    /// <summary>The most lines of a picture that is fitted to the window or a widget, as a share of the window's.</summary>
    public float Scale { get; } = 1;

    /// <summary>Further from the eye nothing casts a long shadow.</summary>
    public float ShadowDistance { get; set; } = 100;

    /// <summary>A camera that smooths edges draws this many times as large, and shrinks the picture.</summary>
    internal float Oversample { get; } = 1;

    /// <summary>The light on figures is worked out for each pixel, and not for each corner.</summary>
    internal bool FineLamps { get; } = true;

    public static RenderQuality Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Qualities, "quality", name);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Current = new();
}
