namespace LanternDrift.Engine.Drawing;

/// <summary>One line of motions.txt: moves one channel of one joint by a sum of waves and keys.</summary>
internal sealed class Track
{
    private readonly float _rest;
    private readonly float _walk;
    private readonly float _roll;
    private readonly Wave _time;
    private readonly Wave _step;
    private readonly Wave _lift;
    private readonly Wave _beat;

    // Keys: a progress in x, and its value in y.
    private readonly Vector2[] _act;
    private readonly Vector2[] _hit;
    private readonly Vector2[] _gone;

    public Track(DataRow row)
    {
        Joint = row.Kind;
        Channel = row.Choice<Channels>(row.Word());
        IsFoot = Joint.StartsWith("foot", StringComparison.Ordinal);
        _rest = row.Number("rest", 0);
        _walk = row.Number("walk", 0);
        _roll = row.Number("roll", 0);
        _time = ReadWave(row, "time");
        _step = ReadWave(row, "step");
        _lift = ReadWave(row, "lift");
        _beat = ReadWave(row, "beat");
        _act = ReadKeys(row, "act");
        _hit = ReadKeys(row, "hit");
        _gone = ReadKeys(row, "gone");
    }

    /// <summary>Three shifts, three turns and three sizes, each in the order x, y, z.</summary>
    public enum Channels { Ahead, Up, Side, Lean, Yaw, Tip, Long, Tall, Wide }

    public string Joint { get; }

    public Channels Channel { get; }

    public bool IsFoot { get; }

    public float Value(in Pose pose)
    {
        var alive = (1 - pose.Gone) * (1 - pose.Gone);
        var value = _rest + alive * _time.At(pose.Time);
        if (pose.Walk > 0) value += alive * pose.Walk * OfWalking(pose);

        return value + Between(_act, pose.Act) + Between(_hit, pose.Hit) + Between(_gone, pose.Gone);
    }

    private static Wave ReadWave(DataRow row, string key) => row.Numbers(key) switch
    {
        null => default,
        [var speed, var height] => new(speed, height, Phase: 0),
        [var speed, var height, var phase] => new(speed, height, phase),
        var numbers => throw row.Error($"'{key}' has {numbers.Length} values"),
    };

    private static Vector2[] ReadKeys(DataRow row, string key)
    {
        var numbers = row.Numbers(key) ?? [];
        if (numbers.Length % 2 != 0) throw row.Error($"'{key}' has {numbers.Length} values");

        return [.. numbers.Chunk(2).Select(pair => new Vector2(pair))];
    }

    /// <summary>Eases from key to key. At 0 nothing happens yet, behind the last key its value stays.</summary>
    private static float Between(Vector2[] keys, float progress)
    {
        if (keys.Length == 0 || progress <= 0) return 0;

        var next = 1;
        while (next < keys.Length && keys[next].X < progress)
            next++;

        var from = keys[next - 1];
        if (next == keys.Length) return from.Y;

        var to = keys[next];
        var share = Math.Clamp((progress - from.X) / (to.X - from.X), 0, 1);
        return float.Lerp(from.Y, to.Y, Noise.Eased(share));
    }

    private float OfWalking(in Pose pose)
    {
        var lift = MathF.Max(0, _lift.At(pose.Step));
        var beat = MathF.Abs(_beat.At(pose.Step));
        return IntoWay(pose.Way) + _roll * pose.Step + _step.At(pose.Step) + lift + beat;
    }

    /// <summary>A lean follows the part of the walk that goes aside, all else the part that goes ahead.</summary>
    private float IntoWay(float degrees)
    {
        if (_walk == 0) return 0;

        var (aside, ahead) = MathF.SinCos(float.DegreesToRadians(degrees));
        return _walk * (Channel == Channels.Lean ? aside : ahead);
    }

    private readonly record struct Wave(float Speed, float Height, float Phase)
    {
        public float At(float x) => Height == 0 ? 0 : Height * MathF.Sin(Speed * x + Phase);
    }
}
