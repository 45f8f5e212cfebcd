namespace LanternDrift.Client;

/// <summary>Runs callbacks once, at the beginning of the next frame in which its object shows.</summary>
public sealed class StartEvent : Component
{
    private Action? _onStart;
    private bool _started;

    public static void Set(SceneObject obj, Action? callback)
    {
        if (callback is null) return;

        var waiting = obj.Components.OfType<StartEvent>().FirstOrDefault(each => !each._started) ?? obj.Add<StartEvent>();
        waiting._onStart += callback;
    }

    protected override void OnStart()
    {
        _started = true;
        Destroy();
        ActionTool.DoOnce(ref _onStart);
    }
}
