namespace LanternDrift.Client;

/// <summary>Asks for one line of text.</summary>
public sealed class UIInput : UIDialogBase
{
    public const string Address = "AddressableBundle/UI/UIConfirm/UIInput" + Template.Extension;

    [Bound] private TextField _inputField = null!;
    [Bound] private Button _buttonCancel = null!;

    private Action<string>? _OnSubmit;
    private Action? _OnCancel;
    private int _inputMinLimit;
    private int _inputMaxLimit;

    /// <summary>The limits count bytes of UTF-8, and 0 is none. The texts come localized.</summary>
    /// <param name="typed">What stands in the field at first.</param>
    public static void Open(
        Action<string>? onSubmit, Action? onCancel, string message, int minBytes = 0, int maxBytes = 0, string title = "",
        string placeholder = "", string typed = "") =>
        UIManager.OpenUIPanel<UIInput>(Address, panel =>
        {
            panel._OnSubmit = onSubmit;
            panel._OnCancel = onCancel;
            panel._inputMinLimit = minBytes;
            panel._inputMaxLimit = maxBytes;
            panel._inputField.SetSilently(typed);
            panel._inputField.Placeholder?.Text = placeholder;
            panel._inputField.Focus();
            panel.SetTexts(message, title);
            panel.UpdateSubmitButton();
        });

    protected override void OnStart()
    {
        _buttonSubmit.Clicked += OnSumbit;
        _buttonCancel.Clicked += OnCancel;
        _inputField.Changed += OnInputChange;
        _inputField.Submitted += OnEnterKey;
    }

    private void OnSumbit() => AnswerThenClose(() => _OnSubmit?.Invoke(_inputField.Text));

    private void OnCancel() => AnswerThenClose(_OnCancel);

    private void AnswerThenClose(Action? answer)
    {
        if (IsBeingDestoryed) return;
        answer?.Invoke();
        Close();
    }

    private void OnEnterKey(string text)
    {
        // The screen lock stops the pointer only.
        if (_buttonSubmit.Interactable && _OnTop && !UIScreenBlock.IsLock()) _buttonSubmit.Click();
        else _inputField.Focus();
    }

    private void OnInputChange(string text)
    {
        if (_inputMaxLimit != 0 && Utils.StringHelper.Length(text) > _inputMaxLimit)
            _inputField.SetSilently(Utils.StringHelper.ClipByBytes(text, _inputMaxLimit + 1));
        UpdateSubmitButton();
    }

    private void UpdateSubmitButton()
    {
        var length = Utils.StringHelper.Length(_inputField.Text);
        _buttonSubmit.Interactable = length >= _inputMinLimit && (_inputMaxLimit == 0 || length <= _inputMaxLimit);
    }
}
