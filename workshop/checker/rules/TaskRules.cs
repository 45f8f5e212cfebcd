/*
 * Checks tasks, redirections and server rows against the tables that they name. ConditionsCanBeMet
 * takes the rules for a task's kind from _conditions, and RedirectionsLeadSomewhere brings two
 * layouts into one array for CheckRedirection. FixedTasksKeepTheirPromise covers the tasks whose
 * ids are constants in GlobalDefine, with CheckStrip walking the daily and the weekly strip. A
 * type without a table gives null, which the lookups let pass, so that an unknown type is reported
 * once and not again for its value.
 */
namespace LanternDrift.Workshop;

/// <summary>Tasks, the buttons that lead to other screens, and the rows that only the server reads.</summary>
internal static class TaskRules
{
    /// <summary>
    /// Named because CheckStrip requires this same kind of its steps; the entry in _conditions and
    /// that check must stay in line.
    /// </summary>
    private const int HoldItems = 1;
    private const int OpenScreen = 21;

    /// <summary>
    /// The kinds that the server counts: the table that the value names, and the placeholders that the name may use.
    /// </summary>
    private static readonly (int[] Kinds, string? Table, int Arguments)[] _conditions =
    [
        ([HoldItems], "item", 2), ([101], "item", 1), ([2], "stage", 1), ([13, 23, 123], "stage", 2), ([5], "stage_section", 1),
        ([14, 26, 126], "world_block", 2), ([6, 9], null, 2), ([15, 16, 18, 19, 22, 30, 118, 119, 122], null, 1),
        ([17, 117], "activity", 0), ([OpenScreen], null, 0),
    ];

    public static void ConditionsCanBeMet(Review review)
    {
        foreach (var task in review.All<CDatasetTaskData>())
            review.Require(task.Type is 1 or 2 or 3, task, "Type",
                "choose 1 (daily), 2 (weekly) or 3 (event); others have no tab");

        foreach (var kind in review.Cells("task: ConditionType", "task_main: ConditionType"))
        {
            // Without a match this is a default tuple, whose Kinds is null. The loop then goes on
            // to the next cell, as table and arguments say nothing in that case.
            var (kinds, table, arguments) = _conditions.FirstOrDefault(condition => condition.Kinds.Contains(kind.Number));
            if (kinds is null)
            {
                var counted = _conditions.SelectMany(condition => condition.Kinds).Order();
                review.Require(false, kind, $"choose a kind that the server counts: {string.Join(", ", counted)}");
                continue;
            }

            var value = kind["ConditionValue"];
            var name = kind["Name"];
            // Only the first id is looked up, and an empty list counts as 0. The table check lets
            // 0 pass, but kind 21 doesn't: 0 is no screen, so such a task must name one.
            var id = value.Ids is [var first, ..] ? first : 0;
            review.Require(table is null || id == 0 || review.Has(table, id), value, $"{table}.json has no row {id}");
            review.Require(kind.Number != OpenScreen || TutorialRules.IsScreen(id), value, "name the number of a screen");
            // A missing text counts as "" with no arguments and passes here, since
            // TextRules.NamedTextsExist reports it. Kind 101 allows one argument, so a name with
            // [%S2] fails.
            review.Require(TextRules.ArgumentsOf(TextRules.English(review, name.Text) ?? "") <= arguments, name,
                $"this kind of task fills only {arguments} placeholders; reword {name.Text}");
        }
    }

    public static void RedirectionsLeadSomewhere(Review review)
    {
        // The screen number goes in front of its values, so that Redirection 1 with [3, 12]
        // becomes [1, 3, 12], the same layout that Access already has.
        foreach (var screen in review.Cells("task: Redirection", "task_main: Redirection").Where(cell => cell.Count > 0))
            CheckRedirection(review, screen, [screen.Number, .. screen["RedirectionValue"].Ids]);
        foreach (var access in review.Cells("item: Access").Where(cell => cell.Count > 0))
        {
            CheckRedirection(review, access, [.. access.Ids]);
            review.Require(access["Source"].Count > 0, access["Source"], "name the text of the button that leads there");
        }
    }

