using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>A group whose strokes are painted together and then faded. Without a group there is no sheet.</summary>
internal readonly record struct Sheet(WidgetGroup? Group, float Opacity);

/// <summary>
/// One graphic as this frame draws it. A graphic paints in pixels, from its upper left corner with y growing
/// downwards; the matrix only moves and turns.
/// </summary>
internal struct Stroke
{
    public Graphic Graphic;
    public Matrix3x2 Matrix;
    public Vector2 Size;

    /// <summary>Pixels to a unit of the graphic's box.</summary>
    public Vector2 Scale;

    /// <summary>The colour for the control's state, with the opacity of the groups above, up to its sheet.</summary>
    public SKColor Color;

    public float Opacity;

    /// <summary>The nearest control at or above the graphic.</summary>
    public Control? Control;

    /// <summary>Whether the graphic stands upright on whole pixels.</summary>
    public bool IsAligned;

    /// <summary>The number of the innermost <see cref="Clip"/> that cuts it, or -1.</summary>
    public int Clip;

    public Sheet Sheet;

    /// <summary>What the graphic touches, in its own pixels. It starts as the whole box; the graphic may change it.</summary>
    public SKRect Ink;

    /// <summary>Set by a graphic that hides everything behind its ink.</summary>
    public bool IsOpaque;

    /// <summary>The pixels of the window that the stroke may change.</summary>
    public SKRectI Bounds;

    /// <summary>Equal in two frames only if the stroke looks the same in both.</summary>
    public int Fingerprint;

    /// <summary>The place and size of a box in the window. All else is still to be filled in.</summary>
    /// <param name="offset">In pixels, with y growing upwards.</param>
    /// <param name="keepsSize">
    /// A picture must not change its size by a pixel as it scrolls. A shape has to, or it wouldn't meet its neighbours.
    /// </param>
    public static Stroke Of(Box box, Vector2 offset, int screenHeight, bool keepsSize)
    {
        var rect = box.LaidOutRect;
        var toScreen = box.ToScreen;
        var corner = Vector2.Transform(new Vector2(rect.X, rect.Top), toScreen) + offset;
        corner.Y = screenHeight - corner.Y;

        // One unit of the box to the right and one downwards, as they show in the window.
        var right = new Vector2(toScreen.M11, -toScreen.M12);
        var down = new Vector2(-toScreen.M21, toScreen.M22);
        var unit = Canvas.WindowScale;

        var stroke = new Stroke { Scale = new Vector2(right.Length(), down.Length()) };
        stroke.Size = Vector2.Max(rect.Size, Vector2.Zero) * stroke.Scale;

        // Whole pixels make sharp edges, but would make a thing jitter that is being turned or scaled.
        stroke.IsAligned = right == new Vector2(unit, 0) && down == new Vector2(0, unit);
        if (stroke.IsAligned)
        {
            stroke.Size = keepsSize ? Round(stroke.Size) : Round(corner + stroke.Size) - Round(corner);
            stroke.Matrix = Matrix3x2.CreateTranslation(Round(corner));
        }
        else if (stroke.Scale is { X: > 0, Y: > 0 })
        {
            right /= stroke.Scale.X;
            down /= stroke.Scale.Y;
            stroke.Matrix = new Matrix3x2(right.X, right.Y, down.X, down.Y, corner.X, corner.Y);
        }

        stroke.Ink = SKRect.Create(stroke.Size.X, stroke.Size.Y);
        return stroke;
    }

    /// <summary>The pixels of the window that the ink touches.</summary>
    public readonly SKRectI InkInWindow()
    {
        var middle = Vector2.Transform(new Vector2(Ink.MidX, Ink.MidY), Matrix);
        var across = Vector2.Abs(new Vector2(Matrix.M11, Matrix.M12)) * Ink.Width;
        var upwards = Vector2.Abs(new Vector2(Matrix.M21, Matrix.M22)) * Ink.Height;
        var reach = (across + upwards) / 2;

        // Off the whole pixels, edges are soft.
        if (!IsAligned) reach += Vector2.One;

        var min = middle - reach;
        var max = middle + reach;
        return new SKRectI(
            (int)MathF.Floor(min.X), (int)MathF.Floor(min.Y), (int)MathF.Ceiling(max.X), (int)MathF.Ceiling(max.Y));
    }

    private static Vector2 Round(Vector2 value)
    {
        // Slightly off the half, where rounding noise would part two boxes that share an edge.
        const float half = 0.51f;
        return new Vector2(MathF.Floor(value.X + half), MathF.Floor(value.Y + half));
    }
}

/// <summary>A mask in pixels, in the same terms as a <see cref="Stroke"/>. Bounds and look take in its parents.</summary>
/// <param name="Parent">The number of the next mask outwards, or -1.</param>
internal readonly record struct Clip(Matrix3x2 Matrix, Vector2 Size, float Radius, int Parent, SKRectI Bounds, int Fingerprint);
