using System.Runtime.InteropServices;

namespace LanternDrift.Client;

/// <summary>The address of a UTF-8 text that ends with a zero byte. The zero address reads as the empty text.</summary>
public struct NString(nint ptr)
{
    private nint _ptr = ptr;

    public readonly string _String => Marshal.PtrToStringUTF8(_ptr) ?? "";

    /// <summary>A copy for the library that lives until the next frame step of <see cref="NativeManager"/>.</summary>
    public static NString CreateNString(string? text) => new(NativeManager.ReleaseSoon(Marshal.StringToCoTaskMemUTF8(text)));

    public static implicit operator string(NString text) => text._String;

    /// <inheritdoc cref="CreateNString"/>
    public void SetString(string? text) => _ptr = CreateNString(text)._ptr;

    public readonly bool IsNull() => _ptr == 0;

    public readonly bool IsNotNull() => _ptr != 0;

    public override readonly string ToString() => _String;
}

/// <summary>An array at the boundary. Its size counts bytes when we fill it, and elements when the library does.</summary>
public unsafe struct NArray(nint ptr, uint size)
{
    public nint _Ptr { get; private set; } = ptr;

    public uint _Size { get; private set; } = size;

    /// <summary>
    /// Hands the array out without a copy. It is pinned, since the collector would move it, until the next frame step of
    /// <see cref="NativeManager"/>.
    /// </summary>
    public static NArray CreateNArray<T>(T[] datas) where T : unmanaged =>
        datas.Length == 0 ? default : new(NativeManager.PinBriefly(datas), (uint)(datas.Length * sizeof(T)));

    /// <summary>A copy of the elements that the library handed out; null when there are none.</summary>
    public readonly T[]? GetArray<T>() where T : unmanaged => IsNull() ? null : new Span<T>((void*)_Ptr, (int)_Size).ToArray();

    /// <summary>The elements that the library handed out, for as long as its call lasts.</summary>
    public readonly ReadOnlySpan<T> AsSpan<T>() where T : unmanaged => IsNull() ? [] : new((void*)_Ptr, (int)_Size);

    public void Clear() => this = default;

    public readonly bool IsNull() => _Ptr == 0 || _Size == 0;

    public readonly bool IsNotNull() => !IsNull();
}

/// <summary>A bool as it crosses the boundary, four bytes wide. Records for the library use it in place of <c>bool</c>.</summary>
public readonly struct NBool(bool value)
{
    private readonly int _value = value ? 1 : 0;

    public static implicit operator bool(NBool flag) => flag._value != 0;

    public static implicit operator NBool(bool flag) => new(flag);
}
