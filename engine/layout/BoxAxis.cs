namespace LanternDrift.Engine;

/// <summary>
/// How a box stands in its parent along one axis. "Low" is left or bottom. What an author has written is kept beside
/// what follows from it, so that the words may come in any order.
/// </summary>
internal record struct BoxAxis()
{
    public float? Low;
    public float? High;
    public float? Length;
    public float? WrittenPivot;
    public float LowMargin;
    public float HighMargin;
    public float AreaLow;
    public float AreaHigh = 1;
    public bool Fills;

    public float AnchorLow = 0.5f;
    public float AnchorHigh = 0.5f;
    public float Pivot = 0.5f;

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

    public readonly float PivotOrMiddle => WrittenPivot ?? 0.5f;

    public readonly bool Stretches => AnchorLow != AnchorHigh;

    public void Derive()
    {
        if (Fills || (Low is not null && High is not null))
        {
            AnchorLow = AreaLow;
            AnchorHigh = AreaHigh;
            Pivot = PivotOrMiddle;
            PivotInset = 0;
            Position = SpaceLow * (1 - Pivot) - SpaceHigh * Pivot;
            Extent = -Spacing;
            return;
        }

        var edge = Low is not null ? 0 : High is not null ? 1 : 0.5f;
        AnchorLow = AnchorHigh = float.Lerp(AreaLow, AreaHigh, edge);
        Pivot = WrittenPivot ?? edge;
        PivotInset = edge == 0.5f ? 0 : Pivot - edge;
        Position = Low ?? -High ?? (LowMargin - HighMargin) / 2;
        Extent = Length;
    }

    public void SetAnchors(float low, float high)
    {
        AnchorLow = low;
        AnchorHigh = high;
        Extent = low == high ? Extent : Extent ?? 0;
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
}
