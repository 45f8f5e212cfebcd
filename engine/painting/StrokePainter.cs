using System.Runtime.InteropServices;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>Paints strokes with what every kind of graphic shares: masks, sheets, partial fills and shine.</summary>
internal sealed class StrokePainter : IDisposable
{
    private readonly Brush _brush = new();
    private readonly SKRoundRect _roundClip = new();
    private readonly SKPaint _sheet = new();

    // A band of light from x = -1 to 1, which the canvas's matrix puts in its place.
    private readonly SKPaint _shine = new()
    {
        BlendMode = SKBlendMode.SrcATop,
        Shader = SKShader.CreateLinearGradient(new SKPoint(-1, 0), new SKPoint(1, 0),
            [SKColors.White.WithAlpha(0), SKColors.White, SKColors.White.WithAlpha(0)], SKShaderTileMode.Clamp),
    };

    private SKCanvas Canvas => _brush.Canvas;

    public void Paint(SKCanvas canvas, StrokeList list, int first, SKRectI area)
    {
        _brush.Canvas = canvas;
        ReadOnlySpan<Stroke> rest = CollectionsMarshal.AsSpan(list.Strokes)[first..];
        while (!rest.IsEmpty)
        {
            var together = FirstSheet(rest);
            if (together[0].Sheet.Group is null) PaintStrokes(together, list, area);
            else PaintSheet(together, list, area);

            rest = rest[together.Length..];
        }
    }

    public void Dispose()
    {
        _brush.Dispose();
        _roundClip.Dispose();
        _sheet.Dispose();
        _shine.Dispose();
    }

    /// <summary>The strokes at the start that fade as one, or those that do so with nobody.</summary>
    private static ReadOnlySpan<Stroke> FirstSheet(ReadOnlySpan<Stroke> strokes)
    {
        var count = 1;
        while (count < strokes.Length && strokes[count].Sheet.Group == strokes[0].Sheet.Group)
            count++;

        return strokes[..count];
    }

    private void PaintSheet(ReadOnlySpan<Stroke> strokes, StrokeList list, SKRectI area)
    {
        var bounds = strokes[0].Bounds;
        foreach (ref readonly var stroke in strokes)
            bounds = SKRectI.Union(bounds, stroke.Bounds);

        if (!bounds.IntersectsWith(area)) return;

        _sheet.Color = Brush.Convert(Color.White, strokes[0].Sheet.Opacity);
        Canvas.SaveLayer(bounds, _sheet);
        PaintStrokes(strokes, list, area);
        Canvas.Restore();
    }

    private void PaintStrokes(ReadOnlySpan<Stroke> strokes, StrokeList list, SKRectI area)
    {
        var unclipped = Canvas.Save();
        var clip = -1;
        foreach (ref readonly var stroke in strokes)
        {
            if (!stroke.Bounds.IntersectsWith(area)) continue;

            if (stroke.Clip != clip)
            {
                clip = stroke.Clip;
                Canvas.RestoreToCount(unclipped);
                Canvas.Save();
                for (var i = clip; i >= 0; i = list.Clips[i].Parent)
                    ApplyClip(list.Clips[i]);
            }

            _brush.Additive = stroke.Graphic.Additive;
            if (stroke.Graphic.Shine is { IsVisible: true } shine) PaintShining(stroke, shine);
            else PaintFilled(stroke);
        }

        Canvas.RestoreToCount(unclipped);
    }

    private void ApplyClip(in Clip clip)
    {
        var matrix = Brush.Convert(clip.Matrix);
        var box = SKRect.Create(clip.Size.X, clip.Size.Y);
        var radius = clip.Radius;

        // Left to the canvas, scaling makes the radii uneven by rounding, and all that is cut needs a second shader.
        if (matrix is { SkewX: 0, SkewY: 0 })
        {
            box = matrix.MapRect(box);
            radius *= Math.Min(Math.Abs(matrix.ScaleX), Math.Abs(matrix.ScaleY));
            matrix = SKMatrix.Identity;
        }

        Canvas.SetMatrix(matrix);
        _roundClip.SetRect(box, radius, radius);
        Canvas.ClipRoundRect(_roundClip, antialias: true);
    }

