namespace LanternDrift.Client;

/// <summary>A box around one value, so that several holders can change it in place.</summary>
public sealed class ClassStruct<T>
{
    public T Value = default!;

    public static ClassStruct<T> Data { get; } = new();
}
