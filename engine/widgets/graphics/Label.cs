using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>
/// A text with <see cref="Markup"/>. It wraps at its box's width; what still doesn't fit shrinks down to
/// <see cref="MinFontSize"/>, and then ends in an ellipsis. Setting the same text again costs nothing.
/// </summary>
[Tag("text")]
public sealed class Label : Graphic, IBoxContent, IDisposable
{
    /// <summary>
    /// Lines may stand this much of their height outside the box: the space above and below the letters needn't fit.
    /// </summary>
    private const float Leeway = 0.34f;

    /// <summary>What letters may reach beyond their lines, as a share of the font size.</summary>
    private const float Rim = 0.25f;

    // As multiples of the font size. So much may be lost where a width is worked out in two ways.
    private const float WidthNoise = 0.001f;
    private const float FittingNoise = 0.01f;

    private readonly TextBlock _block = new();
    private readonly List<TextBlock.Run> _runs = [];

    /// <summary>What the block holds.</summary>
    private Script? _shaped;

    // What it measures in one piece, and in the room last asked for. Widths are multiples of the font size.
    private (float Width, int Lines) _unwrapped;
    private (float Room, float Width, int Lines)? _wrapped;

    /// <summary>What the runs were built for.</summary>
    private Fitting? _built;

    private Vector2 _builtSize;
    private int _builds;

    /// <summary>Where the text begins, in the stroke's pixels.</summary>
    private Vector2 _corner;

    public Label() => Touchable = false;

    private readonly record struct Script(string Text, Font Font, bool Bold, bool Markup);

    private readonly record struct Fitting(
        Vector2 Box, float FontSize, float MinFontSize, float LineHeight, bool Wrap, bool Ellipsis, Alignment Align);

    [Bound]
    public string Text
    {
        get;
        set => field = value ?? "";
    } = "";

    /// <summary>Without one, <see cref="Font.Default"/>.</summary>
    [Bound] public Font? Font { get; set; }

    [Bound] public float FontSize { get; set; } = 24;

    /// <summary>0 for a text that never shrinks.</summary>
    [Bound] public float MinFontSize { get; set; }

    /// <summary>How tall a text without a height of its own may grow, in lines of its full size; 0 for no limit.</summary>
    [Bound] public int MaxLines { get; set; }

    [Bound] public bool Bold { get; set; }

    /// <summary>A multiple of the font size.</summary>
    [Bound] public float LineHeight { get; set; } = 1.5f;

    [Bound] public Alignment Align { get; set; } = Alignment.Left;

    [Bound] public bool Wrap { get; set; } = true;

    /// <summary>False lets the text run out of its box.</summary>
    [Bound] public bool Ellipsis { get; set; } = true;

    /// <summary>False shows tags as they stand. For a part of a text there is <see cref="Markup.Literal"/>.</summary>
    [Bound("markup")] public bool ReadsMarkup { get; set; } = true;

    /// <summary>The colour of a line around the letters.</summary>
    [Bound] public Color Outline { get; set; }

    [Bound] public float OutlineWidth { get; set; } = 3;

    /// <summary>The lines as the player sees them.</summary>
    public IReadOnlyList<string> ShownLines
    {
        get
        {
            FitInto(Box.Size);
            return [.. _block.Lines()];
        }
    }

    internal override bool MayOverflow => !Ellipsis;

    float? IBoxContent.WidthWithin(float room) =>
        Math.Min(Measure(room).Width * FontSize, Ellipsis ? room : float.PositiveInfinity);

    float? IBoxContent.HeightAt(float width)
    {
        var lines = Measure(width).Lines;
        if (MaxLines > 0) lines = Math.Min(lines, MaxLines);
        return lines * LineHeight * FontSize;
    }

    public void Dispose()
    {
        foreach (var run in _runs)
            run.Blob.Dispose();

        _runs.Clear();
    }

    /// <summary>How far into a text of one line the character at an index stands.</summary>
    internal float OffsetOf(int index)
    {
        Shape();
        return _block.OffsetOf(index) * FontSize;
    }

