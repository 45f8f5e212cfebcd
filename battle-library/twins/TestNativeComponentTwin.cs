using System.Runtime.InteropServices;

namespace GameCenterPlugin;

/// <summary>Lets a developer try the boundary in both directions.</summary>
internal sealed class TestNativeComponentTwin : Twin
{
    private static readonly nint _flat = Pinned(new Flat(1, new("lantern"), 2, 3));

    private static readonly nint _withLists =
        Pinned(new WithLists(1, [10, 20, 30], 2, 3, [new("mist"), new("燈")], [0.5f, 1.5f], new("drift")));

    /// <summary>Adds the frame times up as the named value "Seconds".</summary>
    public override void Update(float seconds) => SetValue("Seconds", (GetValue<float>("Seconds") ?? 0) + seconds);

    public void TestNative02C(Block block) => Call("TestFunction01", block.Read<int>(0));

    public void TestGetStruct(Block block) => block.Write(0, _flat);

    public void TestGetStruct2(Block block) => block.Write(0, _withLists);

    public void TestMath(Block block)
    {
        var text = block.ReadText(0);
        Library.Log.Info($"{text.Trim()} = {Arithmetic.Evaluate(text, a: 1, b: 2, c: 3)}");
    }

    // Made once and kept until the process ends.
    private static unsafe nint Pinned<T>(T sample) where T : unmanaged
    {
        var memory = (T*)NativeMemory.Alloc((nuint)sizeof(T));
        *memory = sample;
        return (nint)memory;
    }

    private readonly record struct Flat(int A, SStr S, int B, int C);

    private readonly record struct WithLists(int A, SVecI Ints, int B, int C, SVecS Texts, SVecF Floats, SStr S);
}
