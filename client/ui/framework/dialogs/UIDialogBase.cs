namespace LanternDrift.Client;

/// <summary>What the standard dialogs share: a title, a message and a button that says yes.</summary>
public abstract class UIDialogBase : UIPanelBase
{
    [Bound] protected Button _buttonSubmit = null!;
    [Bound] private Label _textMsg = null!, _textTitle = null!;

    protected void SetTexts(string? message, string? title)
    {
        (_textMsg.Text, _textTitle.Text) = (message ?? "", title ?? "");
        _textMsg.SetActive(_textMsg.Text != "");
        _textTitle.SetActive(_textTitle.Text != "");
    }

    /// <summary>Closes first, so that an answer which opens the next dialog gets a new one.</summary>
    protected void CloseThen(Action? answer)
    {
        // Two taps can fall into one frame.
        if (IsBeingDestoryed) return;
        Close();
        answer?.Invoke();
    }
}
