using System.Runtime.InteropServices;

namespace LanternDrift.Engine.Drawing;

/// <summary>All that one picture shows, sorted into passes. Components fill it; it makes no graphics call.</summary>
internal sealed class DrawList
{
    /// <summary>As in lighting.glsl.</summary>
    public const int MostLamps = 12;

    /// <summary>The fourth number of a solid's tint: how much light its edges catch.</summary>
    public const float RimLight = 0.75f;

    // Light from too low burns a spot into the ground.
    private const float LowestLamp = 1.1f;

    private readonly List<Vector4> _lamps = [];
    private readonly List<(Vector3 At, float Width, float Height, bool Casts)> _shadows = [];
    private readonly Pass[] _passes;
    private View _view;
    private int _carriedLamps;
    private float _dark;

    public DrawList() => _passes = [Land, SimpleLand, Sea, Haze, Cover, Shadows, Marks, Solids, Crowds, Shapes, Glows, Over];

    public Pass Land { get; } = new();
    public Pass SimpleLand { get; } = new();
    public Pass Sea { get; } = new();
    public Pass Haze { get; } = new();

    /// <summary>Darkness over land and sea, behind all that matters.</summary>
    public Pass Cover { get; } = new();

    public Pass Shadows { get; } = new();

    /// <summary>Quads on the ground, below everything that moves.</summary>
    public Pass Marks { get; } = new();

    public Pass Solids { get; } = new();

    /// <summary>Simple versions of figures.</summary>
    public Pass Crowds { get; } = new();

    /// <summary>See-through meshes without light.</summary>
    public Pass Shapes { get; } = new();

    public Pass Glows { get; } = new();

    /// <summary>Quads that nothing may hide: bars, warnings and the enemies' shots.</summary>
    public Pass Over { get; } = new();

    public List<FloatingText> Texts { get; } = [];

    public ref readonly View View => ref _view;

    public Light? ChosenLight { get; set; }

    public (Place Model, Matrix4x4 World)? Place { get; set; }

    public Light Light => ChosenLight ?? Place?.Model.Light ?? Light.Plain;

    /// <summary>Two layers of cloud shadows on the land: tiling in x and y, offset in z and w.</summary>
    public (float Strength, Vector4 First, Vector4 Second) Clouds { get; set; }

    /// <summary>The colour of shadows and darkness.</summary>
    public Vector3 Ink => Light.Ink;

    /// <summary>Place and reach of those that give light. Carried lamps go before those that stand.</summary>
    public ReadOnlySpan<Vector4> Lamps => CollectionsMarshal.AsSpan(_lamps)[..Math.Min(_lamps.Count, MostLamps)];

    public bool IsEmpty => Texts.Count == 0 && Array.TrueForAll(_passes, static pass => pass.Batches.Count == 0);

    public void Begin(in View view)
    {
        foreach (var pass in _passes) pass.Clear();
        _lamps.Clear();
        _shadows.Clear();
        Texts.Clear();
        (_view, _carriedLamps, _dark, ChosenLight, Place, Clouds) = (view, 0, 0, null, null, default);
    }

    /// <summary>Of several the darkest counts.</summary>
    public void Darken(float share) => _dark = MathF.Max(_dark, share);

    public void AddLamp(Vector3 at, float reach, bool carried)
    {
        if (!_view.Sees(at, MathF.Max(reach, 1))) return;
        ModelLibrary.Current.LampGlow?.Draw(this, new(at, Vector3.UnitX, 1, Vector4.One, 0));
        if (reach == 0) return;
        if (carried) _lamps.Insert(_carriedLamps++, new(at with { Y = MathF.Max(at.Y, LowestLamp) }, reach));
        else _lamps.Add(new(at, reach));
    }

    /// <summary>A soft round shadow where something stands and, if it casts one, a long one away from the light.</summary>
    public void AddShadow(Vector3 at, float width, float height, bool casts)
    {
        if (width > 0 && _view.Sees(at, width + 2 * height)) _shadows.Add((at, width, height, casts));
    }

    /// <summary>Adds what has to wait until the light and all lamps are known.</summary>
    public void End()
    {
        foreach (var (at, width, height, casts) in _shadows)
        {
            Shadows.AddQuad(Axes.Lying(at, width * 0.56f, width * 0.56f, Vector3.UnitX), new(Ink, 0.5f), QuadKind.Disc, 0.7f);
            if (casts && Vector3.Distance(at, _view.Eye) < RenderQuality.Current.ShadowDistance) AddLongShadow(at, width, height);
        }

        if (Place is var (place, world)) AddHaze(place, world);
        if (_dark > 0) Cover.AddQuad(Matrix4x4.Identity, new(Ink, _dark), QuadKind.Dark);
    }

    private void AddHaze(Place place, in Matrix4x4 world)
    {
        Vector4 mist = new(Light.CoastMist, 0.55f);
        foreach (var puff in place.Mist)
            Haze.AddQuad(_view.Facing(Vector3.Transform(puff, world), 4.2f, 1.9f), mist, QuadKind.Disc, 0.8f);
        if (place.Glade is var (at, colour))
            Haze.AddQuad(Axes.Lying(at, 16, 12, Vector3.UnitX) * world, new(colour, Light.Glade), QuadKind.Disc, 1.1f, adds: 1);
    }

    private void AddLongShadow(Vector3 at, float width, float height)
    {
        // How far from a lamp, as a share of its reach, its shadows have faded.
        const float faded = 1.15f;
        var (away, dark, length) = (Light.Land.From, Light.Shadow, height * 1.3f);
        if (Light.IsNight)
        {
            var nearest = faded;
            foreach (var lamp in _lamps)
            {
                var way = at - new Vector3(lamp.X, at.Y, lamp.Z);
                if (way.Length() / lamp.W >= nearest) continue;
                (nearest, away) = (way.Length() / lamp.W, way);
                length = height * Math.Clamp(0.5f + way.Length() * 0.35f, 0.5f, 2);
            }

            dark *= MathF.Min(1, (faded - nearest) * 2);
            if (dark < 0.01f || away.LengthSquared() < 0.01f) return;
        }

        away = Axes.Level(away);
        var half = length / 2 + width * 0.2f;
        Shadows.AddQuad(Axes.Lying(at + away * (half - width * 0.25f), half, width * 0.5f, away), new(Ink, dark), QuadKind.Cast);
    }
}
