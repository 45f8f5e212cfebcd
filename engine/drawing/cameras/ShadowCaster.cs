namespace LanternDrift.Engine.Drawing;

/// <summary>Something that stands on the ground. It has a round shadow and, if it casts one, a long one.</summary>
internal readonly record struct ShadowCaster(Vector3 At, float Width, float Height, bool Casts)
{
    /// <summary>In widths.</summary>
    private const float RoundRadius = 0.56f;

    private const float RoundDarkness = 0.5f;
    private const float RoundTightness = 0.7f;

    // A long shadow's length, in heights. By night it grows with each cell from the lamp.
    private const float LengthByDay = 1.3f;
    private const float ShortestByNight = 0.5f;
    private const float LongestByNight = 2;
    private const float GrowthByNight = 0.35f;

    // In widths: what a long shadow is longer at each end, and how far it begins behind the middle.
    private const float Overhang = 0.2f;
    private const float Heel = 0.25f;

    // In a lamp's reaches: how far from it the shadows have faded, and the way over which they do.
    private const float FadedAt = 1.15f;
    private const float FadingWay = 0.5f;

    private const float FaintestDarkness = 0.01f;

    /// <summary>In cells. Nearer to a lamp than this, a shadow has no direction.</summary>
    private const float BelowLamp = 0.1f;

    /// <summary>No shadow lies further from its middle.</summary>
    public float Reach => Width + LongestByNight * Height;

    /// <param name="lamps">Place and reach of each.</param>
    public void Draw(DrawList list, ReadOnlySpan<Vector4> lamps)
    {
        var light = list.Light;
        var radius = Width * RoundRadius;
        var round = Axes.Lying(At, radius, radius, Vector3.UnitX);
        list.Shadows.Add(QuadKind.Disc, round, new(light.Ink, RoundDarkness), RoundTightness);

        if (!Casts || Vector3.Distance(At, list.View.Eye) >= RenderQuality.Current.ShadowDistance) return;

        if (light.IsNight) DrawAwayFromLamp(list, lamps);
        else DrawLong(list, light.Land.From, Height * LengthByDay, light.Shadow);
    }

    private void DrawAwayFromLamp(DrawList list, ReadOnlySpan<Vector4> lamps)
    {
        var nearest = FadedAt;
        var away = Vector3.Zero;
        foreach (var lamp in lamps)
        {
            var way = At - new Vector3(lamp.X, At.Y, lamp.Z);
            var reaches = way.Length() / lamp.W;
            if (reaches >= nearest) continue;

            nearest = reaches;
            away = way;
        }

        var darkness = list.Light.Shadow * MathF.Min(1, (FadedAt - nearest) / FadingWay);
        if (darkness < FaintestDarkness || away.Length() < BelowLamp) return;

        var heights = MathF.Min(ShortestByNight + away.Length() * GrowthByNight, LongestByNight);
        DrawLong(list, away, Height * heights, darkness);
    }

    private void DrawLong(DrawList list, Vector3 away, float length, float darkness)
    {
        away = Axes.Level(away);
        var half = length / 2 + Width * Overhang;
        var middle = At + away * (half - Width * Heel);
        list.Shadows.Add(QuadKind.Cast, Axes.Lying(middle, half, Width / 2, away), new(list.Light.Ink, darkness));
    }
}
