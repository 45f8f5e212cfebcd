/*
 * Wires each button that the layout provides to its action when the panel starts, running all but
 * the exit through DevTools.Run.
 */
namespace LanternDrift.Client;

/// <summary>Three buttons: the battle library's arithmetic test, the log window, and the blank launcher.</summary>
public sealed class UITest01 : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UITest01/UITest01" + Template.Extension;

    [Bound] private Button? _testButton;
    [Bound] private Button? _ButtonConsole;
    [Bound] private Button? _ButtonSwitchScene;
    [Bound] private Button? _btnExit;

    protected override void OnStart()
    {
        _testButton?.Clicked += static () => DevTools.Run(TestMath);
        _ButtonConsole?.Clicked += static () => DevTools.Run(LogWindow.Toggle);
        _ButtonSwitchScene?.Clicked += static () => DevTools.Run(OpenSwitchScene);
        _btnExit?.Clicked += Close;
    }

    private static void TestMath()
    {
        // The instance is set only between that component's creation and destruction; at other
        // times the click does nothing.
        if (TestNativeComponent._Instance.IsNotNull()) TestNativeComponent._Instance.TestMathFunction();
    }

    private static void OpenSwitchScene() =>
        UIManager.OpenUIPanel<UISwitchScene>(UISwitchScene.Address, static panel => panel.SetShowExit(true));
}
