using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>A text as a row of glyphs, broken into lines. All lengths are multiples of the font size.</summary>
internal sealed class TextBlock
{
    /// <summary>Stands for the label's own colour, where no tag names another.</summary>
    public const uint OwnColor = 0;

    /// <summary>Rounding must not break a line that was given exactly the width it asked for.</summary>
    private const float Slack = 0.002f;

    /// <summary>The middle of capitals and of Chinese characters lies this far above the baseline.</summary>
    private const float HalfHeight = 0.37f;

    /// <summary>
    /// A last line up to this width looks forgotten. It holds a Chinese word of two characters and a full stop.
    /// </summary>
    private const float ShortEnd = 3;

    /// <summary>The sign for an ellipsis itself stands at mid-height in Chinese fonts.</summary>
    private const int DotsOfEllipsis = 3;

    private static readonly Stack<uint> _colors = [];
    private static readonly SKTextBlobBuilder _builder = new();

    private readonly List<Letter> _letters = [];
    private readonly List<Line> _lines = [];
    private Letter _dot;

    /// <summary>Glyphs of one colour, ready to draw.</summary>
    public readonly record struct Run(SKTextBlob Blob, uint Argb);

    /// <param name="Index">Where in the text it was written.</param>
    private readonly record struct Letter(int Character, int Index, Glyph Glyph, uint Argb);

    /// <param name="End">The number of the first letter behind it.</param>
    /// <param name="IsCut">It ends with an ellipsis, which counts in its width.</param>
    private readonly record struct Line(int Start, int End, float Width, bool IsCut = false);

    public int LineCount => _lines.Count;

    /// <summary>The width of the longest line.</summary>
    public float Width { get; private set; }

    public void SetText(string text, Font font, bool bold, bool markup)
    {
        _letters.Clear();
        _colors.Clear();
        _dot = new Letter('.', Index: 0, font.GlyphOf('.', bold), OwnColor);
        var boldDepth = 0;
        var index = 0;
        while (index < text.Length)
        {
            if (markup && Markup.Read(text.AsSpan(index)) is { Length: > 0 } tag)
            {
                Apply(tag, ref boldDepth);
                index += tag.Length;
                continue;
            }

            Rune.DecodeFromUtf16(text.AsSpan(index), out var rune, out var length);
            if (IsShown(rune))
            {
                var glyph = rune.Value == '\n' ? default : font.GlyphOf(rune.Value, bold || boldDepth > 0);
                _letters.Add(new Letter(rune.Value, index, glyph, _colors.TryPeek(out var argb) ? argb : OwnColor));
            }

            index += length;
        }

        Kern();
    }

    /// <summary>
    /// Breaks the text into lines of at most this width. Where a single word would be left for the last one, the lines above
    /// give it some of theirs. A word that is longer than a line is split.
    /// </summary>
    public void Break(float width)
    {
        BreakInOrder(width);
        if (!EndsShort(ShortEnd)) return;

        // A Chinese character, which is 1 wide, narrower at a time, for as long as that costs no further line.
        var lineCount = _lines.Count;
        var narrowest = width;
        for (var narrower = Width - 1; narrower >= 1; narrower--)
        {
            var keepsWords = BreakInOrder(narrower);
            if (!keepsWords || _lines.Count > lineCount) break;
            if (!EndsShort(Math.Max(ShortEnd, Width / 2))) return;

            narrowest = narrower;
        }

        BreakInOrder(narrowest);
    }

