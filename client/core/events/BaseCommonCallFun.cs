namespace LanternDrift.Client;

/// <summary>A handler of named messages and of connection events.</summary>
public abstract class BaseCommonCallFun
{
    public abstract void Invoke(object? value);
}
