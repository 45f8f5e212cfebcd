namespace LanternDrift.Client;

/// <summary>A question with two buttons. A second one takes the place of the first, whose callbacks then never run.</summary>
public sealed class UIConfirm : UIDialogBase
{
    public const string Address = "AddressableBundle/UI/UIConfirm/UIConfirm" + Template.Extension;

    [Bound] private Button _buttonCancel = null!;

    /// <summary>Unseen: the back key clicks it.</summary>
    [Bound] private Button _buttonBack = null!;

    private Action? _OnSubmit;
    private Action? _OnCancel;
    private bool _backKeyCancels = true;

    /// <summary>All texts come localized. An empty caption leaves the button as it is.</summary>
    /// <param name="backKeyCancels">False where cancelling has consequences: the back key then only closes the dialog.</param>
    public static void Open(
        Action? onSubmit, Action? onCancel, string message, string title = "",
        string submitCaption = "", string cancelCaption = "", bool backKeyCancels = true) =>
        UIManager.OpenUIPanel<UIConfirm>(Address, panel =>
        {
            panel._OnSubmit = onSubmit;
            panel._OnCancel = onCancel;
            panel._backKeyCancels = backKeyCancels;
            panel.SetTexts(message, title);
            if (!string.IsNullOrEmpty(submitCaption)) panel._buttonSubmit.SetCaption(submitCaption);
            if (!string.IsNullOrEmpty(cancelCaption)) panel._buttonCancel.SetCaption(cancelCaption);
        });

    protected override void OnStart()
    {
        _buttonSubmit.Clicked += OnSumbit;
        _buttonCancel.Clicked += OnCancel;
        _buttonBack.Clicked += () => CloseThen(_backKeyCancels ? _OnCancel : null);
    }

    private void OnSumbit() => CloseThen(_OnSubmit);

    private void OnCancel() => CloseThen(_OnCancel);
}
