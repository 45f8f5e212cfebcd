namespace LanternDrift.Client;

/// <summary>A message with one answer, however the player closes it.</summary>
public sealed class UIHint : UIDialogBase
{
    public const string Address = "AddressableBundle/UI/UIConfirm/UIHint" + Template.Extension;

    [Bound] private Button _buttonClose = null!;

    private Action? _OnSubmit;

    /// <summary>The texts come localized.</summary>
    public static void Open(Action? onSubmit, string message, string title = "") =>
        UIManager.OpenUIPanel<UIHint>(Address, panel =>
        {
            panel._OnSubmit = onSubmit;
            panel.SetTexts(message, title);
        });

    protected override void OnStart()
    {
        _buttonSubmit.Clicked += OnSumbit;
        _buttonClose.Clicked += OnSumbit;
    }

    private void OnSumbit() => CloseThen(_OnSubmit);
}
