namespace LanternDrift.Client;

/// <summary>The owner's number for a cell or a slot, usually its index.</summary>
public readonly record struct DropUserData(int userDataInt);

/// <summary>A cell that follows the pointer, to be dropped on a <see cref="DropSlot"/>. No stack may place it.</summary>
[Needs(typeof(WidgetGroup))]
public sealed class DropDrag : Widget, IPointerHandler
{
    public OnBeginDragFunc? onBeginDrag;

    /// <summary>Also comes whenever the cell is disabled, dragged or not: when its screen closes, too.</summary>
    public OnBeginDragFunc? onEndDrag;

    [Bound] private bool _IgnoreBlockRaycastWhenDrag = true;
    [Bound] private bool _resetPositionEndDrag = true;

    private Vector2 _originAnchoredPosition;
    private WidgetGroup _canvasGroup = null!;
    private bool _backupBlocksRaycasts;

    public delegate void OnBeginDragFunc(DropUserData userData);

    public DropUserData userData { get; set; }

    public PointerEvent Handles => PointerEvent.Press | PointerEvent.Dragging;

    void IPointerHandler.OnPointer(PointerEvent kind, Pointer pointer)
    {
        if (kind == PointerEvent.DragBegin) BeginDrag();
        else if (kind == PointerEvent.Drag) Follow(pointer.Delta);
        else if (kind == PointerEvent.DragEnd) EndDrag();
    }

    protected override void OnCreate()
    {
        _originAnchoredPosition = Box.AnchoredPosition;
        _canvasGroup = SceneObject.Get<WidgetGroup>()!;
        _backupBlocksRaycasts = _canvasGroup.BlocksPointer;
    }

    protected override void OnDisable() => EndDrag();

    /// <summary>For a cell that is larger than the screen, the low edge wins.</summary>
    private static float ShiftInto(float screen, float low, float high) => low < 0 ? -low : Math.Min(0, screen - high);

    private void BeginDrag()
    {
        SceneObject.MoveToLast();
        if (_IgnoreBlockRaycastWhenDrag)
        {
            _backupBlocksRaycasts = _canvasGroup.BlocksPointer;
            _canvasGroup.BlocksPointer = false;
        }

        onBeginDrag?.Invoke(userData);
    }

    private void Follow(Vector2 pixels)
    {
        Box.AnchoredPosition += pixels / Canvas.WindowScale;
        var rect = UITools.GetScreenCoordinates(Box);
        var shift = new Vector2(ShiftInto(Screen.Width, rect.X, rect.Right), ShiftInto(Screen.Height, rect.Y, rect.Top));
        Box.AnchoredPosition += shift / Canvas.WindowScale;
    }

    private void EndDrag()
    {
        if (_resetPositionEndDrag) Box.AnchoredPosition = _originAnchoredPosition;
        if (_IgnoreBlockRaycastWhenDrag) _canvasGroup.BlocksPointer = _backupBlocksRaycasts;
        onEndDrag?.Invoke(userData);
    }
}
