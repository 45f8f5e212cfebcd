/*
 * Stands between the tests and the unmanaged exports: the constructor registers the callbacks, New
 * makes twins, and Call hands over arguments in a byte buffer that comes back as a Reply holding
 * whatever the library wrote into it. In the other direction, the static callbacks find their
 * client through _current and pass each call to Receive, which lists it or gives it to Answer.
 * Texts and arrays given by address are kept pinned for as long as the client lives. Dispose ends
 * the library's run.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace LanternDrift.Tests;

/// <summary>Plays the client for one run of the library, through its entry points and without any engine.</summary>
public sealed unsafe class FakeClient : IDisposable
{
    /// <summary>
    /// Added to a method's place in _methods to make its index, so the first name gets 7 and the
    /// second 8. OnCallByIndex subtracts it again.
    /// </summary>
    private const int FirstMethodIndex = 7;

    /// <summary>
    /// Unmanaged callbacks must be static and so have no instance. The client made last receives
    /// them all, which is why only one can be in use at a time.
    /// </summary>
    private static FakeClient _current = null!;

    /// <summary>
    /// Holds the references, since an address in the library's hands doesn't keep an array from
    /// being collected.
    /// </summary>
    private readonly List<byte[]> _pinned = [];
    private readonly List<string> _methods = [];
    private readonly Dictionary<string, nint> _texts = [];

    public FakeClient()
    {
        // Set before the registrations, so that a callback already finds its client if it comes
        // during them.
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

    /// <summary>Answers the calls of client methods, which are then no longer listed in <see cref="Calls"/>.</summary>
    internal Action<int, string, Block>? Answer { get; set; }

    public nint New(string name, int index = 0)
    {
        // The index is given before the twin awakes. It is the component number that the callbacks
        // later carry.
        var twin = ((delegate* unmanaged<nint, nint>)&Exports.NewComponent)(Text(name));
        ((delegate* unmanaged<nint, int, void>)&Exports.SetComponentIndex)(twin, index);
        ((delegate* unmanaged<nint, void>)&Exports.ComponentAwake)(twin);
        return twin;
    }

    public void Destroy(nint twin) => ((delegate* unmanaged<nint, void>)&Exports.ComponentOnDestroy)(twin);

    public void Update(nint twin, float seconds) =>
        ((delegate* unmanaged<nint, float, void>)&Exports.ComponentUpdate)(twin, seconds);

    public void SetInt(nint twin, string name, int value) =>
        ((delegate* unmanaged<nint, nint, int, void>)&Exports.ComponentSetInt)(twin, Text(name), value);

    /// <summary>Calls by name with the values packed end to end. Behind them lies rubbish, as in a shared buffer.</summary>
    public Reply Call(nint twin, string function, params object[] values)
    {
        // The address that comes back is kept as Reply.Function, with which the other overload can
        // repeat the call without a name.
        var begin = (delegate* unmanaged<nint, nint, nint, nint>)&Exports.ComponentDoCacheFunctionBegin;
        var buffer = Pack(values);
        fixed (byte* data = buffer) return new Reply(begin(twin, Text(function), (nint)data), buffer);
    }

    public Reply Call(nint twin, nint function, params object[] values)
    {
        var buffer = Pack(values);
        fixed (byte* data = buffer)
            ((delegate* unmanaged<nint, nint, nint, void>)&Exports.ComponentDoCacheFunction)(twin, function, (nint)data);
        return new Reply(function, buffer);
    }

    public nint Text(string text)
    {
        // The same text has the same address for the client's whole life. The added zero ends it
        // for the library.
        if (!_texts.ContainsKey(text)) _texts[text] = AddressOf(Pinned(Encoding.UTF8.GetBytes(text + '\0')));
        return _texts[text];
    }

    public void Dispose() => ((delegate* unmanaged<void>)&Exports.NativeEnd)();

    private static nint AddressOf(byte[] pinned) => Marshal.UnsafeAddrOfPinnedArrayElement(pinned, 0);

    private static byte[] Bytes<T>(T value) where T : unmanaged => MemoryMarshal.AsBytes([value]).ToArray();

    /// <summary>
    /// The 64 bytes are also room for answers longer than the arguments: a call without any still
    /// has space for a Vector3.
    /// </summary>
    private byte[] Pack(object[] values) => [.. values.SelectMany(Packed), .. Enumerable.Repeat(Reply.Rubbish, 64)];

    /// <summary>
    /// The type of an argument decides its width and there is no padding, so 0 takes four bytes and
    /// 0ul eight. A wrong literal shifts all that follows.
    /// </summary>
    private byte[] Packed(object value) => value switch
    {
        int number => Bytes(number),
        float number => Bytes(number),
        ulong number => Bytes(number),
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
    private static int OnCallByName(int component, nint name, int* block)
    {
        // Both the index and the entry in _methods must be settled before Receive, because an
        // Answer may call the library, which may call back by another new name before this call
        // returns.
        var method = Marshal.PtrToStringUTF8(name)!;
        var index = FirstMethodIndex + _current._methods.Count;
        _current._methods.Add(method);
        _current.Receive(component, method, listedAs: method, block);
        return index;
    }

    [UnmanagedCallersOnly]
    private static void OnCallByIndex(int component, int index, int* block) =>
        _current.Receive(component, _current._methods[index - FirstMethodIndex], listedAs: $"#{index}", block);

    /// <summary>
    /// Without an Answer only the first number of the block is listed. A call by index appears as
    /// "#7", so a test can tell it from one by name.
    /// </summary>
    private void Receive(int component, string method, string listedAs, int* block)
    {
        if (Answer is null) Calls.Add($"{component} {listedAs} {*block}");
        else Answer(component, method, new Block((nint)block));
    }

    public readonly record struct Reply(nint Function, byte[] Buffer)
    {
        public const byte Rubbish = 0xAB;

        public T At<T>(int offset) where T : unmanaged => MemoryMarshal.Read<T>(Buffer.AsSpan(offset));

        /// <summary>The record whose address stands there.</summary>
        public T? Record<T>(int offset) where T : unmanaged => At<nint>(offset) == 0 ? null : *(T*)At<nint>(offset);

        /// <summary>
        /// The address takes the eight bytes at the offset and the count follows it. The copy stays
        /// valid when the library reuses its memory.
        /// </summary>
        public T[] Array<T>(int offset) where T : unmanaged =>
            new Span<T>((void*)At<nint>(offset), At<int>(offset + 8)).ToArray();
    }
}
