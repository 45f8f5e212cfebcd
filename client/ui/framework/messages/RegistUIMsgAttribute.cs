namespace LanternDrift.Client;

/// <summary>
/// Marks a method of a panel or a UI part as a handler of that message. It takes one <see cref="EventParamBase"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RegistUIMsgAttribute(UIMsgId id) : Attribute
{
    public UIMsgId _ID => id;
}
