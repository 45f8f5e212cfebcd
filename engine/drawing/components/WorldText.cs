namespace LanternDrift.Engine.Drawing;

/// <summary>A text as one picture shows it: where, from 0 to 1 across the picture, and how.</summary>
internal readonly record struct FloatingText(Vector2 At, string Text, float Size, Color Color, Color Outline);
