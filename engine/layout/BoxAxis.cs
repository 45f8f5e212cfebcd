namespace LanternDrift.Engine;

/// <summary>
/// How a box stands in its parent along one axis. "Low" is left or bottom. What an author has written is kept beside
/// what follows from it, so that the words may come in any order.
/// </summary>
internal record struct BoxAxis()
{
    private const float Middle = 0.5f;

    // What an author writes: see the words of Box.
    public float? Low;
    public float? High;
    public float? Length;
    public float? WrittenPivot;
    public float LowMargin;
    public float HighMargin;
    public float AreaLow;
    public float AreaHigh = 1;
    public bool Fills;

    // What follows from it.
    public float AnchorLow = Middle;
    public float AnchorHigh = Middle;
    public float Pivot = Middle;

    /// <summary>From the anchors to the pivot.</summary>
    public float Position;

    /// <summary>How much longer the box is than the stretch between its anchors; null while it sizes itself.</summary>
    public float? Extent;

    /// <summary>The share of its length by which the pivot lies inside the edge that the box is pinned with.</summary>
    public float PivotInset;

    /// <summary>The object's local position as the box last set it. Another value means that code has moved the object.</summary>
    public float Written;

    public readonly float SpaceLow => Low ?? LowMargin;

    public readonly float SpaceHigh => High ?? HighMargin;

    public readonly float Spacing => SpaceLow + SpaceHigh;

    public readonly float PivotOrMiddle => WrittenPivot ?? Middle;

    public readonly bool Stretches => AnchorLow != AnchorHigh;

    /// <summary>Places the axis as the author has written it.</summary>
    public void Derive()
    {
        var isHeldAtBothEnds = Low is not null && High is not null;
        if (Fills || isHeldAtBothEnds) Stretch();
        else Pin();
    }

    public void SetAnchors(float low, float high)
    {
        AnchorLow = low;
        AnchorHigh = high;

        // Between two anchors no box sizes itself.
        if (low != high) Extent ??= 0;
    }

    public void SetLength(float length, float parentLength)
    {
        Length = length;
        Extent = length - (AnchorHigh - AnchorLow) * parentLength;
    }

    /// <summary>The length that anchors and extent give; null for a box that sizes itself.</summary>
    public readonly float? LengthIn(float parentLength) => Extent + (AnchorHigh - AnchorLow) * parentLength;

    /// <summary>The most that a box which sizes itself may take.</summary>
    public readonly float RoomIn(float parentLength) => Math.Max(0, (AreaHigh - AreaLow) * parentLength - Spacing);

    public readonly float AnchorIn(float parentLow, float parentLength) =>
        parentLow + float.Lerp(AnchorLow, AnchorHigh, Pivot) * parentLength;

    private void Stretch()
    {
        AnchorLow = AreaLow;
        AnchorHigh = AreaHigh;
        Pivot = PivotOrMiddle;
        PivotInset = 0;
        Position = SpaceLow * (1 - Pivot) - SpaceHigh * Pivot;
        Extent = -Spacing;
    }

    /// <summary>Holds the box at one end of its area, or in the middle.</summary>
    private void Pin()
    {
        var end = Middle;
        if (Low is not null) end = 0;
        else if (High is not null) end = 1;

        AnchorLow = float.Lerp(AreaLow, AreaHigh, end);
        AnchorHigh = AnchorLow;
        Pivot = WrittenPivot ?? end;
        PivotInset = end == Middle ? 0 : Pivot - end;
        Position = Low ?? -High ?? (LowMargin - HighMargin) / 2;
        Extent = Length;
    }
}
