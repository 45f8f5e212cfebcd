namespace LanternDrift.Client;

/// <summary>A place on which something can be dropped. Its callback gets the slot's own data, not the dragged cell's.</summary>
public sealed class DropSlot : Component, IPointerHandler
{
    public OnDropFunc? onDrop;

    public delegate void OnDropFunc(DropUserData userData);

    public DropUserData userData { get; set; }

    public PointerEvent Handles => PointerEvent.Drop;

    void IPointerHandler.OnPointer(PointerEvent kind, Pointer pointer)
    {
        Log.Info("OnDrag OK");
        if (pointer.Dragged.IsNotNull()) onDrop?.Invoke(userData);
    }
}