    public static void FixedTasksKeepTheirPromise(Review review)
    {
        review.RequireRow<CDatasetTask_mainData>(GlobalDefine.TaskIdGetRoza, "the announcements lead to it");
        // The reward is examined only if the row exists; its absence is the concern of RequireRow
        // above.
        if (review.Find<CDatasetTask_mainData>(GlobalDefine.TaskIdGetRoza) is { } task)
        {
            // One reward is enough, but its TransformItem must hold the keeper's id and nothing
            // else, as the list pattern has exactly one element.
            review.Require(task.RewardItem.Any(id => review.Find<CDatasetItemData>(id) is
                    { TransformType: (int)eItemTransformType.Actor, TransformItem: [(int)GlobalDefine.ActorIdRoza] }),
                task, "RewardItem", $"give the item of keeper {GlobalDefine.ActorIdRoza}; the announcements promise her");
        }

        // 1 and 2 are the daily and weekly types of ConditionsCanBeMet. Each strip counts its own
        // item, whose id stands in var_int.
        CheckStrip(review, GlobalDefine.TopTaskDaily, 1, eVarIntKey.Task_Daily_ItemID);
        CheckStrip(review, GlobalDefine.TopTaskWeek, 2, eVarIntKey.Task_Weekly_ItemID);
    }

    public static void ServerRowsResolve(Review review)
    {
        foreach (var unlock in review.All<CDatasetUnlockData>())
        {
            var table = unlock.Type switch { 1 => "level", 2 => "stage", 3 => "world_block", _ => null };
            // Type 4 has no table here, so it is let through by name and its Value1 isn't looked
            // up.
            review.Require(table is not null || unlock.Type == 4, unlock, "Type",
                "choose 1 (level), 2 (stage), 3 (block) or 4 (activity)");
            review.Require(table is null || review.Has(table, unlock.Value1), unlock, "Value1", $"{table}.json has no such row");
        }

        foreach (var gift in review.All<CDatasetPlayer_defaultData>())
        {
            var table = gift.Type switch { 1 => "item", 2 => "actor", 3 => "weapon", _ => null };
            review.Require(table is not null, gift, "Type", "choose 1 (item), 2 (keeper) or 3 (weapon)");
            review.Require(table is null || review.Has(table, gift.TargetID), gift, "TargetID", $"{table}.json has no such row");
        }

        foreach (var activity in review.All<CDatasetActivityData>())
            review.Require(activity.Type is >= (int)eOperationType.RankStart and <= (int)eOperationType.RankEnd, activity, "Type",
                "choose 10 (creatures), 11 (legs) or 12 (creatures, with tasks of its own)");
    }

    /// <summary>
    /// The target must not be empty, as the last arm reads its first element. [1] alone fits
    /// neither form with a block, so it reaches that arm and passes as a plain screen. [16] stays
    /// in its own arm and fails without a stage. A block that isn't found makes the first
    /// comparison null, which counts as a failure.
    /// </summary>
    private static void CheckRedirection(Review review, Cell cell, int[] target)
    {
        var (holds, reason) = target switch
        {
            [1, var block, var stage] =>
                (review.Find<CDatasetWorld_blockData>(block)?.Stage.Contains(stage) == true, "name a block and its stage"),
            [1, var block] => (review.Has<CDatasetWorld_blockData>(block), "name a block of the sea chart"),
            [16, ..] => (target is [_, var stage] && review.Has<CDatasetStageData>(stage), "name the stage whose map is to open"),
            _ => (target[0] is >= 1 and <= 7 or 17, "only screens 1 to 7, 16 and 17 can be opened from here"),
        };
        review.Require(holds, cell, reason);
    }

    private static void CheckStrip(Review review, IReadOnlyList<int> ids, int type, eVarIntKey meritKey)
    {
        var merit = review.Find<CDatasetVar_intData>((int)meritKey)?.Value ?? 0;
        // Adds up what the rewards of all tasks, of whatever type, pay in this item. Zip pairs
        // each reward with the count at the same position.
        var paid = review.All<CDatasetTaskData>().SelectMany(task => task.RewardItem.Zip(task.RewardCount))
            .Where(reward => reward.First == merit).Sum(reward => reward.Second);
        // The thresholds must rise from step to step and stay within what is paid. With 60 paid,
        // 20, 40, 60 passes; in 20, 20, 60 the second step fails.
        var before = 0;
        foreach (var id in ids)
        {
            review.RequireRow<CDatasetTaskData>(id, "it is a step of the merit strip");
            // A step without a row or a count leaves "before" as it was, so the next one is
            // compared with the last step that had a count.
            if (review.Find<CDatasetTaskData>(id) is not { ConditionCount: [var count, ..] } step) continue;

            review.Require(step.Type == type, step, "Type", $"write {type}, the tab of its strip");
            review.Require(step is { ConditionType: HoldItems, ConditionValue: [var item] } && item == merit, step,
                "ConditionValue",
                $"a step of the strip has ConditionType {HoldItems} and names item {merit}");
            review.Require(count > before && count <= paid, step, "ConditionCount",
                $"ask for more than {before}; all tasks pay {paid}");
            // Set even when the step failed: after 20 and 80, a step of 60 is reported against 80.
            before = count;
        }
    }
}
