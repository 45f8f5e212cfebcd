using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace LanternDrift.Records;

/// <summary>The address of something that the battle library owns, usually a record.</summary>
public readonly struct NPtr(nint ptr)
{
    public NPtr(NPtr other) : this(other._IntPtr)
    {
    }

    public nint _IntPtr { get; } = ptr;

    public bool IsNull() => _IntPtr == 0;

    public bool IsNotNull() => _IntPtr != 0;

    /// <summary>A copy of the record at this address, which must not be null.</summary>
    public T ToStruct<T>() where T : unmanaged => _IntPtr.ToStruct<T>();

    /// <inheritdoc cref="ToStruct{T}"/>
    public object ToStruct(Type type) => Marshal.PtrToStructure(_IntPtr, type)!;
}

public static class InpPtrEX
{
    /// <summary>A copy of the record at this address: how a method that the library calls reads its block.</summary>
    public static unsafe T ToStruct<T>(this nint ptr) where T : unmanaged => Unsafe.ReadUnaligned<T>((void*)ptr);
}
