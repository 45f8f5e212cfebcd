namespace LanternDrift.Engine;

/// <summary>A switch, a check mark or a tab.</summary>
[Tag("toggle")]
public sealed class Toggle : Control
{
    [Bound("on")] private bool _isOn;
    [Bound("group")] private ToggleSet? _set;

    /// <summary>Only for a real change. In a set, the others go off first.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => _isOn;
        set => Switch(value, notify: true);
    }

    /// <summary>The set that it was given, else the one on its parent.</summary>
    public ToggleSet? Set
    {
        get => _set ?? SceneObject.Parent?.Get<ToggleSet>();
        set
        {
            _set = value;
            Join();
        }
    }

    /// <summary>The sound of being switched off, where that is another one.</summary>
    [Bound] public string? OffSound { get; set; }

    private protected override bool IsChosen => _isOn;

    /// <summary>Neither this toggle nor those that go off for it tell their listeners.</summary>
    public void SetSilently(bool on) => Switch(on, notify: false);

    public void ClearListeners() => Changed = null;

    internal void Change(bool on, bool notify)
    {
        if (on == _isOn) return;
        _isOn = on;
        if (on) Set?.SwitchOthersOff(this, notify);
        if (notify && on == _isOn) Changed?.Invoke(on);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Join();
    }

    private protected override void Operate(PointerEvent kind, Pointer pointer)
    {
        if (kind != PointerEvent.Click) return;
        Play(_isOn ? OffSound ?? Sound : Sound);
        IsOn = !_isOn;
    }

    private void Switch(bool on, bool notify)
    {
        if (on || Set is not { AlwaysOne: true, IsRunning: true } set || set.HasOtherOn(this)) Change(on, notify);
    }

    private void Join()
    {
        Set?.Add(this);
        if (_isOn) Set?.SwitchOthersOff(this, notify: true);
    }
}
