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
    private Action? _onBackKey;

    /// <summary>All texts come localized. An empty caption leaves the button as it is.</summary>
    /// <param name="onBackKey">
    /// The back key gives neither answer, since a player presses it without reading: it closes the question. This runs then, and
    /// must cost nothing.
    /// </param>
    public static void Open(
        Action? onSubmit, Action? onCancel, string message, string title = "",
        string submitCaption = "", string cancelCaption = "", Action? onBackKey = null)
    {
        // Two quick clicks would ask twice, and the second answer would do again what the first has done.
        if (UIManager.IsOpening<UIConfirm>() && message == _lastQuestion) return;

        _lastQuestion = message;
        UIManager.OpenUIPanel<UIConfirm>(Address, panel =>
        {
            panel._OnSubmit = onSubmit;
            panel._OnCancel = onCancel;
            panel._onBackKey = onBackKey;
            panel.SetTexts(message, title);
            panel._buttonSubmit.BeNoticedAnew();
            panel._buttonCancel.BeNoticedAnew();
            if (!string.IsNullOrEmpty(submitCaption)) panel._buttonSubmit.SetCaption(submitCaption);
            if (!string.IsNullOrEmpty(cancelCaption)) panel._buttonCancel.SetCaption(cancelCaption);
        });
    }

    protected override void OnStart()
    {
        _buttonSubmit.Clicked += OnSumbit;
        _buttonCancel.Clicked += OnCancel;
        _buttonBack.Clicked += () => CloseThen(_onBackKey);
    }

    private void OnSumbit() => CloseThen(_OnSubmit);

    private void OnCancel() => CloseThen(_OnCancel);
}
