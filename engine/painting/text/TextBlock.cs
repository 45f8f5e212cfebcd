using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>A text as a row of glyphs, broken into lines. All lengths are multiples of the font size.</summary>
internal sealed class TextBlock
{
    // Rounding must not break a line that was given exactly the width it asked for.
    private const float Slack = 0.002f;

    // The middle of capitals and of Chinese characters lies this far above the baseline.
    private const float HalfHeight = 0.37f;

    private static readonly Stack<uint> _colors = [];
    private static readonly SKTextBlobBuilder _builder = new();

    private readonly List<Letter> _letters = [];
    private readonly List<Line> _lines = [];
    
    // An ellipsis is three of these: the sign itself stands at mid-height in Chinese fonts.
    private Letter _dot;

    /// <summary>Glyphs of one colour, ready to draw. The colour 0 stands for the label's own.</summary>
    public readonly record struct Run(SKTextBlob Blob, uint Argb);

    private readonly record struct Letter(int Character, int Index, Glyph Glyph, uint Argb);

    private readonly record struct Line(int Start, int End, float Width, bool IsCut = false);

    public int LineCount => _lines.Count;

    /// <summary>The width of the longest line.</summary>
    public float Width { get; private set; }

    public void SetText(string text, Font font, bool bold, bool markup)
    {
        _letters.Clear();
        _colors.Clear();
        _dot = new Letter('.', 0, font.GlyphOf('.', bold), 0);
        var boldDepth = 0;
        for (var index = 0; index < text.Length;)
        {
            if (markup && Markup.Read(text.AsSpan(index)) is { Length: > 0 } tag)
            {
                if (tag.Kind == MarkupKind.Color) _colors.Push(tag.Argb);
                else if (tag.Kind == MarkupKind.EndColor) _colors.TryPop(out _);
                else boldDepth += tag.Kind == MarkupKind.Bold ? 1 : -1;
                index += tag.Length;
                continue;
            }

            Rune.DecodeFromUtf16(text.AsSpan(index), out var rune, out var length);
            if (IsShown(rune))
            {
                var glyph = rune.Value == '\n' ? default : font.GlyphOf(rune.Value, bold || boldDepth > 0);
                _letters.Add(new Letter(rune.Value, index, glyph, _colors.TryPeek(out var argb) ? argb : 0));
            }

            index += length;
        }

        Kern();
    }

    /// <summary>Breaks the text into lines of at most this width. A word that is longer than a line is split.</summary>
    public void Break(float width)
    {
        _lines.Clear();
        Width = 0;
        var letters = CollectionsMarshal.AsSpan(_letters);
        var start = 0;
        var chance = 0;
        var x = 0f;
        for (var i = 0; i < letters.Length; i++)
        {
            var character = letters[i].Character;
            if (character == '\n')
            {
                AddLine(start, i);
                start = i + 1;
                x = 0;
                continue;
            }

            if (i > start && LineBreaks.IsAllowedBetween(letters[i - 1].Character, character)) chance = i;
            x += letters[i].Glyph.Advance;
            if (x <= width + Slack || i == start || LineBreaks.IsSpace(character)) continue;

            var end = chance > start ? chance : i;
            AddLine(start, end);
            start = end;
            x = 0;
            i = end - 1;
        }

        AddLine(start, letters.Length);
    }

    /// <summary>Drops the lines beyond a number, and ends with an ellipsis each line from which something is missing.</summary>
    public void Cut(int lineCount, float width)
    {
        var dropped = _lines.Count > lineCount;
        var ellipsis = 3 * _dot.Glyph.Advance;
        if (dropped) _lines.RemoveRange(lineCount, _lines.Count - lineCount);
        Width = 0;
        for (var i = 0; i < _lines.Count; i++)
        {
            var (start, end, lineWidth, _) = _lines[i];
            if (lineWidth > width + Slack || (dropped && i == _lines.Count - 1))
            {
                while (end > start && (lineWidth + ellipsis > width || LineBreaks.IsSpace(_letters[end - 1].Character)))
                    lineWidth -= _letters[--end].Glyph.Advance;
                _lines[i] = new Line(start, end, lineWidth + ellipsis, IsCut: true);
            }

            Width = Math.Max(Width, _lines[i].Width);
        }
    }

    /// <summary>How far into a text of one line the character at an index stands.</summary>
    public float OffsetOf(int index)
    {
        var x = 0f;
        for (var i = 0; i < _letters.Count && _letters[i].Index < index; i++)
            x += _letters[i].Glyph.Advance;

        return x;
    }

    /// <summary>The lines as they show, without markup.</summary>
    public IEnumerable<string> Lines() => _lines.Select(line =>
        string.Concat(_letters[line.Start..line.End].Select(letter => char.ConvertFromUtf32(letter.Character)))
            + (line.IsCut ? "…" : ""));

    /// <summary>Makes the runs for a font size, with the block's upper left corner at the origin.</summary>
    /// <param name="alignment">Where shorter lines stand: 0 at the left, 1 at the right.</param>
    public void Build(List<Run> runs, float size, float lineHeight, float alignment)
    {
        uint? color = null;
        for (var row = 0; row < _lines.Count; row++)
        {
            var line = _lines[row];
            var pen = new SKPoint((Width - line.Width) * alignment * size, ((row + 0.5f) * lineHeight + HalfHeight) * size);
            for (var start = line.Start; start < line.End;)
            {
                var first = _letters[start];
                var end = start + 1;
                while (end < line.End && _letters[end].Glyph.Face == first.Glyph.Face && _letters[end].Argb == first.Argb)
                    end++;

                if (first.Argb != color) Finish(runs, color);
                color = first.Argb;
                AddGlyphs(CollectionsMarshal.AsSpan(_letters)[start..end], size, ref pen);
                start = end;
            }

            if (!line.IsCut) continue;
            AddGlyphs([_dot, _dot, _dot], size, ref pen);
            color ??= 0;
        }

        Finish(runs, color);
    }

    private static void AddGlyphs(ReadOnlySpan<Letter> letters, float size, ref SKPoint pen)
    {
        var run = _builder.AllocateRawHorizontalRun(letters[0].Glyph.Face.AtSize(size), letters.Length, pen.Y);
        for (var i = 0; i < letters.Length; i++)
        {
            run.Glyphs[i] = letters[i].Glyph.Id;
            run.Positions[i] = pen.X;
            pen.X += letters[i].Glyph.Advance * size;
        }
    }

    private static void Finish(List<Run> runs, uint? color)
    {
        if (color is { } argb && _builder.Build() is { } blob) runs.Add(new Run(blob, argb));
    }

    private void Kern()
    {
        var letters = CollectionsMarshal.AsSpan(_letters);
        for (var i = 0; i + 1 < letters.Length; i++)
        {
            var glyph = letters[i].Glyph;
            if (glyph.Face is null || glyph.Face != letters[i + 1].Glyph.Face) continue;

            var shift = glyph.Face.Kerning.Between(letters[i].Character, letters[i + 1].Character);
            letters[i] = letters[i] with { Glyph = glyph with { Advance = glyph.Advance + shift } };
        }
    }

    private void AddLine(int start, int end)
    {
        while (end > start && LineBreaks.IsSpace(_letters[end - 1].Character))
            end--;

        var width = 0f;
        for (var i = start; i < end; i++)
            width += _letters[i].Glyph.Advance;

        _lines.Add(new Line(start, end, width));
        Width = Math.Max(Width, width);
    }

    private static bool IsShown(Rune rune) => rune.Value == '\n'
        || (rune.Value is not (>= 0xFE00 and <= 0xFE0F)
            && Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format));
}
