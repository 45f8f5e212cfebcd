using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace GameCenterPlugin;

/// <summary>
/// The client's buffer of one call. Values lie in it without gaps, so any of them may be unaligned. Functions share buffers:
/// write every output, every time, and read all inputs before calling back into the client.
/// </summary>
internal readonly unsafe struct Block(nint address)
{
    public T Read<T>(int offset) where T : unmanaged => Unsafe.ReadUnaligned<T>((byte*)address + offset);

    public void Write<T>(int offset, T value) where T : unmanaged => Unsafe.WriteUnaligned((byte*)address + offset, value);

    public bool ReadFlag(int offset) => Read<int>(offset) != 0;

    public void WriteFlag(int offset, bool value) => Write(offset, value ? 1 : 0);

    /// <summary>The text whose address stands there, valid during this call only.</summary>
    public ReadOnlySpan<byte> ReadUtf8(int offset) =>
        MemoryMarshal.CreateReadOnlySpanFromNullTerminated((byte*)Read<nint>(offset));

    public string ReadText(int offset) => Marshal.PtrToStringUTF8(Read<nint>(offset)) ?? "";

    /// <summary>The bytes of the array that stands there, valid during this call only.</summary>
    public ReadOnlySpan<byte> ReadBytes(int offset) =>
        Read<NArray>(offset) is { Address: not 0 } array ? new((void*)array.Address, array.Size) : [];
}

/// <summary>An array at the boundary. Its size counts bytes when the client fills it, and elements when we do.</summary>
internal readonly record struct NArray(nint Address, int Size)
{
    /// <summary>The elements must lie where they never move.</summary>
    public static unsafe NArray Of<T>(ReadOnlySpan<T> elements) where T : unmanaged =>
        elements.IsEmpty ? default : new((nint)Unsafe.AsPointer(ref MemoryMarshal.GetReference(elements)), elements.Length);
}
