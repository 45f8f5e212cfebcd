namespace LanternDrift.Engine;

/// <summary>Something that has a size of its own to offer: a text, a picture, a stack of children.</summary>
internal interface IBoxContent
{
    /// <summary>Null when there is nothing to go by.</summary>
    float? WidthWithin(float room);

    float? HeightAt(float width);
}

/// <summary>
/// The rectangle of an object on a canvas. Lengths are units of the canvas, y grows upwards, and the object's own
/// position is the box's pivot. World space is the window's pixels, from the lower left corner.
/// </summary>
/// <remarks>Every frame lays all boxes out afresh, and reading a box brings it up to date, so nothing is ever stale.</remarks>
[Implied]
public sealed partial class Box : Component
{
    [Bound] private BoxAxis _horizontal = new();
    [Bound] private BoxAxis _vertical = new();
    private Vector2 _size;

    /// <summary>The lower left and upper right anchors, as shares of the parent.</summary>
    public Vector2 AnchorMin
    {
        get => new(_horizontal.AnchorLow, _vertical.AnchorLow);
        set => SetAnchors(value, AnchorMax);
    }

    public Vector2 AnchorMax
    {
        get => new(_horizontal.AnchorHigh, _vertical.AnchorHigh);
        set => SetAnchors(AnchorMin, value);
    }

