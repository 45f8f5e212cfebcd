namespace LanternDrift.Engine.Drawing;

public enum EffectEnding { Vanish, Repeat, Stay }

/// <summary>
/// Plays one of the library's effects from the moment it is enabled. The effect points along the object's +x, has the
/// object's scale, and its tinted layers take the colour.
/// </summary>
[Tag("effect")]
public sealed class EffectView : Drawable
{
    [Bound("plays")] private Effect _effect = null!;
    private double _began;

    [Bound] public EffectEnding Ending { get; set; }

    /// <summary>How long one round takes; at 0, as long as the library says.</summary>
    [Bound] public float Seconds { get; set; }

    /// <summary>From 0 to 1 it holds the effect at that share of its life. Below 0 the effect follows the clock.</summary>
    [Bound] public float Share { get; set; } = -1;

    /// <summary>The degrees over which its <c>fan</c> layers open; at 0 they go all round.</summary>
    [Bound] public float Opening { get; set; }

    public float Life => Seconds > 0 ? Seconds : _effect.Life;

    public void Restart() => _began = Time.WorldNow;

    internal override void Draw(DrawList list)
    {
        var rounds = Share >= 0 ? Share : (Time.WorldNow - _began) / Life;
        if (rounds > 1 && Ending == EffectEnding.Vanish) return;

        var share = (float)(rounds > 1 && Ending == EffectEnding.Repeat ? rounds % 1 : Math.Min(rounds, 1));
        var place = SceneObject.WorldMatrix;
        var halfOpening = float.DegreesToRadians(Opening) / 2;
        _effect.Draw(list, new(place.Translation, Axes.Level(Axes.Front(place)), Axes.Size(place), Tint, share, halfOpening));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Restart();
    }
}
