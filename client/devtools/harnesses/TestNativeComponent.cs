/*
 * Sends values to the battle library and reads records back from it, logging what arrives. The
 * nested function classes each describe one native call by its owner, itself and its value type;
 * Do passes an argument in, and DoOut brings a result back in v0. The struct getters need a native
 * twin and do nothing without one.
 */
namespace LanternDrift.Client;

/// <summary>Lets a developer try the battle library's boundary in both directions. Results go to the log.</summary>
public sealed class TestNativeComponent : NativeComponent
{
    public static TestNativeComponent? _Instance { get; private set; }

    /// <summary>Called by the twin.</summary>
    public void TestFunction01(nint ptr) => Log.Info($"TestFunction01 {ptr.ToStruct<int>()}");

    public void TestFunction02(int clickCounter) => TestNative02C.Do(this, clickCounter);

    public void TestGetStruct01()
    {
        if (!HasTwin) return;

        // The library returns a pointer, and ToStruct reads the memory behind it as the given
        // struct.
        var record = TestGetStruct.DoOut(this).v0.ToStruct<TestGetStructParam>();
        Log.Info($"{record.a} {record.s._String} {record.b} {record.c}");
    }

    public void TestGetStruct02()
    {
        if (!HasTwin) return;

        var record = TestGetStruct2.DoOut(this).v0.ToStruct<TestGetStruct2Param>();
        object[] parts =
        [
            record.a, .. record.vi._Array ?? [], record.b, record.c, .. record.vs._Array ?? [], .. record.vf._Array ?? [],
            record.s._String,
        ];
        Log.Info(string.Join(' ', parts));
    }

    public void TestGetStruct03()
    {
    }

    /// <summary>
    /// The formula crosses the boundary as text; nothing of it is evaluated on this side.
    /// </summary>
    public void TestMathFunction() =>
        TestMath.Do(this, Native.ToNString(" (A + 1.5) * 7 / (3.3 /(B +3)/ 6-C)*8 *A/B + Pow(A + B*C, 0.5)"));

    protected override void OnCreate()
    {
        base.OnCreate();
        _Instance = this;
    }

    protected override void OnDestroy()
    {
        // If a newer component has already taken the place, destroying the older one must not
        // clear it.
        if (_Instance == this) _Instance = null;
        base.OnDestroy();
    }

    public sealed class TestNative02C : TNativeCacheFunction<TestNativeComponent, TestNative02C, int>;

    public sealed class TestGetStruct : TNativeCacheFunction<TestNativeComponent, TestGetStruct, NPtr>;

    public sealed class TestGetStruct2 : TNativeCacheFunction<TestNativeComponent, TestGetStruct2, NPtr>;

    public sealed class TestMath : TNativeCacheFunction<TestNativeComponent, TestMath, NString>;

    /// <summary>
    /// The order and types of the fields decide which bytes ToStruct puts where, so they must match
    /// the library's record.
    /// </summary>
    public struct TestGetStructParam
    {
        public int a;
        public SStr s;
        public int b;
        public int c;
    }

    public struct TestGetStruct2Param
    {
        public int a;
        public SVecI vi;
        public int b;
        public int c;
        public SVecS vs;
        public SVecF vf;
        public SStr s;
    }
}
