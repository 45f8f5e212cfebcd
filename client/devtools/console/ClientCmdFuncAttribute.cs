namespace LanternDrift.Client;

/// <summary>Marks a console command: a public static method that takes one <see cref="CmdParams"/> and returns a bool.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ClientCmdFuncAttribute(string cmdKey) : Attribute
{
    /// <summary>The first word of the line. Case counts.</summary>
    public string CmdKey { get; } = cmdKey;
}
