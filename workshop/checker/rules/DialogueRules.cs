/*
 * Checks that conversations can be played through. Conversations groups the dialogue rows and
 * sorts each group by Order; the first two rules then compare each line with its neighbours, for
 * numbering and for questions with their answers. StagingResolves looks instead at the ids of
 * pictures and effects that the lines name.
 */
namespace LanternDrift.Workshop;

/// <summary>The story's conversations.</summary>
internal static class DialogueRules
{
    private const int Question = 2;
    private const int Answer = 3;
    /// <summary>
    /// Looked for in Flag, whereas Answer, the same number, is compared with Type.
    /// </summary>
    private const int OnlyOnce = 3;

    public static bool HasGroup(Review review, int group) => review.All<CDatasetDialogueData>().Any(line => line.Group == group);

    /// <summary>A next line beyond the group's last one ends it, so only a gap can leave the player stuck.</summary>
    public static void LinesFollowEachOther(Review review)
    {
        foreach (var lines in Conversations(review))
        {
            foreach (var (index, line) in lines.Index())
            {
                // Compares with the line before, not with the index, so a gap is told once: Orders
                // 1, 2, 4, 5 report only the 4, which should be 3. A repeated Order is reported
                // too.
                var before = index == 0 ? 0 : lines[index - 1].Order;
                review.Require(line.Order == before + 1, line, "Order",
                    $"write {before + 1}; a group counts from 1 without a gap");
                // In a group of three lines, 0 to 4 are allowed except the line's own Order, and 4
                // ends the talk.
                review.Require(line.NextDialog >= 0 && line.NextDialog <= lines.Length + 1 && line.NextDialog != line.Order, line,
                    "NextDialog", $"name another Order of this group, or {lines.Length + 1} to end it");
            }
        }
    }

    public static void QuestionsHaveAnswers(Review review)
    {
        foreach (var lines in Conversations(review))
        {
            foreach (var (index, line) in lines.Index())
            {
                // Beyond either end this gives an empty row of Type 0, neither question nor
                // answer, so the first and last lines need no case of their own.
                var before = lines.ElementAtOrDefault(index - 1);
                var after = lines.ElementAtOrDefault(index + 1);
                if (line.Type == Question)
                    review.Require(after.Type == Answer, line, "Type", $"let answers, of type {Answer}, follow it");
                if (line.Type != Answer) continue;

                review.Require(before.Type is Question or Answer, line, "Type", $"put a question, of type {Question}, before it");
                // Stricter than for other lines: an answer may use neither 0 nor the number that
                // ends the group.
                review.Require(line.NextDialog >= 1 && line.NextDialog <= lines.Length, line, "NextDialog",
                    "name the Order that it leads to");
                // An answer with this flag needs an answer before it and none after it, so a lone
                // answer can't have it.
                review.Require(!line.Flag.Contains(OnlyOnce) || (after.Type != Answer && before.Type == Answer), line, "Flag",
                    "make it the last of several answers; once given, it hides those after it too");
            }
        }
    }

    public static void StagingResolves(Review review)
    {
        CheckIds(review, "dialogue: Background", "res_image");
        CheckIds(review, "dialogue: Effect", "res_prefab");
        CheckIds(review, "dialogue: LeftImg MiddleImg RightImg", "actor", "res_prefab");
        // Portrait ids may come from either table, so an id found in both would be ambiguous.
        foreach (var row in review.All<CDatasetRes_prefabData>())
            review.Require(!review.Has<CDatasetActorData>(row.ID), row, "ID",
                "choose another; as a portrait this id shows the keeper");
    }

    private static void CheckIds(Review review, string columns, params string[] tables)
    {
        foreach (var cell in review.Cells(columns).Where(cell => cell.Text is not ("" or "0")))
        {
            // A text that is no number fails as well; one table that has the id is enough.
            review.Require(int.TryParse(cell.Text, out var id) && tables.Any(table => review.Has(table, id)), cell,
                $"write the id of a row of {string.Join(" or ", tables.Select(table => table + ".json"))}, in quotes");
        }
    }

    /// <summary>
    /// Sorted here because the neighbour checks need it and rows of a group may stand in any order
    /// in the table.
    /// </summary>
    private static IEnumerable<CDatasetDialogueData[]> Conversations(Review review) =>
        review.All<CDatasetDialogueData>().GroupBy(line => line.Group, (_, lines) => lines.OrderBy(line => line.Order).ToArray());
}
