namespace LanternDrift.Client;

/// <summary>Applies the patch that came with the content, if there is one: once in a run, before the root object loads.</summary>
[MonoSingleton]
public sealed class HotfixManager : Component
{
    public static readonly string Address =
        $"AddressableBundle/Hotfix/Android/{typeof(HotfixManager).Assembly.GetName().Name}.patch.bytes";

    public static HotfixManager? Instance { get; private set; }

    protected override void OnCreate()
    {
        Instance = this;
        Log.Info($"HotfixManager: path: {Address}");
        LoadFileManager.Load<PlainFile>(Address).Completed += Inject;
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    private static void Inject(PlainFile? patch)
    {
        if (patch is null) return;
        try
        {
            Patcher.Load(new MemoryStream(patch.Bytes), checkVersion: true);
            Log.Info("HotfixManager: inject OK!!!");
        }
        catch (Exception exception)
        {
            Log.Warn($"HotfixManager: not inject[{exception.Message}]");
        }

        TryHotfix.Test();
    }
}
