namespace LanternDrift.Client;

/// <summary>A button with a red dot, which shows when a callback says so.</summary>
public sealed class LobbyMenuButton : Component
{
    [Bound] private Button _btn = null!;
    [Bound] private SceneObject _redDot = null!;

    private Func<bool>? _redDotChecker;

    public void AddOnClickListener(Action onClick) => _btn.Clicked += onClick;

    public void SetRedDotChecker(Func<bool>? checker) => _redDotChecker = checker;

    public void UpdateRedDot() => _redDot.Active = _redDotChecker?.Invoke() == true;

    // Asked rather than just hidden: a button in a closed menu is created long after its dot may have been lit.
    protected override void OnCreate() => UpdateRedDot();
}