    /// <summary>Drops the lines beyond a number, and ends with an ellipsis each line from which something is missing.</summary>
    public void Cut(int lineCount, float width)
    {
        var dropsLines = _lines.Count > lineCount;
        if (dropsLines) _lines.RemoveRange(lineCount, _lines.Count - lineCount);

        Width = 0;
        for (var i = 0; i < _lines.Count; i++)
        {
            var isTooLong = _lines[i].Width > width + Slack;
            var goesOn = dropsLines && i == _lines.Count - 1;
            if (isTooLong || goesOn) _lines[i] = WithEllipsis(_lines[i], width);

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
        // Of the glyphs that the builder holds so far.
        uint? color = null;
        for (var row = 0; row < _lines.Count; row++)
        {
            var line = _lines[row];
            var pen = new SKPoint((Width - line.Width) * alignment * size, ((row + 0.5f) * lineHeight + HalfHeight) * size);
            var rest = CollectionsMarshal.AsSpan(_letters)[line.Start..line.End];
            while (!rest.IsEmpty)
            {
                var alike = FirstAlike(rest);
                var argb = alike[0].Argb;
                if (argb != color) Finish(runs, color);
                color = argb;
                AddGlyphs(alike, size, ref pen);
                rest = rest[alike.Length..];
            }

            if (!line.IsCut) continue;

            AddGlyphs([_dot, _dot, _dot], size, ref pen);
            color ??= OwnColor;
        }

        Finish(runs, color);
    }

    /// <summary>Fills one line after the other. False when that splits a word.</summary>
    private bool BreakInOrder(float width)
    {
        _lines.Clear();
        Width = 0;
        var keepsWords = true;
        var letters = CollectionsMarshal.AsSpan(_letters);
        var start = 0;
        var chance = 0;
        var x = 0f;
        var at = 0;
        while (at < letters.Length)
        {
            var character = letters[at].Character;
            if (character == '\n')
            {
                AddLine(start, at);
                at++;
                start = at;
                x = 0;
                continue;
            }

            if (at > start && LineBreaks.IsAllowedBetween(letters[at - 1].Character, character)) chance = at;
            x += letters[at].Glyph.Advance;
            var fits = x <= width + Slack || at == start || LineBreaks.IsSpace(character);
            if (fits)
            {
                at++;
                continue;
            }

            // Back to the last place where the line may end. Without one it ends right here.
            if (chance > start) at = chance;
            else keepsWords = false;
            AddLine(start, at);
            start = at;
            x = 0;
        }

        AddLine(start, letters.Length);
        return keepsWords;
    }

    /// <summary>Whether a paragraph of several lines ends in one of a single word, or of no more than this width.</summary>
    private bool EndsShort(float width)
    {
        for (var i = 1; i < _lines.Count; i++)
        {
            var line = _lines[i];
            var goesOnAbove = _letters[line.Start - 1].Character != '\n';
            var endsParagraph = i == _lines.Count - 1 || _letters[line.End].Character == '\n';
            if (goesOnAbove && endsParagraph && (line.Width <= width + Slack || IsOneWord(line))) return true;
        }

        return false;
    }

    private bool IsOneWord(Line line)
    {
        for (var at = line.Start + 1; at < line.End; at++)
        {
            if (LineBreaks.IsAllowedBetween(_letters[at - 1].Character, _letters[at].Character)) return false;
        }

        return true;
    }

    private static void Apply(MarkupTag tag, ref int boldDepth)
    {
        switch (tag.Kind)
        {
            case MarkupKind.Color:
                _colors.Push(tag.Argb);
                break;
            case MarkupKind.EndColor:
                _colors.TryPop(out _);
                break;
            case MarkupKind.Bold:
                boldDepth++;
                break;
            case MarkupKind.EndBold:
                boldDepth = Math.Max(0, boldDepth - 1);
                break;
        }
    }

    /// <summary>The letters at the start that one font object and one colour can draw.</summary>
    private static ReadOnlySpan<Letter> FirstAlike(ReadOnlySpan<Letter> letters)
    {
        var first = letters[0];
        var count = 1;
        while (count < letters.Length && letters[count].Glyph.Face == first.Glyph.Face && letters[count].Argb == first.Argb)
            count++;

        return letters[..count];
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

    private Line WithEllipsis(Line line, float width)
    {
        var ellipsis = DotsOfEllipsis * _dot.Glyph.Advance;
        var end = line.End;
        var lineWidth = line.Width;
        while (end > line.Start && (lineWidth + ellipsis > width || LineBreaks.IsSpace(_letters[end - 1].Character)))
        {
            end--;
            lineWidth -= _letters[end].Glyph.Advance;
        }

        return new Line(line.Start, end, lineWidth + ellipsis, IsCut: true);
    }

    /// <summary>Spaces at its end don't count.</summary>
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

    private static bool IsShown(Rune rune)
    {
        if (rune.Value == '\n') return true;

        // They only choose between two looks of the character before them.
        var isVariationSelector = rune.Value is >= 0xFE00 and <= 0xFE0F;
        return !isVariationSelector && Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format);
    }
}
