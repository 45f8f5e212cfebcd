using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>A rounded rectangle with an edge and a lip: panels, plates, and the faces of controls.</summary>
[Tag("shape"), Implied]
public sealed class Shape : Graphic
{
    /// <summary>What is left of the lip under a face that is pressed down.</summary>
    private const float PressedLip = 1 / 3f;

    // How it looks in the control's present state.
    private SKColor _edge;
    private SKColor _lip;
    private float _edgeWidth;

    // From 0 to 1: how far the face has sunk into the lip, and how much of the lip has gone.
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
        var edge = state.Blend(Edge, HoverEdge, pressed: null, ChosenEdge, DisabledEdge);
        var lip = state.Blend(Lip, hover: null, pressed: null, ChosenLip, disabled: null);
        _edge = Brush.Convert(edge, stroke.Opacity);
        _edgeWidth = state.On > 0.5f ? ChosenEdgeWidth ?? EdgeWidth : EdgeWidth;
        _lip = Brush.Convert(lip, stroke.Opacity);

        // A plate that only stands on a control keeps its own lip.
        var isFaceOfControl = stroke.Control?.SceneObject == SceneObject;
        _sunk = isFaceOfControl ? state.Pressed : 0;
        _flatness = isFaceOfControl ? state.Disabled : 0;
        if (stroke.Color.Alpha == 0 && _edge.Alpha == 0) return null;

        stroke.IsOpaque = Radius == 0 && _lip.Alpha == 0;
        return HashCode.Combine(Radius, _edge, _edgeWidth, _lip, LipHeight, _sunk, _flatness);
    }

    internal override void Paint(Brush brush, in Stroke stroke)
    {
        var roomForLip = _lip.Alpha > 0 ? MathF.Round(LipHeight * stroke.Scale.Y) : 0;
        var lip = roomForLip * (1 - _flatness);

        // A face that has lost its lip stands in the middle of the room for both.
        var face = stroke.Ink;
        face.Inflate(0, (lip - roomForLip) / 2);
        var radius = Math.Min(Radius * stroke.Scale.X, Math.Min(face.Width, face.Height - lip) / 2);
        if (lip > 0)
        {
            face.Top += lip * (1 - PressedLip) * _sunk;
            PaintLip(brush, face, lip, radius);
            face.Bottom = face.Top + stroke.Ink.Height - roomForLip;
        }

        if (stroke.Color.Alpha > 0) brush.Canvas.DrawRoundRect(face, radius, radius, brush.Fill(stroke.Color));
        if (_edge.Alpha > 0) PaintEdge(brush, face, radius, stroke.Scale.X);
    }

    private void PaintLip(Brush brush, SKRect faceAndLip, float height, float radius)
    {
        // It begins below the face's top, or its colour would bleed around the face's upper corners.
        var top = Math.Max(faceAndLip.Top + height, faceAndLip.Bottom - 2 * radius - height);
        brush.Canvas.DrawRoundRect(faceAndLip with { Top = top }, radius, radius, brush.Fill(_lip));
    }

    /// <summary>The line lies inside the outline.</summary>
    private void PaintEdge(Brush brush, SKRect face, float radius, float scale)
    {
        var width = Math.Max(1, MathF.Round(_edgeWidth * scale));
        face.Inflate(-width / 2, -width / 2);
        radius = Math.Max(0, radius - width / 2);
        brush.Canvas.DrawRoundRect(face, radius, radius, brush.Line(_edge, width));
    }
}
