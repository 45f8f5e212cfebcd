namespace LanternDrift.Client;

/// <summary>The page that explains the elements.</summary>
public sealed class UIElement : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIElement/UIElement" + Template.Extension;

    [Bound] private Button _bg = null!;
    [Bound] private Button _exit = null!;

    public static void Open() => UIManager.OpenUIPanel(Address);

    protected override void OnStart()
    {
        _bg.Clicked += Close;
        _exit.Clicked += Close;
    }
}
