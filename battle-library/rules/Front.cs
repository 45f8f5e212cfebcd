namespace GameCenterPlugin;

/// <summary>
/// How the blow of an area goes over it: outwards from its middle, or from the left edge of the screen to the right one. So it
/// meets each target when its picture does.
/// </summary>
/// <param name="First">The tick of the area's life in which the blow sets out.</param>
/// <param name="Last">The tick in which it has gone over the whole area.</param>
internal sealed record Front(bool IsAcross, int First, int Last)
{
    /// <param name="offset">From the area's middle to the target.</param>
    /// <param name="age">Of the area, in ticks.</param>
    public bool HasReached(Vector2 offset, float targetRadius, float areaRadius, int age)
    {
        if (age < First) return false;
        if (age >= Last) return true;

        var share = (float)(age - First) / (Last - First);
        if (!IsAcross) return offset.Length() - targetRadius <= areaRadius * share;

        // The camera looks along −z, so that the ground's x runs from the right to the left.
        var line = areaRadius * (1 - 2 * share);
        return offset.X + targetRadius >= line;
    }
}
