using System.Runtime.CompilerServices;

namespace LanternDrift.Client;

/// <summary>
/// One to four values on their way to or from the battle library. In memory they lie end to end, without gaps. All records
/// of one type list share one buffer and one instance <c>Data</c>: read what you need before the next call.
/// </summary>
public abstract unsafe class NativeStructBase
{
    private readonly UnmanagePtrManager.Buffer _buffer;

    private protected NativeStructBase(UnmanagePtrManager.Buffer buffer) => _buffer = buffer;

    public int size => _buffer.Size;

    public nint GetPtr() => _buffer.Address;

    /// <summary>Writes the values into the buffer and returns its address.</summary>
    public nint Pack()
    {
        var ptr = GetPtr();
        Pack(ptr);
        return ptr;
    }

    public abstract void Pack(nint ptr);

    public abstract void UnPack(nint ptr);

    private protected static void Write<T>(ref nint ptr, in T value) where T : unmanaged
    {
        Unsafe.WriteUnaligned((void*)ptr, value);
        ptr += sizeof(T);
    }

    private protected static void Read<T>(ref nint ptr, out T value) where T : unmanaged
    {
        value = Unsafe.ReadUnaligned<T>((void*)ptr);
        ptr += sizeof(T);
    }
}

public sealed unsafe class TNativeStruct<T0>() : NativeStructBase(_buffer)
    where T0 : unmanaged
{
    private static readonly UnmanagePtrManager.Buffer _buffer = new(Size());

    public T0 v0;

    public static TNativeStruct<T0> Data { get; } = new();

    public static TNativeStruct<T0> ResetData => Set(default);

    public static int Size() => sizeof(T0);

    public static TNativeStruct<T0> Set(T0 p0) => Data.Fill(p0);

    public override void Pack(nint ptr) => Write(ref ptr, v0);

    public override void UnPack(nint ptr) => Read(ref ptr, out v0);

    internal TNativeStruct<T0> Fill(T0 p0)
    {
        v0 = p0;
        return this;
    }
}

public sealed unsafe class TNativeStruct<T0, T1>() : NativeStructBase(_buffer)
    where T0 : unmanaged where T1 : unmanaged
{
    private static readonly UnmanagePtrManager.Buffer _buffer = new(Size());

    public T0 v0;
    public T1 v1;

    public static TNativeStruct<T0, T1> Data { get; } = new();

    public static TNativeStruct<T0, T1> ResetData => Set(default, default);

    public static int Size() => sizeof(T0) + sizeof(T1);

    public static TNativeStruct<T0, T1> Set(T0 p0, T1 p1) => Data.Fill(p0, p1);

    public override void Pack(nint ptr)
    {
        Write(ref ptr, v0);
        Write(ref ptr, v1);
    }

    public override void UnPack(nint ptr)
    {
        Read(ref ptr, out v0);
        Read(ref ptr, out v1);
    }

    internal TNativeStruct<T0, T1> Fill(T0 p0, T1 p1)
    {
        v0 = p0;
        v1 = p1;
        return this;
    }
}

public sealed unsafe class TNativeStruct<T0, T1, T2>() : NativeStructBase(_buffer)
    where T0 : unmanaged where T1 : unmanaged where T2 : unmanaged
{
    private static readonly UnmanagePtrManager.Buffer _buffer = new(Size());

    public T0 v0;
    public T1 v1;
    public T2 v2;

    public static TNativeStruct<T0, T1, T2> Data { get; } = new();

    public static TNativeStruct<T0, T1, T2> ResetData => Set(default, default, default);

    public static int Size() => sizeof(T0) + sizeof(T1) + sizeof(T2);

    public static TNativeStruct<T0, T1, T2> Set(T0 p0, T1 p1, T2 p2) => Data.Fill(p0, p1, p2);

    public override void Pack(nint ptr)
    {
        Write(ref ptr, v0);
        Write(ref ptr, v1);
        Write(ref ptr, v2);
    }

    public override void UnPack(nint ptr)
    {
        Read(ref ptr, out v0);
        Read(ref ptr, out v1);
        Read(ref ptr, out v2);
    }

    internal TNativeStruct<T0, T1, T2> Fill(T0 p0, T1 p1, T2 p2)
    {
        v0 = p0;
        v1 = p1;
        v2 = p2;
        return this;
    }
}

public sealed unsafe class TNativeStruct<T0, T1, T2, T3>() : NativeStructBase(_buffer)
    where T0 : unmanaged where T1 : unmanaged where T2 : unmanaged where T3 : unmanaged
{
    private static readonly UnmanagePtrManager.Buffer _buffer = new(Size());

    public T0 v0;
    public T1 v1;
    public T2 v2;
    public T3 v3;

    public static TNativeStruct<T0, T1, T2, T3> Data { get; } = new();

    public static TNativeStruct<T0, T1, T2, T3> ResetData => Set(default, default, default, default);

    public static int Size() => sizeof(T0) + sizeof(T1) + sizeof(T2) + sizeof(T3);

    public static TNativeStruct<T0, T1, T2, T3> Set(T0 p0, T1 p1, T2 p2, T3 p3) => Data.Fill(p0, p1, p2, p3);

    public override void Pack(nint ptr)
    {
        Write(ref ptr, v0);
        Write(ref ptr, v1);
        Write(ref ptr, v2);
        Write(ref ptr, v3);
    }

    public override void UnPack(nint ptr)
    {
        Read(ref ptr, out v0);
        Read(ref ptr, out v1);
        Read(ref ptr, out v2);
        Read(ref ptr, out v3);
    }

    internal TNativeStruct<T0, T1, T2, T3> Fill(T0 p0, T1 p1, T2 p2, T3 p3)
    {
        v0 = p0;
        v1 = p1;
        v2 = p2;
        v3 = p3;
        return this;
    }
}
