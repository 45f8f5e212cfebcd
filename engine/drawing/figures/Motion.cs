namespace LanternDrift.Engine.Drawing;

/// <summary>A way of moving: tracks for the joints of any figure that has joints of these names.</summary>
internal sealed class Motion
{
    // Feet turn towards the way; further round they walk backwards.
    private const float MostTurned = 100;

    private readonly List<Track> _tracks = [];

    public Motion(DataRow head, ModelLibrary library)
    {
        Stride = head.Number("stride", 1, least: 0.01f, most: 100);
        if (head.Text("like") is { } other) _tracks.AddRange(head.Find(library.Motions, "motion", other)._tracks);
    }

    /// <summary>The way covered by one round of steps.</summary>
    public float Stride { get; }

    public void Read(DataRow row) => _tracks.Add(new(row));

    public Track[] For(string joint) => [.. _tracks.Where(track => track.Joint == joint)];

    /// <summary>The movement of a joint around its place.</summary>
    public static Matrix4x4 Move(Track[] tracks, Vector3 place, in Pose pose)
    {
        if (tracks.Length == 0) return Matrix4x4.Identity;

        // One for each channel, at rest: no shift, no turn, the full size.
        Span<float> sums = [0, 0, 0, 0, 0, 0, 1, 1, 1];
        foreach (var track in tracks)
            sums[(int)track.Channel] += track.Value(pose);

        Vector3 shift = new(sums[(int)Track.Channels.Ahead..]);
        Vector3 turn = new(sums[(int)Track.Channels.Lean..]);
        Vector3 size = new(sums[(int)Track.Channels.Long..]);

        var way = tracks[0].IsFoot ? MathF.IEEERemainder(pose.Way, 360) : 0;
        if (MathF.Abs(way) > MostTurned)
        {
            way -= MathF.CopySign(180, way);
            shift.X = -shift.X;
        }

        // Whoever stands has no way, and the feet come back side by side.
        way *= Math.Clamp(pose.Walk, 0, 1);
        var moved = Matrix4x4.CreateTranslation(-place) * Axes.Matrix(place + shift, size, turn);
        return way == 0 ? moved : moved * Matrix4x4.CreateRotationY(float.DegreesToRadians(way));
    }
}
