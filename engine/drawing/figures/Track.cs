namespace LanternDrift.Engine.Drawing;

/// <summary>One line of motions.txt: moves one channel of one joint by a sum of waves and keys.</summary>
internal sealed class Track
{
    /// <summary>Three shifts, three turns and three sizes, each in the order x, y, z.</summary>
    public enum Channels { Ahead, Up, Side, Lean, Yaw, Tip, Long, Tall, Wide }

    private readonly float _rest, _walk, _roll;
    private readonly float[] _time, _step, _lift, _beat, _act, _hit, _gone;

    public string Joint { get; }
    public Channels Channel { get; }
    public bool IsFoot { get; }

    public Track(DataRow row)
    {
        (Joint, Channel) = (row.Kind, row.Choice<Channels>(row.Word()));
        IsFoot = Joint.StartsWith("foot", StringComparison.Ordinal);
        (_rest, _walk, _roll) = (row.Number("rest", 0), row.Number("walk", 0), row.Number("roll", 0));
        float[] Read(string key, Func<int, bool> fits)
        {
            float[] n = row.Numbers(key) ?? [];
            return n.Length == 0 || fits(n.Length) ? n : throw row.Error($"'{key}' has {n.Length} values");
        }
        float[] ReadWave(string key) => Read(key, n => n is 2 or 3);
        float[] ReadKeys(string key) => Read(key, n => n % 2 == 0);
        (_time, _step, _lift, _beat) = (ReadWave("time"), ReadWave("step"), ReadWave("lift"), ReadWave("beat"));
        (_act, _hit, _gone) = (ReadKeys("act"), ReadKeys("hit"), ReadKeys("gone"));
    }

    public float Value(in Pose p)
    {
        float alive = (1 - p.Gone) * (1 - p.Gone), v = _rest + alive * Wave(_time, p.Time);
        if (p.Walk > 0)
        {
            (float aside, float ahead) = _walk == 0 ? default : MathF.SinCos(float.DegreesToRadians(p.Way));
            v += alive * p.Walk * (_walk * (Channel == Channels.Lean ? aside : ahead) + _roll * p.Step
                + Wave(_step, p.Step) + MathF.Max(0, Wave(_lift, p.Step)) + MathF.Abs(Wave(_beat, p.Step)));
        }

        return v + Keys(_act, p.Act) + Keys(_hit, p.Hit) + Keys(_gone, p.Gone);
    }

    private static float Wave(float[] wave, float at) =>
        wave.Length == 0 ? 0 : wave[1] * MathF.Sin(wave[0] * at + (wave.Length > 2 ? wave[2] : 0));

    /// <summary>Eases from key to key. At 0 nothing happens yet, behind the last key its value stays.</summary>
    private static float Keys(float[] keys, float at)
    {
        if (keys.Length == 0 || at <= 0) return 0;
        int i = 0;
        while (i + 2 < keys.Length && keys[i + 2] < at) i += 2;
        if (i + 3 >= keys.Length) return keys[^1];
        float s = Math.Clamp((at - keys[i]) / (keys[i + 2] - keys[i]), 0, 1);
        return float.Lerp(keys[i + 1], keys[i + 3], s * s * (3 - 2 * s));
    }
}
