namespace LanternDrift.Workshop;

/// <summary>
/// The battle's scripts. A command that the battle doesn't know is skipped there, and a weapon would fire nothing.
/// </summary>
internal static class ScriptRules
{
    /// <summary>An argument that is called like a table names a row of it.</summary>
    private static readonly (string[] Columns, string[] Commands)[] _vocabulary =
    [
        (["bullet: MovementScript"],
        [
            "Line(speed, life)", "Home(speed, turn, life)", "Hold(life)",
            "Follow(life)", "Orbit(radius, turn, life)", "Sweep(turn, life)", "Spread(from, to)", "Cross(from, to)",
        ]),
        (["bullet: BulletScript EndBulletScript", "behavior: BulletScript", "mob: EndBulletScript"],
        [
            "Shot(bullet, count, spread, gap)", "Ring(bullet, count)", "At(bullet, count, scatter)", "Summon(mob, count)",
            "Wait(seconds)",
        ]),
        (["behavior: ActionScript FXScript"], ["Act(n)", "FX(res_prefab)", "Shake(type)", "Camera(id, time, tilt, zoom)"]),
        (["buff: BehaviorScript"], ["Add(key, value)", "Tick(bullet, interval)"]),
        (["bullet: DropItemEvent"], ["Box(box)", "Support()", "Heal(percent)", "Energy(value)"]),
        (["trigger: ConditionScript"],
            ["Enter()", "Time(seconds)", "Kill(creature, count)", "Group(stage_wave_group)", "State(id, count)"]),
        (["trigger: BehaviorScript"],
        [
            "Start(stage_wave_group)", "State(id, add)", "Portal(res_prefab, point)", "Dialogue(conversation)", "Guide(tutorial)",
            "Tip(text)", "Drop(bullet)", "Win()", "Lose()",
        ]),
    ];

    public static void ScriptsAreUnderstood(Review review)
    {
        foreach (var (columns, commands) in _vocabulary)
        {
            var known = commands.SelectMany(ScriptCommand.Parse).ToDictionary(form => form.Name);
            foreach (var cell in review.Cells(columns))
            {
                try
                {
                    foreach (var command in ScriptCommand.Parse(cell.Text))
                    {
                        var problem = known.TryGetValue(command.Name, out var form)
                            ? ProblemWith(review, cell, form, command)
                            : $"use one of {string.Join(", ", commands)}";
                        review.Require(problem is null, cell, $"\"{command}\": {problem}");
                    }
                }
                catch (FormatException unreadable)
                {
                    review.Require(false, cell, unreadable.Message);
                }
            }
        }
    }

    private static string? ProblemWith(Review review, Cell script, ScriptCommand form, ScriptCommand command)
    {
        if (command.Arguments.Length != form.Arguments.Length) return $"write {form}";

        foreach (var (meaning, argument) in form.Arguments.Zip(command.Arguments))
        {
            var problem = meaning switch
            {
                "text" => TextRules.English(review, argument) is null ? TextRules.Missing(argument) : null,
                "key" => Enum.TryParse<UnitAttribute>(argument, out var key) && BuffKeys.Contains(key)
                    ? null
                    : "give the number or name of a UnitAttribute that buffs can change",
                _ => ValuesOf(review, script, argument).Where(id => !Exists(review, meaning, id))
                    .Select(id => $"there is no {meaning} {id}").FirstOrDefault(),
            };
            if (problem is not null) return problem;
        }

        return null;
    }

    private static bool Exists(Review review, string meaning, int id) => meaning switch
    {
        "creature" => id == 0 || review.Has<CDatasetMobData>(id),
        "conversation" => DialogueRules.HasGroup(review, id),
        "tutorial" => review.All<CDatasetGuidanceData>().Any(step => step.Group == id),
        _ => RecordType.ByTableName(meaning) is null || review.Has(meaning, id),
    };

    /// <summary>What an argument comes to. Where it uses A, B or C, that is known for the skills of a behavior only.</summary>
    /// <exception cref="FormatException">It is no arithmetic.</exception>
    private static IEnumerable<int> ValuesOf(Review review, Cell script, string argument)
    {
        var value = Arithmetic.Evaluate(argument);
        if (!argument.ContainsAny('A', 'B', 'C')) return [(int)value];
        if (script.Table.Type != RecordType.Of<CDatasetBehaviorData>()) return [];
        var behavior = script["ID"].Number;
        return from skill in review.All<CDatasetSkillData>()
               where skill.Behavior == behavior
               select (int)Arithmetic.Evaluate(argument, skill.Value1, skill.Value2, skill.Value3);
    }
}
