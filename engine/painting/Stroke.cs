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

    public int Clip;

    public Sheet Sheet;

    /// <summary>What the graphic touches, in its own pixels. It starts as the whole box; the graphic may change it.</summary>
    public SKRect Ink;

    /// <summary>Set by a graphic that hides everything behind its ink.</summary>
    public bool IsOpaque;

    /// <summary>The pixels of the window that the stroke may change.</summary>
    public SKRectI Bounds;

    /// <summary>Equal in two frames only if the stroke looks the same in both.</summary>
    public int Look;
}
