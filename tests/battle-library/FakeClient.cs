using System.Runtime.InteropServices;
using System.Text;

namespace LanternDrift.Tests;

/// <summary>Plays the client for one run of the library, through its entry points and without any engine.</summary>
public sealed unsafe class FakeClient : IDisposable
{
    private const int MethodIndex = 7;

    private static FakeClient _current = null!;

    private readonly List<byte[]> _pinned = [];

    public FakeClient()
    {
        _current = this;
        ((delegate* unmanaged<nint, void>)&Exports.RegisterDebugCallback)((nint)(delegate* unmanaged<nint, int, void>)&OnLog);
        ((delegate* unmanaged<nint, nint, nint, void>)&Exports.RegistComponentFunctionCallback)(
            0,
            (nint)(delegate* unmanaged<int, nint, int*, int>)&OnCallByName,
            (nint)(delegate* unmanaged<int, int, int*, void>)&OnCallByIndex);
    }

    /// <summary>Lines as "level text".</summary>
    public List<string> Log { get; } = [];

    /// <summary>Calls of client methods as "component method first-number".</summary>
    public List<string> Calls { get; } = [];

    public nint New(string name, int index = 0)
    {
        var twin = ((delegate* unmanaged<nint, nint>)&Exports.NewComponent)(Text(name));
        ((delegate* unmanaged<nint, int, void>)&Exports.SetComponentIndex)(twin, index);
        ((delegate* unmanaged<nint, void>)&Exports.ComponentAwake)(twin);
        return twin;
    }

    public void Destroy(nint twin) => ((delegate* unmanaged<nint, void>)&Exports.ComponentOnDestroy)(twin);

    /// <summary>Calls by name with the values packed end to end. Behind them lies rubbish, as in a shared buffer.</summary>
    public Reply Call(nint twin, string function, params object[] values)
    {
        var buffer = Pack(values);
        var begin = (delegate* unmanaged<nint, nint, nint, nint>)&Exports.ComponentDoCacheFunctionBegin;
        return new Reply(begin(twin, Text(function), AddressOf(buffer)), buffer);
    }

    public Reply Call(nint twin, nint function, params object[] values)
    {
        var buffer = Pack(values);
        ((delegate* unmanaged<nint, nint, nint, void>)&Exports.ComponentDoCacheFunction)(twin, function, AddressOf(buffer));
        return new Reply(function, buffer);
    }

    public nint Text(string text) => AddressOf(Pinned(Encoding.UTF8.GetBytes(text + '\0')));

    public void Dispose() => ((delegate* unmanaged<void>)&Exports.NativeEnd)();

    private static nint AddressOf(byte[] pinned) => Marshal.UnsafeAddrOfPinnedArrayElement(pinned, 0);

    private static byte[] Bytes<T>(T value) where T : unmanaged => MemoryMarshal.AsBytes([value]).ToArray();

    private byte[] Pack(object[] values) => Pinned([.. values.SelectMany(Packed), .. Enumerable.Repeat(Reply.Rubbish, 64)]);

    private byte[] Packed(object value) => value switch
    {
        int number => Bytes(number),
        float number => Bytes(number),
        nint address => Bytes(address),
        Vector3 vector => Bytes(vector),
        string text => Bytes(Text(text)),
        byte[] array => Bytes(new NArray(AddressOf(Pinned(array)), array.Length)),
        _ => throw new ArgumentException($"{value.GetType()} doesn't cross the boundary."),
    };

    private byte[] Pinned(byte[] bytes)
    {
        _pinned.Add(GC.AllocateArray<byte>(bytes.Length, pinned: true));
        bytes.CopyTo(_pinned[^1], 0);
        return _pinned[^1];
    }

    [UnmanagedCallersOnly]
    private static void OnLog(nint text, int level) => _current.Log.Add($"{level} {Marshal.PtrToStringUTF8(text)}");

    [UnmanagedCallersOnly]
    private static int OnCallByName(int component, nint method, int* block)
    {
        _current.Calls.Add($"{component} {Marshal.PtrToStringUTF8(method)} {*block}");
        return MethodIndex;
    }

    [UnmanagedCallersOnly]
    private static void OnCallByIndex(int component, int method, int* block) =>
        _current.Calls.Add($"{component} #{method} {*block}");

    public readonly record struct Reply(nint Function, byte[] Buffer)
    {
        public const byte Rubbish = 0xAB;

        public T At<T>(int offset) where T : unmanaged => MemoryMarshal.Read<T>(Buffer.AsSpan(offset));

        /// <summary>The record whose address stands there.</summary>
        public T? Record<T>(int offset) where T : unmanaged => At<nint>(offset) == 0 ? null : *(T*)At<nint>(offset);

        public T[] Array<T>(int offset) where T : unmanaged =>
            new Span<T>((void*)At<nint>(offset), At<int>(offset + 8)).ToArray();
    }
}
