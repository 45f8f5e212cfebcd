namespace LanternDrift.Client;

/// <summary>Keeps the panel on its object registered, from the moment that is first active until it is destroyed.</summary>
public sealed class UIPanelSetup : Component
{
    private UIPanelBase? _panel;

    protected override void OnCreate()
    {
        _panel = SceneObject.Get<UIPanelBase>();
        _panel?.SetupPanelBase(true);
    }

    protected override void OnDestroy() => _panel?.SetupPanelBase(false);
}
