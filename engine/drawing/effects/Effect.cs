namespace LanternDrift.Engine.Drawing;

/// <summary>Where an effect stands and how much of its life, from 0 to 1, has passed. The direction lies on the ground.</summary>
/// <param name="HalfOpening">In radians, for the layers that fan out; 0 is all round.</param>
internal readonly record struct EffectMoment(
    Vector3 At, Vector3 Direction, float Size, Vector4 Tint, float Share, float HalfOpening = 0);

/// <summary>A shot, hit or glimmer made of a few layers. It knows no time and keeps no state.</summary>
internal sealed class Effect(DataRow head, ModelLibrary library)
{
    private readonly List<EffectLayer> _layers = [];

    /// <summary>In seconds.</summary>
    public float Life { get; } = head.Number("life", 1, 0.01f, 600);

    public static Effect Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Effects, "effect", name);

    public void Read(DataRow row) => _layers.Add(new(row, library));

    public void Draw(DrawList list, in EffectMoment moment)
    {
        foreach (var layer in _layers)
            layer.Draw(list, moment);
    }
}
