namespace LanternDrift.Engine.Drawing;

/// <summary>Values spread evenly from 0 to 1, with straight ways between them. Written as <c>0:1:.5</c>.</summary>
public sealed class Curve
{
    private readonly float[] _values;

    public Curve(params float[] values)
    {
        ArgumentOutOfRangeException.ThrowIfZero(values.Length);
        _values = values;
    }

    public static Curve Parse(string text) => new([.. text.Split(':').Select(float.Parse)]);

    /// <summary>Before 0 and beyond 1 the ends hold.</summary>
    public float At(float share)
    {
        if (_values.Length == 1) return _values[0];
        var at = Math.Clamp(share, 0, 1) * (_values.Length - 1);
        var index = Math.Min((int)at, _values.Length - 2);
        return float.Lerp(_values[index], _values[index + 1], at - index);
    }
}
