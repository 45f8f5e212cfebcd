namespace LanternDrift.Records;

/// <summary>
/// Every command that a script can hold, with the names of its arguments. The battle carries out no other. An argument that is
/// called like a table names a row of it, so a command with a <c>bullet</c> fires that bullet.
/// </summary>
public static class ScriptVocabulary
{
    private const string FiredRow = "bullet";

    /// <summary>A bullet that doesn't fly by itself. If it is large, it is an area that hits whoever stands in it.</summary>
    private static readonly ScriptCommand[] _staying = Forms("Hold(life)", "Follow(life)");

    private static readonly ScriptCommand[] _moving =
        Forms("Line(speed, life)", "Home(speed, turn, life)", "Orbit(radius, turn, life)", "Sweep(turn, life)");

    /// <summary>Each column as "table: column column".</summary>
    public static readonly (string[] Columns, ScriptCommand[] Commands)[] All =
    [
        (["bullet: MovementScript"],
            [.. _moving, .. _staying, .. Forms("Spread(from, to)", "Cross(from, to)", "After(seconds)")]),
        (["bullet: BulletScript EndBulletScript", "behavior: BulletScript", "mob: EndBulletScript"], Forms(
            "Shot(bullet, count, spread, gap)", "Ring(bullet, count)", "At(bullet, count, scatter)", "Summon(mob, count)",
            "Wait(seconds)")),
        (["behavior: ActionScript FXScript"], Forms(
            "Act(n)", "FX(res_prefab)", "Shake(type)", "Camera(id, time, tilt, zoom)")),
        (["buff: BehaviorScript"], Forms("Add(key, value)", "Tick(bullet, interval)")),
        (["bullet: DropItemEvent"], Forms("Box(box)", "Support()", "Heal(percent)", "Energy(value)")),
        (["trigger: ConditionScript"], Forms(
            "Enter()", "Time(seconds)", "Kill(creature, count)", "Group(stage_wave_group)", "State(id, count)")),
        (["trigger: BehaviorScript"], Forms(
            "Start(stage_wave_group)", "State(id, add)", "Portal(res_prefab, point)", "Dialogue(conversation)",
            "Guide(tutorial)", "Tip(text)", "Drop(bullet)", "Win()", "Lose()")),
    ];

    private static readonly HashSet<string> _names = [.. All.SelectMany(column => column.Commands).Select(form => form.Name)];

    private static readonly Dictionary<string, int> _firedArguments = All.SelectMany(column => column.Commands)
        .Where(form => form.Arguments.Contains(FiredRow))
        .ToDictionary(form => form.Name, form => Array.IndexOf(form.Arguments, FiredRow));

    public static bool Knows(ScriptCommand command) => _names.Contains(command.Name);

    public static bool StaysInPlace(ScriptCommand movement) => Array.Exists(_staying, form => form.Name == movement.Name);

    /// <summary>The id of the bullet that the command fires, or null.</summary>
    public static int? FiredBullet(ScriptCommand command)
    {
        if (!_firedArguments.TryGetValue(command.Name, out var at)) return null;

        return int.TryParse(command.Arguments.ElementAtOrDefault(at), out var id) ? id : null;
    }

    private static ScriptCommand[] Forms(params string[] forms) => [.. forms.SelectMany(ScriptCommand.Parse)];
}
