namespace LanternDrift.Client;

/// <summary>
/// What an event carries. Each closed type has one shared object that every <c>Set</c> overwrites, so a listener reads
/// the values first and never keeps the object.
/// </summary>
public class EventParamBase
{
    /// <summary>Stands for no values.</summary>
    public static EventParamBase Data { get; } = new();
}

public sealed class EventParam<T0> : EventParamBase
{
    public T0 v0 = default!;

    public static new EventParam<T0> Data { get; } = new();

    public static EventParam<T0> Set(T0 p0)
    {
        Data.v0 = p0;
        return Data;
    }
}

public sealed class EventParam<T0, T1> : EventParamBase
{
    public T0 v0 = default!;
    public T1 v1 = default!;

    public static new EventParam<T0, T1> Data { get; } = new();

    public static EventParam<T0, T1> Set(T0 p0, T1 p1)
    {
        Data.v0 = p0;
        Data.v1 = p1;
        return Data;
    }
}

public sealed class EventParam<T0, T1, T2> : EventParamBase
{
    public T0 v0 = default!;
    public T1 v1 = default!;
    public T2 v2 = default!;

    public static new EventParam<T0, T1, T2> Data { get; } = new();

    public static EventParam<T0, T1, T2> Set(T0 p0, T1 p1, T2 p2)
    {
        Data.v0 = p0;
        Data.v1 = p1;
        Data.v2 = p2;
        return Data;
    }
}

public sealed class EventParam<T0, T1, T2, T3> : EventParamBase
{
    public T0 v0 = default!;
    public T1 v1 = default!;
    public T2 v2 = default!;
    public T3 v3 = default!;

    public static new EventParam<T0, T1, T2, T3> Data { get; } = new();

    public static EventParam<T0, T1, T2, T3> Set(T0 p0, T1 p1, T2 p2, T3 p3)
    {
        Data.v0 = p0;
        Data.v1 = p1;
        Data.v2 = p2;
        Data.v3 = p3;
        return Data;
    }
}
