namespace LanternDrift.Engine;

public enum FillAxes { None, Width, Height, Parent }

/// <summary>The state of the nearest control in which a part of it shows.</summary>
public enum ShownWhen { Always, On, Off, Hover, Pressed, Enabled, Disabled }

// The words in which templates place a box; engine/widgets/README.md explains them. Each one places its axis anew.
public sealed partial class Box
{
    /// <summary>Moves the box to the right of where it would stand, in a stack too. This is what animations move.</summary>
    [Bound] public float X { get; set; }

    /// <summary>Moves the box up from where it would stand.</summary>
    [Bound] public float Y { get; set; }

    /// <summary>The box's share of the spare room along its row or column.</summary>
    [Bound] public float Grow { get; set; }

    /// <summary>Whether the box places itself although its parent is a stack.</summary>
    [Bound] public bool Free { get; set; }

    /// <summary>False lets the box and all below it reach beyond the masks above it.</summary>
    [Bound] public bool Masked { get; set; } = true;

    [Bound] public ShownWhen When { get; set; }

    [Bound] public float Left { set => PlaceAcross(_horizontal with { Low = value }); }

    [Bound] public float Right { set => PlaceAcross(_horizontal with { High = value }); }

    [Bound] public float Bottom { set => PlaceUpright(_vertical with { Low = value }); }

    [Bound] public float Top { set => PlaceUpright(_vertical with { High = value }); }

    [Bound]
    public FillAxes Fill
    {
        set
        {
            PlaceAcross(_horizontal with { Fills = value is FillAxes.Width or FillAxes.Parent });
            PlaceUpright(_vertical with { Fills = value is FillAxes.Height or FillAxes.Parent });
        }
    }

    /// <summary>Left, top, right, bottom.</summary>
    [Bound]
    public Vector4 Margin
    {
        set
        {
            PlaceAcross(_horizontal with { LowMargin = value.X, HighMargin = value.Z });
            PlaceUpright(_vertical with { LowMargin = value.W, HighMargin = value.Y });
        }
    }

    /// <summary>The part of the parent that the other words refer to: shares from the left and the bottom, twice.</summary>
    [Bound]
    public Vector4 Area
    {
        set
        {
            PlaceAcross(_horizontal with { AreaLow = value.X, AreaHigh = value.Z });
            PlaceUpright(_vertical with { AreaLow = value.Y, AreaHigh = value.W });
        }
    }

    [Bound("width")] private float? WrittenWidth { set => PlaceAcross(_horizontal with { Length = value }); }

    [Bound("height")] private float? WrittenHeight { set => PlaceUpright(_vertical with { Length = value }); }

    [Bound("size")]
    private Vector2 WrittenSize
    {
        set
        {
            WrittenWidth = value.X;
            WrittenHeight = value.Y;
        }
    }

    [Bound("pivot")]
    private Vector2 WrittenPivot
    {
        set
        {
            PlaceAcross(_horizontal with { WrittenPivot = value.X });
            PlaceUpright(_vertical with { WrittenPivot = value.Y });
        }
    }

    private void PlaceAcross(in BoxAxis written)
    {
        _horizontal = written;
        _horizontal.Derive();
    }

    private void PlaceUpright(in BoxAxis written)
    {
        _vertical = written;
        _vertical.Derive();
    }
}
