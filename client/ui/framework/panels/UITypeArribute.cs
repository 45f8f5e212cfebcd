namespace LanternDrift.Client;

/// <summary>Marks a panel class whose opening a task can ask for.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class UITypeArribute(GlobalEnum.eUIType type) : Attribute
{
    public GlobalEnum.eUIType UIType => type;
}
