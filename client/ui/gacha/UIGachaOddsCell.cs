namespace LanternDrift.Client;

/// <summary>A row of the odds: one text for each column.</summary>
public sealed class UIGachaOddsCell : Widget
{
    [Bound] private List<Label> _textContents = [];

    /// <summary>The mark of a find that the pool favours.</summary>
    [Bound] private Image _imgUp = null!;

    public void SetData(string[] contents, Color color, bool isUp)
    {
        foreach (var (text, content) in _textContents.Zip(contents))
        {
            text.Text = content;
            text.Color = color;
        }

        _imgUp.SetActive(isUp);
    }
}
