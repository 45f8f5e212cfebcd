namespace LanternDrift.Client;

/// <summary>
/// Marks the handler of a message: an instance method of an <see cref="IProtoReceiver"/> whose one parameter is the
/// message's class. A private handler serves its own class only, not the classes derived from it.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RegistProtoEvent(eMsgID id) : Attribute
{
    public eMsgID _ID { get; } = id;
}

/// <summary>A class that may have message handlers. Unless it is a state manager or a panel, it is served last.</summary>
public interface IProtoReceiver;

/// <summary>A receiver that is a panel: it hears of a message after the state managers and before the other UI parts.</summary>
public interface IProtoPanel : IProtoReceiver;
