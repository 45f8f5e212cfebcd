namespace LanternDrift.Client;

/// <summary>
/// Takes the second half of a double click, whose first half has just changed what lies under the pointer. It covers no
/// more than that spot, and only for a moment, so that a click that was meant gets through.
/// </summary>
public sealed class DoubleClickCover : Component, IPointerHandler
{
    private const float Seconds = 0.25f;

    /// <summary>In units. Within a double click the pointer hardly moves.</summary>
    private const float Size = 48;

    private double _endsAt;

    /// <summary>What isn't handled here would climb to the parent, which may be a button.</summary>
    public PointerEvent Handles => PointerEvent.Pressing | PointerEvent.Click;

    /// <summary>Above all that the parent shows already.</summary>
    public static void PutOver(SceneObject parent) => PutInto(parent, parent.Children.Count);

    public static void PutInto(SceneObject parent, int siblingIndex)
    {
        if (Input.Pointers is not [var pointer, ..]) return;

        var cover = new SceneObject("DoubleClickCover", parent) { SiblingIndex = siblingIndex };
        cover.Add<TouchArea>().Box.Size = new Vector2(Size);
        cover.Position = new Vector3(pointer.Position, 0);
        cover.Add<DoubleClickCover>();
    }

    void IPointerHandler.OnPointer(PointerEvent kind, Pointer pointer) { }

    protected override void OnCreate() => _endsAt = Time.UnscaledNow + Seconds;

    protected override void OnUpdate()
    {
        if (Time.UnscaledNow >= _endsAt) SceneObject.Destroy();
    }
}
