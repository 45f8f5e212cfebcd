/*
 * Checks every command in the script columns against the forms in ScriptVocabulary.
 * ScriptsAreUnderstood finds the form by the command's name and asks ProblemWith for the first
 * mismatch, where null means that the command holds. ProblemWith takes the numbers of an argument
 * from ValuesOf and looks them up with Exists. A FormatException from parsing or from the
 * arithmetic climbs back to ScriptsAreUnderstood, which turns it into a finding on the cell.
 */
namespace LanternDrift.Workshop;

/// <summary>
/// The battle's scripts. A command that the battle doesn't know is skipped there, and a weapon would fire nothing.
/// </summary>
internal static class ScriptRules
{
    public static void ScriptsAreUnderstood(Review review)
    {
        foreach (var (columns, commands) in ScriptVocabulary.All)
        {
            var known = commands.ToDictionary(form => form.Name);
            foreach (var cell in review.Cells(columns))
            {
                // One try spans the whole cell: a FormatException ends the check of its remaining
                // commands, and the loop goes on with the next cell.
                try
                {
                    foreach (var command in ScriptCommand.Parse(cell.Text))
                    {
                        var problem = known.TryGetValue(command.Name, out var form)
                            ? ProblemWith(review, cell, form, command)
                            : $"use one of {string.Join<ScriptCommand>(", ", commands)}";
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
        // The counts must agree before the Zip below, which stops at the shorter list and would
        // leave surplus arguments unchecked.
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

    /// <summary>
    /// A meaning that is no table name passes with any number, so a plain amount needs no case
    /// here. Creature 0 passes without a row.
    /// </summary>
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
        // Evaluated before the test for letters, so that malformed arithmetic throws even where no
        // skill supplies values.
        var value = Arithmetic.Evaluate(argument);
        if (!argument.ContainsAny('A', 'B', 'C')) return [(int)value];
        if (script.Table.Type != RecordType.Of<CDatasetBehaviorData>()) return [];
        // Each skill with this behavior gives one value: "A+1" with skills whose Value1 is 10 and
        // 20 yields 11 and 21, and both must exist. Without such a skill there is nothing to look
        // up.
        var behavior = script["ID"].Number;
        return from skill in review.All<CDatasetSkillData>()
               where skill.Behavior == behavior
               select (int)Arithmetic.Evaluate(argument, skill.Value1, skill.Value2, skill.Value3);
    }
}
