using System.Text.RegularExpressions;

namespace LanternDrift.Workshop;

/// <summary>
/// The battle's scripts. A command that the battle doesn't know is skipped there, and a weapon would fire nothing.
/// </summary>
internal static partial class ScriptRules
{
    /// <summary>An argument that is called like a table names a row of it.</summary>
    private static readonly (string[] Columns, string[] Commands)[] _vocabulary =
    [
        (["bullet: MovementScript"],
            ["Line(speed, life)", "Home(speed, turn, life)", "Orbit(radius, turn, life)", "Hold(life)", "Follow(life)"]),
        (["bullet: BulletScript EndBulletScript", "behavior: BulletScript", "mob: EndBulletScript"],
            ["Shot(bullet, count, spread, gap)", "Ring(bullet, count)", "At(bullet, count, scatter)", "Summon(mob, count)"]),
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
            var known = commands.ToDictionary(command => Split(command).Name);
            foreach (var cell in review.Cells(columns))
            {
                foreach (var command in cell.Text.Split(';', StringSplitOptions.TrimEntries).Where(text => text != ""))
                {
                    var (name, arguments) = Split(command);
                    var problem = known.TryGetValue(name, out var form)
                        ? ProblemWith(review, cell, form, arguments)
                        : $"use one of {string.Join(", ", commands)}";
                    review.Require(problem is null, cell, $"\"{command}\": {problem}");
                }
            }
        }
    }

    private static string? ProblemWith(Review review, Cell script, string form, string[] arguments)
    {
        var meanings = Split(form).Arguments;
        if (arguments.Length != meanings.Length) return $"write {form}";

        foreach (var (meaning, argument) in meanings.Zip(arguments))
        {
            if (meaning == "text") return TextRules.English(review, argument) is null ? TextRules.Missing(argument) : null;
            if (!Arithmetic().IsMatch(argument)) return $"write {meaning} with numbers, A, B, C, + - * /, Pow, Min and Max";
            foreach (var id in ValuesOf(review, script, argument).Where(id => !Exists(review, meaning, id)))
                return $"there is no {meaning} {id}";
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

    /// <summary>
    /// What an argument comes to, where that needs no arithmetic. A, B and C come from the skills that use the script.
    /// </summary>
    private static IEnumerable<int> ValuesOf(Review review, Cell script, string argument)
    {
        if (int.TryParse(argument, out var number)) return [number];
        if (argument is not ("A" or "B" or "C") || script.Table.Type != RecordType.Of<CDatasetBehaviorData>()) return [];
        var behavior = script["ID"].Number;
        return from skill in review.All<CDatasetSkillData>()
               where skill.Behavior == behavior
               select (int)(argument switch { "A" => skill.Value1, "B" => skill.Value2, _ => skill.Value3 });
    }

    private static (string Name, string[] Arguments) Split(string command)
    {
        var groups = Command().Match(command).Groups;
        return (groups["name"].Value, [.. groups["argument"].Captures.Select(capture => capture.Value.Trim())]);
    }

    // An argument may hold commas inside brackets, two deep.
    [GeneratedRegex(@"^(?<name>\w+)\((?:(?<argument>(?>[^(),]+|\((?>[^()]+|\([^()]*\))*\))+)(?:,(?!\s*\))|(?=\))))*\)$")]
    private static partial Regex Command();

    [GeneratedRegex(@"^([\d.ABC+\-*/(), ]|Pow|Min|Max)+$")]
    private static partial Regex Arithmetic();
}
