using SkiaSharp;

namespace LanternDrift.Engine.Drawing;

/// <summary>A text in one picture. Its place runs from 0 to 1 across the picture; its size is a share of the height.</summary>
internal readonly record struct FloatingText(Vector2 At, string Text, Font Font, float Size, Color Color, Color Outline);

/// <summary>Paints a picture's texts over it, at the window's own sharpness.</summary>
internal sealed class FloatingTexts
{
    private const int MostKept = 1024;
    private const float OutlineShare = 0.2f;

    // The same few numbers come up again and again.
    private static readonly Dictionary<(string Text, Font Font, int Pixels), (TextBlock.Run[] Runs, float Width)> _shaped = [];
    private static readonly TextBlock _block = new();

    private readonly List<FloatingText> _texts = [];

    public void Replace(List<FloatingText> texts)
    {
        _texts.Clear();
        _texts.AddRange(texts);
    }

    public void Paint(Brush brush, SKRect place)
    {
        if (_texts.Count == 0) return;

        var saved = brush.Canvas.Save();
        brush.Canvas.ClipRect(place);
        foreach (var text in _texts)
            Paint(brush, place, text);

        brush.Canvas.RestoreToCount(saved);
    }

    private static void Paint(Brush brush, SKRect place, in FloatingText text)
    {
        var pixels = Math.Max(1, (int)MathF.Round(text.Size * place.Height));
        var (runs, width) = Shape(text.Text, text.Font, pixels);
        var x = MathF.Round(place.Left + text.At.X * place.Width - width / 2);
        var y = MathF.Round(place.Bottom - text.At.Y * place.Height - pixels / 2f);

        // The outline fades first, or it would show through the fading letters and turn them grey.
        var alpha = text.Color.A;
        var line = brush.Line(Brush.Convert(text.Outline, alpha * alpha * alpha), pixels * OutlineShare);
        foreach (var run in runs)
            brush.Canvas.DrawText(run.Blob, x, y, line);

        var fill = brush.Fill(Brush.Convert(text.Color));
        foreach (var run in runs)
            brush.Canvas.DrawText(run.Blob, x, y, fill);
    }

    private static (TextBlock.Run[] Runs, float Width) Shape(string text, Font font, int pixels)
    {
        if (_shaped.TryGetValue((text, font, pixels), out var shaped)) return shaped;
        if (_shaped.Count == MostKept) Forget();
        List<TextBlock.Run> runs = [];
        _block.SetText(text, font, bold: true, markup: false);
        _block.Break(float.PositiveInfinity);
        _block.Build(runs, pixels, lineHeight: 1, alignment: 0.5f);

        shaped = ([.. runs], _block.Width * pixels);
        _shaped[(text, font, pixels)] = shaped;
        return shaped;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        foreach (var run in _shaped.Values.SelectMany(shaped => shaped.Runs))
            run.Blob.Dispose();

        _shaped.Clear();
    }
}
