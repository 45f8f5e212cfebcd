namespace LanternDrift.Engine.Drawing;

/// <summary>
/// Keeps a picture's numbers out of the way. Being painted last, they would hide each other and all that the player must dodge.
/// They fade by degrees as they come near, so nothing flickers. Lengths here are shares of the picture's height.
/// </summary>
internal sealed class TextRoom
{
    /// <summary>The width of a digit, as a share of its font's size.</summary>
    private const float DigitWidth = 0.6f;

    /// <summary>A number has gone when a newer one covers this share of it.</summary>
    private const float GoneWhenCovered = 0.3f;

    /// <summary>A newer number keeps older ones off so many times its own size, or a crowd would be a wall of digits.</summary>
    private const float Elbow = 1.6f;

    /// <summary>What is left of a number that stands on a danger.</summary>
    private const float AlphaOnDanger = 0.25f;

    /// <summary>How far beyond a danger's rim the middle of a number must be, to show in full.</summary>
    private const float DangerMargin = 0.03f;

    private readonly List<Oval> _dangers = [];

    public void Clear() => _dangers.Clear();

    /// <summary>Numbers will fade over the oval that fills this quad.</summary>
    public void AddDanger(in View view, in Matrix4x4 quad)
    {
        var middle = InPicture(view, quad.Translation);
        var along = InPicture(view, quad.Translation + quad.X.AsVector3()) - middle;
        var across = InPicture(view, quad.Translation + quad.Y.AsVector3()) - middle;

        Matrix3x2 fromCircle = new(along.X, along.Y, across.X, across.Y, middle.X, middle.Y);
        if (Matrix3x2.Invert(fromCircle, out var toCircle)) _dangers.Add(new Oval(middle, toCircle));
    }

    /// <param name="texts">The oldest first.</param>
    public void Arrange(Span<FloatingText> texts, float aspect)
    {
        // From the newest back: one that has given way itself takes nobody's room.
        for (var i = texts.Length - 1; i >= 0; i--)
        {
            ref var text = ref texts[i];
            var alpha = text.Color.A * AlphaAmongDangers(Stretched(text.At, aspect));
            foreach (ref var newer in texts[(i + 1)..])
                alpha *= 1 - newer.Color.A * Math.Min(1, ShareCovered(text, newer, aspect) / GoneWhenCovered);

            text = text with { Color = text.Color with { A = alpha } };
        }
    }

    private static Vector2 InPicture(in View view, Vector3 point) => Stretched(view.ToViewport(point).AsVector2(), view.Aspect);

    private static Vector2 Stretched(Vector2 viewport, float aspect) => viewport with { X = viewport.X * aspect };

    private static Vector2 SizeOf(in FloatingText text) => new Vector2(text.Text.Length * DigitWidth, 1) * text.Size;

    private static float ShareCovered(in FloatingText text, in FloatingText by, float aspect)
    {
        var size = SizeOf(text);
        var apart = Vector2.Abs(Stretched(text.At - by.At, aspect));
        var shared = Vector2.Clamp((size + SizeOf(by) * Elbow) / 2 - apart, Vector2.Zero, size);
        return shared.X * shared.Y / (size.X * size.Y);
    }

    private float AlphaAmongDangers(Vector2 point)
    {
        var nearest = DangerMargin;
        foreach (var danger in _dangers)
            nearest = Math.Min(nearest, danger.DistanceTo(point));

        return float.Lerp(AlphaOnDanger, 1, nearest / DangerMargin);
    }

    /// <param name="ToCircle">Takes the oval to the circle of radius 1 around the origin.</param>
    private readonly record struct Oval(Vector2 Middle, Matrix3x2 ToCircle)
    {
        /// <summary>From its rim, on the line from its middle; 0 inside.</summary>
        public float DistanceTo(Vector2 point)
        {
            var radii = Vector2.Transform(point, ToCircle).Length();
            return radii <= 1 ? 0 : Vector2.Distance(point, Middle) * (1 - 1 / radii);
        }
    }
}
