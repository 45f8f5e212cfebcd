using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

/// <summary>Lets the back key click the button on its object, when that is in the highest panel with such a button.</summary>
[Needs(typeof(Button))]
public sealed class EscBack : Component
{
    private static readonly List<EscBack> _instances = [];
    private static int _actedInFrame;

    private Button _button = null!;
    private UIPanelBase? _panel;

    private static bool _lock => _actedInFrame == Time.Frame;

    protected override void OnStart()
    {
        _button = SceneObject.Get<Button>()!;
        _panel = SceneObject.GetInParents<UIPanelBase>();
        _instances.Add(this);
    }

    protected override void OnUpdate()
    {
        if (!Input.WasPressed(Key.Escape) || _lock || UIScreenBlock.IsLock()) return;
        if (UIManager.IsOpen<UIGuide>() || UIManager.IsOpening<UIGuide>() || SurveyPanel.IsShown) return;

        // The loading screen may be waiting for the very screen that the key would close.
        if (UILoading._state != UILoading.eState.None) return;

        _actedInFrame = Time.Frame;
        if (Scenes.FindAll<Dropdown>().FirstOrDefault(static each => each.IsOpen) is { } openList)
        {
            openList.Close();
            return;
        }

        // Within one panel the newest wins, so a window inside a screen closes before the screen does.
        Enumerable.Reverse(_instances)
            .Where(static each => each.SceneObject.IsActiveInHierarchy && each._panel.IsNotNull())
            .MaxBy(static each => each._panel!.SceneObject.SiblingIndex)?._button.Click();
    }

    protected override void OnDestroy() => _instances.Remove(this);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _actedInFrame = 0;
}
