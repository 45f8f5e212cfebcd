namespace LanternDrift.Client;

/// <summary>One answer to a question of the story.</summary>
public sealed class UIDialogueOption : Component
{
    [Bound] private Button _btnOption = null!;
    [Bound] private Label _textOption = null!;

    public void Reset()
    {
        _textOption.Text = "";
        _btnOption.ClearListeners();
    }

    public void SetOptionText(string text) => _textOption.Text = text;

    public void SetOnClickEvent(Action action) => _btnOption.Clicked += action;
}
