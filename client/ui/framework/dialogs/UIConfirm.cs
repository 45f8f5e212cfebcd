namespace LanternDrift.Client;

/// <summary>A question with two buttons. A second one takes the place of the first, whose callbacks then never run.</summary>
public sealed class UIConfirm : UIDialogBase
{
    public const string Address = "AddressableBundle/UI/UIConfirm/UIConfirm" + Template.Extension;

    private static string _lastQuestion = "";

    [Bound] private Button _buttonCancel = null!;

    /// <summary>Unseen: the back key clicks it.</summary>
    [Bound] private Button _buttonBack = null!;

    private Action? _OnSubmit;
    private Action? _OnCancel;
    private BackKey _backKey;

    /// <summary>What the back key stands for. A player presses it without reading, so it must never cost anything.</summary>
    public enum BackKey { Cancels, OnlyCloses, Submits }

    private Action? BackKeyAnswer => _backKey switch
    {
        BackKey.Cancels => _OnCancel,
        BackKey.Submits => _OnSubmit,
        _ => null,
    };

    /// <summary>All texts come localized. An empty caption leaves the button as it is.</summary>
    public static void Open(
        Action? onSubmit, Action? onCancel, string message, string title = "",
        string submitCaption = "", string cancelCaption = "", BackKey backKey = BackKey.Cancels)
    {
        // Two quick clicks would ask twice, and the second answer would do again what the first has done.
        if (UIManager.IsOpening<UIConfirm>() && message == _lastQuestion) return;

        _lastQuestion = message;
        UIManager.OpenUIPanel<UIConfirm>(Address, panel =>
        {
            panel._OnSubmit = onSubmit;
            panel._OnCancel = onCancel;
            panel._backKey = backKey;
            panel.SetTexts(message, title);
            if (!string.IsNullOrEmpty(submitCaption)) panel._buttonSubmit.SetCaption(submitCaption);
            if (!string.IsNullOrEmpty(cancelCaption)) panel._buttonCancel.SetCaption(cancelCaption);
        });
    }

    protected override void OnStart()
    {
        _buttonSubmit.Clicked += OnSumbit;
        _buttonCancel.Clicked += OnCancel;
        _buttonBack.Clicked += () => CloseThen(BackKeyAnswer);
    }

    private void OnSumbit() => CloseThen(_OnSubmit);

    private void OnCancel() => CloseThen(_OnCancel);
}
