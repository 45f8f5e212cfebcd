/*
 * Forwards animation events to plain delegates: each numbered method invokes the callback field of
 * the same number. A field left null makes its event do nothing, so a screen sets just those it
 * needs.
 */
namespace LanternDrift.Client;

/// <summary>Lets a screen go on when an animation reaches an event: <c>&lt;event call="OnEventTrigger1"/&gt;</c>.</summary>
public sealed class AnimateEventCallback : Component
{
    public Action? TriggerCallback1;
    public Action? TriggerCallback2;
    public Action? TriggerCallback3;
    public Action? TriggerCallback4;
    public Action? TriggerCallback5;

    public void OnEventTrigger1() => TriggerCallback1?.Invoke();

    public void OnEventTrigger2() => TriggerCallback2?.Invoke();

    public void OnEventTrigger3() => TriggerCallback3?.Invoke();

    public void OnEventTrigger4() => TriggerCallback4?.Invoke();

    public void OnEventTrigger5() => TriggerCallback5?.Invoke();
}
