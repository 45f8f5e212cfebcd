namespace LanternDrift.Client;

/// <summary>What the standard dialogs share: a title, a message and a button that says yes.</summary>
public abstract class UIDialogBase : UIPanelBase
{
    /// <summary>It ends in the middle of a line, so that one sees that there is more.</summary>
    private const float TallestMessage = 416;

    private const int MostCentredLines = 3;

    [Bound] protected Button _buttonSubmit = null!;
    [Bound] private Label _textMsg = null!;
    [Bound] private Label _textTitle = null!;
    [Bound] private ScrollView _messageView = null!;

    protected void SetTexts(string? message, string? title)
    {
        _textMsg.Text = message ?? "";
        _textTitle.Text = title ?? "";
        _textTitle.SetActive(_textTitle.Text != "");
        _messageView.SetActive(_textMsg.Text != "");

        // The dialog grows with its message up to a point; from there on the message scrolls.
        _messageView.Box.Height = Math.Min(_textMsg.Box.Height, TallestMessage);
        _messageView.Offset = Vector2.Zero;
        _textMsg.Align = _textMsg.ShownLines.Count > MostCentredLines ? Alignment.TopLeft : Alignment.Top;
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
