using System.Globalization;

namespace LanternDrift.Engine;

/// <summary>
/// Lines of text with a caret and a selection. Both only ever stand between whole characters, as the player sees
/// them: a letter with its accent, a flag, a family of four.
/// </summary>
internal sealed class LineEditor
{
    private int _anchor;

    public string Text { get; private set; } = "";

    public int Caret { get; private set; }

    public int SelectionStart => Math.Min(Caret, _anchor);

    public int SelectionEnd => Math.Max(Caret, _anchor);

    public string Selected => Text[SelectionStart..SelectionEnd];

    /// <summary>Every index at which the caret can stand.</summary>
    public int[] Stops => [.. StringInfo.ParseCombiningCharacters(Text), Text.Length];

    /// <summary>Where the line begins in which an index lies.</summary>
    public int LineStart(int index) => Text.AsSpan(0, index).LastIndexOf('\n') + 1;

    /// <summary>Where that line ends, before its line feed.</summary>
    public int LineEnd(int index) => Text.IndexOf('\n', index) is >= 0 and var feed ? feed : Text.Length;

    /// <summary>Every index of a line at which the caret can stand. A row beyond either end means the nearest.</summary>
    public int[] StopsOfRow(int row)
    {
        var start = 0;
        for (; row > 0 && LineEnd(start) < Text.Length; row--)
            start = LineEnd(start) + 1;

        var end = LineEnd(start);
        return Array.FindAll(Stops, stop => stop >= start && stop <= end);
    }

    public void SetText(string text)
    {
        if (text != Text)
        {
            Text = text;
            Caret = text.Length;
            _anchor = text.Length;
        }
    }

    public void MoveTo(int index, bool selecting)
    {
        Caret = index;
        _anchor = selecting ? _anchor : index;
    }

    public void SelectAll()
    {
        _anchor = 0;
        Caret = Text.Length;
    }

    /// <param name="direction">-1 for left, 1 for right.</param>
    public void Step(int direction, bool selecting)
    {
        if (!selecting && Caret != _anchor) MoveTo(direction < 0 ? SelectionStart : SelectionEnd, false);
        else if (direction < 0) MoveTo(Stops.LastOrDefault(stop => stop < Caret), selecting);
        else MoveTo(Stops.FirstOrDefault(stop => stop > Caret, Text.Length), selecting);
    }

    /// <summary>Removes the selection, or else the character on that side of the caret.</summary>
    public void Erase(int direction)
    {
        if (Caret == _anchor) Step(direction, selecting: true);
        Insert("", 0);
    }

    /// <summary>Puts a text in the selection's place, or as much of it as the limit allows.</summary>
    /// <param name="mostCharacters">0 for no limit.</param>
    public void Insert(string text, int mostCharacters)
    {
        var before = Text[..SelectionStart];
        var after = Text[SelectionEnd..];
        if (mostCharacters > 0)
        {
            var room = mostCharacters - new StringInfo(before + after).LengthInTextElements;
            var starts = StringInfo.ParseCombiningCharacters(text);
            if (starts.Length > 0 && starts.Length > room) text = text[..starts[Math.Max(0, room)]];
        }

        Text = before + text + after;
        MoveTo(Stops.First(stop => stop >= before.Length + text.Length), selecting: false);
    }
}