    internal override int? Prepare(ref Stroke stroke, RasterCache rasters)
    {
        if (Text.Length == 0 || stroke.Color.Alpha == 0) return null;

        Shape();
        var box = Box.LaidOutRect.Size;
        BuildFor(new Fitting(box, FontSize, MinFontSize, LineHeight, Wrap, Ellipsis, Align));

        _corner = (box - _builtSize) * Align.Shares() * stroke.Scale;
        var end = _corner + _builtSize * stroke.Scale;
        var rim = (FontSize * Rim + (Outline.A > 0 ? OutlineWidth : 0)) * stroke.Scale;
        stroke.Ink = new SKRect(_corner.X - rim.X, _corner.Y - rim.Y, end.X + rim.X, end.Y + rim.Y);
        return HashCode.Combine(_builds, Outline, OutlineWidth);
    }

    internal override void Paint(Brush brush, in Stroke stroke)
    {
        var canvas = brush.Canvas;
        canvas.SetMatrix(Brush.Convert(Matrix3x2.CreateScale(stroke.Scale) with { Translation = _corner } * stroke.Matrix));
        var opacity = stroke.Color.Alpha / (float)byte.MaxValue;
        if (Outline.A > 0)
        {
            // Half of the line lies below the letters.
            var line = brush.Line(Brush.Convert(Outline, opacity), 2 * OutlineWidth);
            foreach (var run in _runs)
                canvas.DrawText(run.Blob, 0, 0, line);
        }

        foreach (var (blob, argb) in _runs)
        {
            var own = new SKColor(argb);
            var color = argb == TextBlock.OwnColor ? stroke.Color : own.WithAlpha((byte)(own.Alpha * opacity));
            canvas.DrawText(blob, 0, 0, brush.Fill(color));
        }
    }

    private void Shape()
    {
        var wanted = new Script(Text, Font ?? Font.Default, Bold, ReadsMarkup);
        if (wanted == _shaped) return;

        _block.SetText(wanted.Text, wanted.Font, wanted.Bold, wanted.Markup);
        _block.Break(float.PositiveInfinity);
        _shaped = wanted;
        _unwrapped = (_block.Width, _block.LineCount);
        _wrapped = null;
        _built = null;
    }

    private void BuildFor(in Fitting fitting)
    {
        if (fitting == _built) return;

        var size = FitInto(fitting.Box);
        Dispose();
        _block.Build(_runs, size, LineHeight, Align.Shares().X);
        _built = fitting;
        _builtSize = new Vector2(_block.Width, _block.LineCount * LineHeight) * size;
        _builds++;
    }

    /// <summary>The text at its full font size in so much room; the width is a multiple of that size.</summary>
    private (float Width, int Lines) Measure(float room)
    {
        Shape();
        room /= FontSize;
        if (!Wrap || room >= _unwrapped.Width) return _unwrapped;

        // Any room between the one asked for last time and the width that came of it gives the same lines.
        if (_wrapped is not { } known || room > known.Room || room < Math.Min(known.Room, known.Width - WidthNoise))
        {
            _block.Break(room);
            known = (room, _block.Width, _block.LineCount);
            _wrapped = known;
        }

        return (known.Width, known.Lines);
    }

    /// <summary>Breaks and cuts the block for a box, and gives the font size at which it shows.</summary>
    private float FitInto(Vector2 box)
    {
        Shape();
        for (var size = FontSize; ; size--)
        {
            var width = box.X / size;
            var lines = Math.Max(1, (int)(box.Y / (size * LineHeight) + Leeway));
            _block.Break(Wrap ? width : float.PositiveInfinity);
            var fits = _block.Width <= width + FittingNoise && _block.LineCount <= lines;
            if (fits) return size;

            var mayShrink = MinFontSize > 0 && size - 1 >= MinFontSize;
            if (mayShrink) continue;

            if (Ellipsis) _block.Cut(lines, width);
            return size;
        }
    }
}
