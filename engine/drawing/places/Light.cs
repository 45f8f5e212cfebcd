namespace LanternDrift.Engine.Drawing;

/// <summary>Light and mist of one time of day. Colours are in linear space, with their strength already in them.</summary>
internal sealed class Light(bool isNight)
{
    private static readonly Vector4 _noFog = new(-1e5f, -2e5f, 1e5f, 2e5f);
    private static readonly Tone _plain = new(Sun: new(0.55f), From: -Vector3.UnitY, Sky: new(0.45f), Fog: default, _noFog);

    /// <summary>For a picture in which nothing names a light.</summary>
    public static Light Plain { get; } = new(false);

    /// <summary>By night shadows point away from the nearest lamp instead of the sun.</summary>
    public bool IsNight => isNight;

    public Tone Land { get; private set; } = _plain;

    /// <summary>The sea of mist is lit from behind, so that each puff gets a bright upper edge.</summary>
    public Tone Sea { get; private set; } = _plain;

    /// <summary>On what faces downwards.</summary>
    public Vector3 Below { get; private set; } = new(0.25f);

    /// <summary>On the edges of figures.</summary>
    public Vector3 Rim { get; private set; }

    public Vector3 Lamp { get; private set; } = Vector3.One;

    /// <summary>The fog in the distance, and the picture's background.</summary>
    public Vector3 Far { get; private set; }

    public Vector3 CoastMist { get; private set; }

    /// <summary>The colour of shadows, of darkness and of the picture's corners.</summary>
    public Vector3 Ink { get; private set; }

    /// <summary>How dark the picture's corners are, from 0 to 1.</summary>
    public float Corners { get; private set; }

    /// <summary>How dark long shadows are.</summary>
    public float Shadow { get; private set; } = 0.5f;

    /// <summary>How bright the moon's shine on the sea is.</summary>
    public float Glade { get; private set; }

    public static Light Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Lights, "light", name);

    public void Read(DataRow row)
    {
        switch (row.Kind)
        {
            case "land":
                Land = ReadTone(row);
                break;
            case "sea":
                Sea = ReadTone(row);
                break;
            case "glow":
                Below = row.Light("below");
                Rim = row.Light("rim");
                Lamp = row.Light("lamp");
                break;
            case "air":
                Far = row.Light("far");
                CoastMist = row.Colour("coast", default);
                Glade = row.Number("glade", 0);
                break;
            case "dark":
                Ink = row.Colour("ink", default);
                Corners = row.Number("corners", 0);
                Shadow = row.Number("shadows", 0);
                break;
            default:
                throw row.Error($"a light has no '{row.Kind}'");
        }
    }

    private static Tone ReadTone(DataRow row)
    {
        var from = row.Vector("from");
        if (from == default) throw row.Error("'from' needs a direction");
        from = Vector3.Normalize(Axes.Seen(from.X, from.Z, from.Y));
        return new(row.Light("sun"), from, row.Light("sky"), row.Light("fog"), new(row.Numbers("range", 4)));
    }

    /// <param name="FogRange">The low fog thickens from height x down to y, the far one from distance z to w.</param>
    internal readonly record struct Tone(Vector3 Sun, Vector3 From, Vector3 Sky, Vector3 Fog, Vector4 FogRange);
}
