/*
 * Exercises an EventDispatcher with int keys by registering five listeners on four keys and firing
 * each key with a parameter object of one to four values. Test registers once and then fires two
 * rounds, so the log should show the second round with doubled values. Each listener checks the
 * type of what it receives and logs nothing if the shape is not its own.
 */
namespace LanternDrift.Client;

/// <summary>Fires keyed events with each size of shared parameter object, and logs what the listeners get.</summary>
public sealed class TestEventDispatcher
{
    public EventDispatcher<int> eventDispatcher { get; } = new();

    /// <summary>All values of a round come from it. Each round doubles it.</summary>
    public int param { get; private set; } = 1;

    public void Test()
    {
        TestReg();
        TestFire();
        TestFire();
    }

    public void TestReg()
    {
        // Key 1 gets two listeners, to show that one event reaches both.
        eventDispatcher.AddListener(1, TestV0);
        eventDispatcher.AddListener(1, TestV00);
        eventDispatcher.AddListener(2, TestV1);
        eventDispatcher.AddListener(3, TestV2);
        eventDispatcher.AddListener(4, TestV3);
    }

    /// <summary>
    /// The first round sends 1, "aaa1", the pair 99 and 999, and 0.5; the second sends 2, "aaa2",
    /// 198 and 1998, and 1.
    /// </summary>
    public void TestFire()
    {
        var p1 = $"aaa{param}";
        eventDispatcher.Fire(1, EventParam<int>.Set(param));
        eventDispatcher.Fire(2, EventParam<int, string>.Set(param, p1));
        eventDispatcher.Fire(3, EventParam<int, string, TestEventParam>.Set(param, p1, NewPair()));
        eventDispatcher.Fire(4, EventParam<int, string, TestEventParam, float>.Set(param, p1, NewPair(), param * 0.5f));
        // This has to come after the last Fire, because NewPair reads param when it is called and
        // all four events of a round must agree.
        param *= 2;

        TestEventParam NewPair() => new(param * 99, param * 999);
    }

    public void TestUnreg()
    {
    }

    private static void TestV0(EventParamBase para)
    {
        if (para is EventParam<int> got) Log.Info($"TestMsgBox.TestV0: {got.v0}");
    }

    private static void TestV00(EventParamBase para)
    {
        if (para is EventParam<int> got) Log.Info($"TestMsgBox.TestV00: {got.v0}");
    }

    private static void TestV1(EventParamBase para)
    {
        if (para is EventParam<int, string> got) Log.Info($"TestMsgBox.TestV1: {got.v0}, {got.v1}");
    }

    private static void TestV2(EventParamBase para)
    {
        if (para is EventParam<int, string, TestEventParam> got)
            Log.Info($"TestMsgBox.TestV2: {got.v0}, {got.v1}, {got.v2.a1}, {got.v2.a2}");
    }

    private static void TestV3(EventParamBase para)
    {
        if (para is EventParam<int, string, TestEventParam, float> got)
            Log.Info($"TestMsgBox.TestV3: {got.v0}, {got.v1}, {got.v2.a1}, {got.v2.a2}, {got.v3}");
    }
}

public sealed record TestEventParam(int a1, int a2);
