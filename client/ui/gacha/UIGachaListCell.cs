namespace LanternDrift.Client;

/// <summary>A row of the history: one text for each column.</summary>
public sealed class UIGachaListCell : Component
{
    [Bound] private List<Label?> _textContents = [];

    /// <summary>Marks for a find that the pool favours.</summary>
    [Bound] private List<SceneObject?> _activeObjects = [];

    /// <summary>Columns beyond the contents are emptied.</summary>
    public void SetData(string[] contents, bool isUp)
    {
        for (var i = 0; i < _textContents.Count; i++)
            _textContents[i]?.Text = contents.ElementAtOrDefault(i) ?? "";

        foreach (var mark in _activeObjects)
            mark?.Active = isUp;
    }

    public void SetData(string[] contents, Color color, bool isUp)
    {
        SetData(contents, isUp);
        foreach (var text in _textContents)
            text?.Color = color;
    }
}
