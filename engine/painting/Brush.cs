using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>What a graphic paints with. One paint object serves all, so that a frame allocates nothing.</summary>
internal sealed class Brush : IDisposable
{
    private const int MostTints = 256;
    private static readonly SKSamplingOptions _smooth = new(SKFilterMode.Linear);

    private readonly SKPaint _fill = new() { IsAntialias = true };
    private readonly SKPaint _line = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeJoin = SKStrokeJoin.Round };
    private readonly SKPaint _picture = new();
    private readonly Dictionary<SKColor, SKColorFilter> _tints = [];
    private SKColor _tint = SKColors.White;
    private bool _additive;

    public SKCanvas Canvas { get; set; } = null!;

    public bool Additive
    {
        set
        {
            if (value == _additive) return;

            _additive = value;
            var mode = value ? SKBlendMode.Plus : SKBlendMode.SrcOver;
            _fill.BlendMode = mode;
            _line.BlendMode = mode;
            _picture.BlendMode = mode;
        }
    }

    public static SKColor Convert(Color color, float opacity = 1) =>
        new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A * opacity));

    public static SKMatrix Convert(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);

    public SKPaint Fill(SKColor color)
    {
        _fill.Color = color;
        return _fill;
    }

    public SKPaint Line(SKColor color, float width)
    {
        _line.Color = color;
        _line.StrokeWidth = width;
        return _line;
    }

    /// <summary>Sets the colour by which the following images are multiplied.</summary>
    public void Tint(SKColor color)
    {
        if (color == _tint) return;

        // A picture that only fades needs no other filter.
        var solid = color.WithAlpha(byte.MaxValue);
        if (solid != _tint.WithAlpha(byte.MaxValue)) _picture.ColorFilter = solid == SKColors.White ? null : FilterFor(solid);
        _picture.Color = SKColors.White.WithAlpha(color.Alpha);
        _tint = color;
    }

    /// <param name="exact">The pixels fall one to one on those of the window, so nothing needs smoothing.</param>
    public void DrawImage(SKImage image, SKRect source, SKRect target, bool exact) =>
        Canvas.DrawImage(image, source, target, exact ? SKSamplingOptions.Default : _smooth, _picture);

    public void Dispose()
    {
        _fill.Dispose();
        _line.Dispose();
        _picture.Dispose();
        DropTints();
    }

    /// <summary>A filter that multiplies by the colour. It lasts until the next one is asked for.</summary>
    public SKColorFilter FilterFor(SKColor color)
    {
        if (_tints.TryGetValue(color, out var filter)) return filter;
        if (_tints.Count == MostTints) DropTints();

        filter = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
        _tints[color] = filter;
        return filter;
    }

    private void DropTints()
    {
        foreach (var filter in _tints.Values)
            filter.Dispose();

        _tints.Clear();
    }

    private static byte ToByte(float value) => (byte)(Math.Clamp(value, 0, 1) * byte.MaxValue + 0.5f);
}
