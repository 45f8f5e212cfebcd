namespace LanternDrift.Engine.Drawing;

/// <summary>Light and mist of one time of day. Colours are in linear space, with their strength already in them.</summary>
internal sealed class Light(bool isNight)
{
    private static readonly Tone _plain = new(new(0.55f), -Vector3.UnitY, new(0.45f), default, new(-1e5f, -2e5f, 1e5f, 2e5f));

    /// <summary>For a picture in which nothing names a light.</summary>
    public static Light Plain { get; } = new(false);

    /// <summary>By night shadows point away from the nearest lamp instead of the sun.</summary>
    public bool IsNight => isNight;

    public Tone Land { get; private set; } = _plain;

    /// <summary>The sea of mist is lit from behind, so that each puff gets a bright upper edge.</summary>
    public Tone Sea { get; private set; } = _plain;

    public Vector3 Below { get; private set; } = new(0.25f);
    public Vector3 Rim { get; private set; }
    public Vector3 Lamp { get; private set; } = Vector3.One;
    public Vector3 Far { get; private set; }
    public Vector3 CoastMist { get; private set; }

    /// <summary>The colour of shadows, of darkness and of the picture's corners.</summary>
    public Vector3 Ink { get; private set; }

    public float Corners { get; private set; }
    public float Shadow { get; private set; } = 0.5f;
    public float Glade { get; private set; }

    public static Light Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Lights, "light", name);

    public void Read(DataRow row)
    {
        switch (row.Kind)
        {
            case "land": Land = ReadTone(row); break;
            case "sea": Sea = ReadTone(row); break;
            case "glow": (Below, Rim, Lamp) = (row.Light("below"), row.Light("rim"), row.Light("lamp")); break;
            case "air": (Far, CoastMist, Glade) = (row.Light("far"), row.Colour("coast", default), row.Number("glade", 0)); break;
            case "dark":
                (Ink, Corners, Shadow) = (row.Colour("ink", default), row.Number("corners", 0), row.Number("shadows", 0));
                break;
            default: throw row.Error($"a light has no '{row.Kind}'");
        }
    }

    private static Tone ReadTone(DataRow row)
    {
        var from = row.Vector("from");
        if (from == default) throw row.Error("'from' needs a direction");
        from = Vector3.Normalize(Axes.Seen(from.X, from.Z, from.Y));
        return new(row.Light("sun"), from, row.Light("sky"), row.Light("fog"), new(row.Numbers("range", 4)));
    }

    internal readonly record struct Tone(Vector3 Sun, Vector3 From, Vector3 Sky, Vector3 Fog, Vector4 FogRange);
}
