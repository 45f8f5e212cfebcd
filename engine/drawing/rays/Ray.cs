namespace LanternDrift.Engine.Drawing;

/// <summary>A half line. Its direction has the length 1, so distances along it are lengths in the world.</summary>
public readonly struct Ray(Vector3 origin, Vector3 direction)
{
    public Vector3 Origin { get; } = origin;

    public Vector3 Direction { get; } = Vector3.Normalize(direction);

    public Vector3 At(float distance) => Origin + Direction * distance;

    /// <summary>Where it meets the level plane at a height; false if it runs alongside or away from it.</summary>
    public bool MeetsLevel(float height, out float distance)
    {
        distance = (height - Origin.Y) / Direction.Y;
        return float.IsFinite(distance) && distance >= 0;
    }
}
