namespace GameCenterPlugin;

internal enum GestureKind { Act, Effect, Shake, Camera }

/// <summary>A part of a behavior that is only there to be seen.</summary>
internal sealed record Gesture(GestureKind Kind, int Number = 0, CameraMove Camera = default);

/// <summary>A row of the behavior table: what a unit does when it attacks, casts or enters.</summary>
internal sealed class BehaviorRule
{
    public BehaviorRule(CDatasetBehaviorData row, ScriptValues values, Rulebook rules)
    {
        Range = row.Range;
        Firings = Firing.ReadAll(row.BulletScript, values, rules);
        Gestures = rules.Script($"{row.ActionScript};{row.FXScript}", values, ReadGesture);
        OnlyHeals = Firings.Length > 0 && Firings.All(firing => firing.Bullet is { Heals: true });
    }

    /// <summary>From the unit's centre to the edge of an enemy.</summary>
    public float Range { get; }

    public Firing[] Firings { get; }

    public Gesture[] Gestures { get; }

    public bool OnlyHeals { get; }

    private static Gesture? ReadGesture(Command command) => command switch
    {
        ("Act", [var action]) => new Gesture(GestureKind.Act, (int)action),
        ("FX", [var effect]) => new Gesture(GestureKind.Effect, (int)effect),
        ("Shake", [var type]) => new Gesture(GestureKind.Shake, (int)type),
        ("Camera", [var id, var seconds, var tilt, var zoom]) =>
            new Gesture(GestureKind.Camera, Camera: new CameraMove((int)id, seconds, tilt, zoom)),
        _ => null,
    };
}
