using System.Runtime.InteropServices;

namespace LanternDrift.Engine.Drawing;

/// <summary>Two layers of cloud shadows on the land: tiling in x and y, offset in z and w.</summary>
/// <param name="Strength">How much of the sun a cloud takes.</param>
internal readonly record struct CloudShadows(float Strength, Vector4 First, Vector4 Second);

/// <summary>All that one picture shows, sorted into passes. Components fill it; it makes no graphics call.</summary>
internal sealed class DrawList
{
    /// <summary>As in lighting.glsl.</summary>
    public const int MostLamps = 12;

    /// <summary>As in sight.glsl.</summary>
    public const int MostInSight = 4;

    /// <summary>The fourth number of a solid's tint: how much light its edges catch.</summary>
    public const float RimLight = 0.75f;

    // Light from too low burns a spot into the ground.
    private const float LowestLamp = 1.1f;

    /// <summary>The radius of what a lamp shows that lights nothing.</summary>
    private const float LampGlowRadius = 1;

    private readonly List<Vector4> _lamps = [];
    private readonly List<Vector4> _inSight = [];
    private readonly List<ShadowCaster> _casters = [];
    private readonly TextRoom _textRoom = new();
    private readonly Pass[] _passes;
    private View _view;
    private int _carriedLamps;
    private float _dark;

    public DrawList() =>
        _passes =
        [
            Land, SimpleLand, Sea, Haze, Cover, Shadows, Marks, Solids, Crowds, GivingWay, Dissolving, Shapes, Glows, Over,
        ];

    public MeshPass Land { get; } = new();

    /// <summary>Land that is lit at its corners only.</summary>
    public MeshPass SimpleLand { get; } = new();

    public MeshPass Sea { get; } = new();

    /// <summary>Shows in place of the sea's meshes.</summary>
    public FlatSea? FlatSea { get; set; }

    public QuadPass Haze { get; } = new();

    /// <summary>Darkness over land and sea, behind all that matters.</summary>
    public QuadPass Cover { get; } = new();

    public QuadPass Shadows { get; } = new();

    /// <summary>Quads on the ground, below everything that moves.</summary>
    public QuadPass Marks { get; } = new();

    public MeshPass Solids { get; } = new();

    /// <summary>Simple versions of figures.</summary>
    public MeshPass Crowds { get; } = new();

    /// <summary>Figures that let show through what has to stay in sight.</summary>
    public MeshPass GivingWay { get; } = new();

    /// <summary>Figures with holes. They have no outline, which would show through.</summary>
    public MeshPass Dissolving { get; } = new();

    /// <summary>See-through meshes without light.</summary>
    public MeshPass Shapes { get; } = new();

    public QuadPass Glows { get; } = new();

    /// <summary>Quads that nothing may hide: bars, warnings and the enemies' shots.</summary>
    public QuadPass Over { get; } = new();

    public List<FloatingText> Texts { get; } = [];

    public ref readonly View View => ref _view;

    public Light? ChosenLight { get; set; }

    public (Place Model, Matrix4x4 World)? Place { get; set; }

    public Light Light => ChosenLight ?? Place?.Model.Light ?? Light.Plain;

    public CloudShadows Clouds { get; set; }

    /// <summary>Place and reach of those that give light. Carried lamps go before those that stand.</summary>
    public ReadOnlySpan<Vector4> Lamps => CollectionsMarshal.AsSpan(_lamps)[..Math.Min(_lamps.Count, MostLamps)];

    /// <summary>Middle and half the width of what nothing in <see cref="GivingWay"/> may hide.</summary>
    public ReadOnlySpan<Vector4> InSight => CollectionsMarshal.AsSpan(_inSight)[..Math.Min(_inSight.Count, MostInSight)];

    public bool IsEmpty => Texts.Count == 0 && FlatSea is null && Array.TrueForAll(_passes, static pass => pass.IsEmpty);

    public void Begin(in View view)
    {
        foreach (var pass in _passes)
            pass.Clear();

        _lamps.Clear();
        _inSight.Clear();
        _casters.Clear();
        Texts.Clear();
        _textRoom.Clear();
        _view = view;
        _carriedLamps = 0;
        _dark = 0;
        ChosenLight = null;
        Place = null;
        FlatSea = null;
        Clouds = default;
    }

    /// <summary>Of several the darkest counts.</summary>
    public void Darken(float share) => _dark = MathF.Max(_dark, share);

    /// <param name="scale">Of the glow around it, for one whose bearer is made larger or smaller.</param>
    public void AddLamp(Vector3 at, float reach, bool carried, float scale = 1)
    {
        if (!_view.Sees(at, MathF.Max(reach, LampGlowRadius * scale))) return;

        ModelLibrary.Current.LampGlow?.Draw(this, new(at, Vector3.UnitX, Size: scale, Tint: Vector4.One, Share: 0));
        if (reach == 0) return;

        if (carried) _lamps.Insert(_carriedLamps++, new(at with { Y = MathF.Max(at.Y, LowestLamp) }, reach));
        else _lamps.Add(new(at, reach));
    }

    public void KeepInSight(Vector3 middle, float halfWidth) => _inSight.Add(new(middle, halfWidth));

    /// <summary>A soft round shadow where something stands and, if it casts one, a long one away from the light.</summary>
    public void AddShadow(Vector3 at, float width, float height, bool casts)
    {
        ShadowCaster caster = new(at, width, height, casts);
        if (width > 0 && _view.Sees(at, caster.Reach)) _casters.Add(caster);
    }

    /// <summary>Numbers fade where they would hide this quad.</summary>
    public void AddDanger(in Matrix4x4 quad) => _textRoom.AddDanger(_view, quad);

    /// <summary>Adds what has to wait until the light and all lamps are known.</summary>
    public void End()
    {
        foreach (var caster in _casters)
            caster.Draw(this, CollectionsMarshal.AsSpan(_lamps));

        if (Place is var (place, world)) place.Haze.Draw(this, world);
        if (_dark > 0) Cover.Add(QuadKind.Dark, Matrix4x4.Identity, new(Light.Ink, _dark));

        _textRoom.Arrange(CollectionsMarshal.AsSpan(Texts), _view.Aspect);
    }
}
