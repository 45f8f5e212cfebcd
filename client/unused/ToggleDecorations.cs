namespace LanternDrift.Client;

/// <summary>
/// Follows a toggle from its creation on. A silent change passes it by; <c>when="on"</c> in a template sees those too.
/// </summary>
public abstract class ToggleDecoration : Component
{
    [Bound] protected Toggle? _targetToggle;

    protected override void OnCreate()
    {
        if (_targetToggle is null) return;
        _targetToggle.Changed += Show;
        Show(_targetToggle.IsOn);
    }

    protected override void OnDestroy() => _targetToggle?.Changed -= Show;

    protected abstract void Show(bool on);
}

/// <summary>
/// Shows some objects while the toggle is on and others while it is off. The toggle defaults to its object's own.
/// </summary>
public sealed class ToggleSceneObjects : ToggleDecoration
{
    [Bound] private List<SceneObject?> _objectsOn = [];
    [Bound] private List<SceneObject?> _objectsOff = [];

    protected override void OnCreate()
    {
        _targetToggle ??= SceneObject.GetOrAdd<Toggle>();
        base.OnCreate();
    }

    protected override void Show(bool on)
    {
        foreach (var each in _objectsOn)
            each?.Active = on;

        foreach (var each in _objectsOff)
            each?.Active = !on;
    }
}

/// <summary>Draws a background only while the toggle is off.</summary>
public sealed class ToggleTransparent : ToggleDecoration
{
    [Bound] private Graphic? _background;

    protected override void Show(bool on) => _background?.Enabled = !on;
}

/// <summary>Shows one of two pictures.</summary>
public sealed class ToggleWithImage : ToggleDecoration
{
    /// <summary>Whether a toggle that tints does so with the picture that shows.</summary>
    [Bound] public bool ChangeTargetGraphic;

    [Bound] private Image? _imgOn;
    [Bound] private Image? _imgOff;

    protected override void Show(bool on)
    {
        if (ChangeTargetGraphic && _targetToggle!.Tints && (on ? _imgOn : _imgOff) is { } shown)
            _targetToggle.TargetGraphic = shown;
        _imgOn.SetActive(on);
        _imgOff.SetActive(!on);
    }
}