    /// <summary>The point about which the box turns and scales, as shares of its size.</summary>
    public Vector2 Pivot
    {
        get => new(_horizontal.Pivot, _vertical.Pivot);
        set
        {
            _horizontal.Pivot = value.X;
            _horizontal.PivotInset = 0;
            _vertical.Pivot = value.Y;
            _vertical.PivotInset = 0;
        }
    }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            Settle();
            return BasePosition + Displacement;
        }
        set
        {
            var parent = Settle();
            BasePosition = value - Displacement;
            Write(parent);
        }
    }

    /// <inheritdoc cref="Rect"/>
    public Vector2 Size
    {
        get => Rect.Size;
        set
        {
            Width = value.X;
            Height = value.Y;
        }
    }

    /// <summary>
    /// Once set, the box no longer takes its width from its content. Reading it costs as much as <see cref="Rect"/>.
    /// </summary>
    public float Width
    {
        get => Rect.Width;
        set => _horizontal.SetLength(value, Settle().Width);
    }

    /// <inheritdoc cref="Width"/>
    public float Height
    {
        get => Rect.Height;
        set => _vertical.SetLength(value, Settle().Height);
    }

    /// <summary>
    /// The box in its own space, whose origin is the pivot. Reading it lays out all boxes beside it, too slow for each of many
    /// rows: <see cref="LayOutNow"/> puts all children of a parent in their places at once.
    /// </summary>
    public Rect Rect
    {
        get
        {
            Settle();
            return LaidOutRect;
        }
    }

    /// <summary>From the lower left to the upper right corner, in the window's pixels.</summary>
    public Rect ScreenRect
    {
        get
        {
            var rect = Rect;
            var min = Vector2.Transform(rect.Min, ToScreen);
            return new Rect(min, Vector2.Transform(rect.Max, ToScreen) - min);
        }
    }

    internal Rect LaidOutRect => new(-Pivot * _size, _size);

    /// <summary>
    /// Whether it has come up since the last layout. The window may have changed its shape while it was hidden.
    /// </summary>
    internal bool AwaitsLayout { get; private set; }

    internal Matrix3x2 ToScreen
    {
        get
        {
            var world = SceneObject.WorldMatrix;
            return new Matrix3x2(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);
        }
    }

    internal ref readonly BoxAxis Horizontal => ref _horizontal;

    internal ref readonly BoxAxis Vertical => ref _vertical;

    /// <summary>Set on what scrolls sideways: its content may be wider than its parent.</summary>
    internal bool HasEndlessRoom { get; set; }

    /// <summary>From the anchors to where the pivot would stand by itself.</summary>
    private Vector2 BasePosition
    {
        get => new(_horizontal.Position, _vertical.Position);
        set
        {
            _horizontal.Position = value.X;
            _vertical.Position = value.Y;
        }
    }

    /// <summary>What the size and the author's x and y add to that.</summary>
    private Vector2 Displacement => new Vector2(X, Y) + PivotInset;

    private Vector2 PivotInset => new Vector2(_horizontal.PivotInset, _vertical.PivotInset) * _size;

    private Stack? OwnStack => SceneObject.Get<Stack>() is { Enabled: true } stack ? stack : null;

    private IBoxContent? Content => OwnStack ?? SceneObject.Get<Graphic>() as IBoxContent;

    public void SetAnchors(Vector2 min, Vector2 max)
    {
        _horizontal.SetAnchors(min.X, max.X);
        _vertical.SetAnchors(min.Y, max.Y);
    }

    /// <summary>Makes the box cover its parent, whatever it was told before.</summary>
    public void FillParent()
    {
        Settle();
        _horizontal = new BoxAxis { Written = _horizontal.Written };
        _vertical = new BoxAxis { Written = _vertical.Written };
        X = 0;
        Y = 0;
        Fill = FillAxes.Parent;
    }

    /// <summary>A point of the window in the box's own space. Fails while the box is scaled to nothing.</summary>
    public bool TryToLocal(Vector2 screenPoint, out Vector2 local)
    {
        Settle();
        return TryToLaidOut(screenPoint, out local);
    }

    /// <summary>Lays out this box and all below it at once, for code that reads their objects' positions.</summary>
    public void LayOutNow()
    {
        Settle();
        LayOutChildren();
    }

    internal bool TryToLaidOut(Vector2 screenPoint, out Vector2 local)
    {
        var invertible = Matrix3x2.Invert(ToScreen, out var inverse);
        local = invertible ? Vector2.Transform(screenPoint, inverse) : default;
        return invertible;
    }

    /// <summary>For a picture of this size: keeps its proportions where only the height is written.</summary>
    internal float WidthInProportion(Vector2 natural) =>
        _vertical.Length is { } height ? height * natural.X / natural.Y : natural.X;

    internal float? ContentWidth(float room) => Content?.WidthWithin(room);

    internal float? ContentHeight(float width) => Content?.HeightAt(width);

    /// <summary>For a stack: puts the box at a rectangle of its parent's space, from which x and y then move it.</summary>
    internal void PlaceAt(Rect place, Rect parent)
    {
        _size = place.Size;
        BasePosition = place.Min + Pivot * _size - AnchorIn(parent) - PivotInset;
        Write(parent);
    }

    /// <summary>Makes the box grow to the right and downwards, along each axis for which the author has said nothing.</summary>
    internal void PinToTopLeft()
    {
        if (!_horizontal.Stretches && _horizontal is { Low: null, High: null }) Left = _horizontal.LowMargin;
        if (!_vertical.Stretches && _vertical is { Low: null, High: null }) Top = _vertical.HighMargin;
    }

    /// <summary>
    /// For a list: puts the box at a distance from its parent's upper left corner. It keeps turning about its middle.
    /// </summary>
    internal void PinAt(float left, float top, float width)
    {
        PlaceAcross(_horizontal with
        {
            Low = left,
            High = null,
            Length = width,
            Fills = false,
            WrittenPivot = _horizontal.PivotOrMiddle,
        });
        PlaceUpright(_vertical with { Low = null, High = top, WrittenPivot = _vertical.PivotOrMiddle });
    }

    protected override void OnEnable() => AwaitsLayout = true;

    /// <summary>Brings the box and those above it up to date, and gives the parent's rectangle.</summary>
    private Rect Settle()
    {
        if (SceneObject.Get<Canvas>() is { IsRoot: true } canvas)
        {
            _size = canvas.FitToScreen();
            return LaidOutRect;
        }

        var parent = ParentBox();
        var room = parent?.Rect ?? new Rect(-Canvas.Size / 2, Canvas.Size);
        var stack = Free || !SceneObject.Active ? null : parent?.OwnStack;
        if (stack is not null) stack.Arrange(room);
        else Resolve(room);

        return room;
    }

    /// <summary>Null for an object that stands on no canvas. A plain object on one is given its box here.</summary>
    private Box? ParentBox()
    {
        if (SceneObject.Parent is not { } parent) return null;
        if (parent.Get<Box>() is { } box) return box;

        var isOnCanvas = parent.IsActiveInHierarchy && parent.GetInParents<Canvas>() is not null;
        return isOnCanvas ? parent.Add<Box>() : null;
    }

    private void LayOutChildren()
    {
        AwaitsLayout = false;
        var rect = LaidOutRect;
        var stack = OwnStack;
        var children = SceneObject.Children;
        stack?.Arrange(rect);
        for (var i = 0; i < children.Count; i++)
        {
            if (!children[i].Active) continue;

            var box = children[i].GetOrAdd<Box>();
            if (stack is null || box.Free) box.Resolve(rect);
            box.LayOutChildren();
        }
    }

    /// <summary>Sizes and places the box within its parent, where no stack does.</summary>
    private void Resolve(Rect parent)
    {
        var room = _horizontal.RoomIn(parent.Width);
        var contentRoom = HasEndlessRoom ? float.PositiveInfinity : room;
        _size.X = _horizontal.LengthIn(parent.Width) ?? ContentWidth(contentRoom) ?? room;
        _size.Y = _vertical.LengthIn(parent.Height) ?? ContentHeight(_size.X) ?? _vertical.RoomIn(parent.Height);

        var local = SceneObject.LocalPosition.AsVector2();
        var isMovedByCode = local.X != _horizontal.Written || local.Y != _vertical.Written;
        if (isMovedByCode) BasePosition = local - AnchorIn(parent) - Displacement;

        Write(parent);
    }

    /// <summary>Hands the object its position.</summary>
    private void Write(Rect parent)
    {
        var position = AnchorIn(parent) + BasePosition + Displacement;
        _horizontal.Written = position.X;
        _vertical.Written = position.Y;
        var local = new Vector3(position, SceneObject.LocalPosition.Z);
        if (local != SceneObject.LocalPosition) SceneObject.LocalPosition = local;
    }

    private Vector2 AnchorIn(Rect parent) =>
        new(_horizontal.AnchorIn(parent.X, parent.Width), _vertical.AnchorIn(parent.Y, parent.Height));
}