    private void PaintShining(in Stroke stroke, Shine shine)
    {
        Canvas.ResetMatrix();
        Canvas.SaveLayer(stroke.Bounds, null);
        PaintFilled(stroke);

        MoveToShine(stroke, shine);
        _shine.Color = Brush.Convert(shine.Color);
        _shine.ColorFilter = _brush.FilterFor(_shine.Color.WithAlpha(byte.MaxValue));
        Canvas.DrawPaint(_shine);
        Canvas.Restore();
    }

    /// <summary>Lays the canvas so that x runs from -1 to 1 across the band of light.</summary>
    private void MoveToShine(in Stroke stroke, Shine shine)
    {
        // The way from the graphic's one end to the other, in the direction in which the band travels.
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(shine.Angle));
        var way = Math.Abs(cos) * stroke.Size.X + Math.Abs(sin) * stroke.Size.Y;
        var width = way * shine.Width;

        Canvas.SetMatrix(Brush.Convert(stroke.Matrix));
        Canvas.Translate(stroke.Size.X / 2, stroke.Size.Y / 2);
        Canvas.RotateDegrees(-shine.Angle);
        Canvas.Translate((shine.Position - 0.5f) * (way + width), 0);
        Canvas.Scale(width / 2, 1);
    }

    private void PaintFilled(in Stroke stroke)
    {
        var graphic = stroke.Graphic;
        Canvas.SetMatrix(Brush.Convert(stroke.Matrix));
        if (graphic.FillAmount >= 1)
        {
            graphic.Paint(_brush, stroke);
            return;
        }

        if (graphic.FillDirection is FillDirection.Clockwise or FillDirection.Anticlockwise)
        {
            var degrees = graphic.FillAmount * 360;
            PaintHalfTurn(stroke, start: 0, Math.Min(degrees, 180));
            if (degrees > 180) PaintHalfTurn(stroke, start: 180, degrees - 180);
            return;
        }

        Canvas.Save();
        Canvas.ClipRect(FilledPart(graphic, stroke.Size), antialias: true);
        graphic.Paint(_brush, stroke);
        Canvas.Restore();
    }

    private static SKRect FilledPart(Graphic graphic, Vector2 size)
    {
        var filled = size * graphic.FillAmount;
        return graphic.FillDirection switch
        {
            FillDirection.Right => new SKRect(0, 0, filled.X, size.Y),
            FillDirection.Left => new SKRect(size.X - filled.X, 0, size.X, size.Y),
            FillDirection.Down => new SKRect(0, 0, size.X, filled.Y),
            _ => new SKRect(0, size.Y - filled.Y, size.X, size.Y),
        };
    }

    /// <summary>
    /// Paints a sector of at most half a turn. It is where two half planes meet, which needs no path to be built in
    /// every frame.
    /// </summary>
    /// <param name="start">In degrees from the top.</param>
    private void PaintHalfTurn(in Stroke stroke, float start, float degrees)
    {
        var reach = stroke.Size.Length();
        Canvas.Save();
        Canvas.Translate(stroke.Size.X / 2, stroke.Size.Y / 2);
        if (stroke.Graphic.FillDirection == FillDirection.Anticlockwise) Canvas.Scale(-1, 1);
        Canvas.RotateDegrees(start);

        // The edge that the two halves share stays hard: two soft edges would leave a seam.
        Canvas.ClipRect(new SKRect(0, -reach, reach, reach), antialias: stroke.Graphic.FillAmount <= 0.5f);
        if (degrees < 180)
        {
            Canvas.RotateDegrees(degrees);
            Canvas.ClipRect(new SKRect(-reach, -reach, 0, reach), antialias: true);
        }

        Canvas.SetMatrix(Brush.Convert(stroke.Matrix));
        stroke.Graphic.Paint(_brush, stroke);
        Canvas.Restore();
    }
}
