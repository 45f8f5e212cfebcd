namespace LanternDrift.Client;

/// <summary>A straight piece of a <see cref="UISectionForkLine"/>, dark or glowing. It turns about its left end.</summary>
public sealed class UISectionSegment : Widget
{
    [Bound] private Image _baseSegment = null!;
    [Bound] private Image _gloSegment = null!;

    /// <summary>The rotation that lays the x axis along a way.</summary>
    public static Quaternion TurnOnto(Vector2 way) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X));

    public void SetGlow(bool glow)
    {
        _gloSegment.SetActive(glow);
        _baseSegment.SetActive(!glow);
    }

    public void SetSegment(Vector3 p1, Vector3 p2)
    {
        Box.Width = Vector3.Distance(p1, p2);
        SceneObject.LocalPosition = p1;
        SceneObject.LocalRotation = TurnOnto(new Vector2(p2.X - p1.X, p2.Y - p1.Y));
    }
}
