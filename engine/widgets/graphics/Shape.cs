using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>A rounded rectangle with an edge and a lip: panels, plates, and the faces of controls.</summary>
[Tag("shape"), Implied]
public sealed class Shape : Graphic
{
    // What is left of the lip under a face that is pressed down.
    private const float PressedLip = 1 / 3f;

    private SKColor _edge;
    private SKColor _lip;
    private float _edgeWidth;
    private float _sunk;
    private float _flatness;

    public Shape() => Color = Color.Clear;

    /// <summary>At most half the shorter side counts, so a large number makes a pill or a disc.</summary>
    [Bound] public float Radius { get; set; }

    /// <summary>The colour of a line along the inside of the outline.</summary>
    [Bound] public Color Edge { get; set; }

    [Bound] public float EdgeWidth { get; set; } = 2;

    [Bound] public Color? HoverEdge { get; set; }

    [Bound] public Color? ChosenEdge { get; set; }

    [Bound] public float? ChosenEdgeWidth { get; set; }

    [Bound] public Color? DisabledEdge { get; set; }

    /// <summary>The colour of a strip below the face. On a control the face sinks into it; a disabled one has none.</summary>
    [Bound] public Color Lip { get; set; }

    [Bound] public float LipHeight { get; set; } = 6;

    [Bound] public Color? ChosenLip { get; set; }

    internal override int? Prepare(ref Stroke stroke, RasterCache rasters)
    {
        var state = stroke.Control?.State ?? default;
        _edge = Brush.Convert(state.Blend(Edge, HoverEdge, null, ChosenEdge, DisabledEdge), stroke.Opacity);
        _edgeWidth = state.On > 0.5f ? ChosenEdgeWidth ?? EdgeWidth : EdgeWidth;
        _lip = Brush.Convert(state.Blend(Lip, null, null, ChosenLip, null), stroke.Opacity);
        (_sunk, _flatness) = stroke.Control?.SceneObject == SceneObject ? (state.Pressed, state.Disabled) : (0, 0);
        if (stroke.Color.Alpha == 0 && _edge.Alpha == 0) return null;

        stroke.IsOpaque = Radius == 0 && _lip.Alpha == 0;
        return HashCode.Combine(Radius, _edge, _edgeWidth, _lip, LipHeight, _sunk, _flatness);
    }

    internal override void Paint(Brush brush, in Stroke stroke)
    {
        var canvas = brush.Canvas;
        var face = stroke.Ink;
        var fullLip = _lip.Alpha > 0 ? MathF.Round(LipHeight * stroke.Scale.Y) : 0;
        var lip = fullLip * (1 - _flatness);
        face.Inflate(0, (lip - fullLip) / 2);
        var radius = Math.Min(Radius * stroke.Scale.X, Math.Min(face.Width, face.Height - lip) / 2);
        if (lip > 0)
        {
            // The lip begins below the face's top, or its colour would bleed around the face's upper corners.
            face.Top += lip * (1 - PressedLip) * _sunk;
            var under = face with { Top = Math.Max(face.Top + lip, face.Bottom - 2 * radius - lip) };
            canvas.DrawRoundRect(under, radius, radius, brush.Fill(_lip));
            face.Bottom = face.Top + stroke.Ink.Height - fullLip;
        }

        var width = _edge.Alpha > 0 ? Math.Max(1, MathF.Round(_edgeWidth * stroke.Scale.X)) : 0;
        if (stroke.Color.Alpha > 0) canvas.DrawRoundRect(face, radius, radius, brush.Fill(stroke.Color));
        if (width == 0) return;

        face.Inflate(-width / 2, -width / 2);
        radius = Math.Max(0, radius - width / 2);
        canvas.DrawRoundRect(face, radius, radius, brush.Line(_edge, width));
    }
}
