/*
 * Offers a panel that its opener fills at run time by copying templates: buttons go into _grid,
 * fields and labels into _inputPos. Bound parts may be absent, and a call that needs a missing one
 * adds nothing.
 */
namespace LanternDrift.Client;

/// <summary>A blank launcher. Whoever opens it adds the buttons, fields and labels that an experiment needs.</summary>
public sealed class UISwitchScene : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UISwitchScene/UISwitchScene" + Template.Extension;

    [Bound] private Button? _buttonTemplate;

    /// <summary>Takes the buttons.</summary>
    [Bound] private SceneObject? _grid;

    /// <summary>Takes the fields and labels.</summary>
    [Bound] private SceneObject? _inputPos;

    [Bound] private Button? _buttonExit;
    [Bound] private Button? _buttonConsole;
    [Bound] private SceneObject? _inputIPField;
    [Bound] private SceneObject? _labelTmp;

    public void AddButton(string text, Action callback)
    {
        if (_buttonTemplate is not null) _grid?.AddToolButton(_buttonTemplate, text, callback);
    }

    /// <summary>
    /// The new object is handed out so that the caller can read the field later. It is null when
    /// the template or its holder is missing.
    /// </summary>
    public void AddInput(string text, out SceneObject? newObject)
    {
        newObject = AddCopyOf(_inputIPField);
        newObject?.GetInChildren<TextField>(includeInactive: true)?.Text = text;
    }

    public void AddLabel(string text, out SceneObject? newObject)
    {
        newObject = AddCopyOf(_labelTmp);
        newObject?.GetInChildren<Label>(includeInactive: true)?.Text = text;
    }

    public void SetShowExit(bool show) => _buttonExit.SetActive(show);

    protected override void OnStart()
    {
        _buttonExit?.Clicked += Close;
        _buttonConsole?.Clicked += static () => DevTools.Run(LogWindow.Toggle);
    }

    private SceneObject? AddCopyOf(SceneObject? original)
    {
        if (original is null || _inputPos is null) return null;

        var copy = original.Copy(_inputPos);
        // A copy takes over the template's active state, so it is switched on here in case the
        // template is kept hidden.
        copy.Active = true;
        return copy;
    }
}
