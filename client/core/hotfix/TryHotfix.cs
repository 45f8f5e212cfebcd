namespace LanternDrift.Client;

/// <summary>The self-test of patching: a patch that replaces <see cref="Test"/> changes its line in the log.</summary>
public static class TryHotfix
{
    public static string _OriField = "this is ori field";

    [PatchPoint("TryHotfix.Test")]
    private static Action _test = static () => Log.Info("TryHotfix: not patch");

    public delegate string OriDelegate(string a, string b);

    public static void Test() => _test();

    public static void DontFix() { }
}

public interface OriInterface
{
    string GetMsg();
}

/// <summary>Marks a list of types that a patch may implement. Being compiled code, it needs no adapters for them.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PatchBridgeAttribute : Attribute;

[PatchBridge]
public static class HotfixBridge
{
    public static readonly IReadOnlyList<Type> bridge =
        [typeof(OriInterface), typeof(IEnumerator<object>), typeof(TryHotfix.OriDelegate)];
}
