/*
 * Builds protocol messages from a player's saved records, as extension methods that only read the
 * record they are given. Pushes calls most of them for what a turn has changed. Tasks and
 * activities also need the turn, whose clock gives the time left and whose tables give what the
 * record doesn't hold.
 */
using System.Text.Json.Nodes;

namespace LanternDrift.Server;

/// <summary>Saved records as the protocol carries them.</summary>
internal static class Messages
{
    public static PlayerAttr AttributeMessage(this SavedPlayer player, int id) =>
        new() { AttrId = (uint)id, AttrValue = player.Amount(id) };

    public static ActorObj ToMessage(this SavedActor actor) => new()
    {
        Guid = actor.Guid,
        Baseid = actor.BaseId,
        Lv = actor.Level,
        Exp = actor.Experience,
        Rank = actor.Rank,
        Time = (ulong)actor.Time,
        Skilllv = actor.Evolution,
        BattleLv = actor.BattleSkill,
        UltimateLv = actor.UltimateSkill,
        PassiveLv = actor.PassiveSkill,
        Favorability = 0,
        WeaponGuid = actor.WeaponGuid,
    };

    public static WeaponObj ToMessage(this SavedWeapon weapon) => new()
    {
        Guid = weapon.Guid,
        Baseid = weapon.BaseId,
        Lv = weapon.Level,
        Exp = weapon.Experience,
        Rank = weapon.Rank,
        Time = (ulong)weapon.Time,
        Skilllv = weapon.Evolution,
        Locked = weapon.Locked,
    };

    /// <summary>
    /// The initializer adds the seats one by one to the message's own list, in their saved order.
    /// </summary>
    public static TeamObj ToMessage(this SavedTeam team) =>
        new() { TeamId = team.Id, TeamName = team.Name, ActorId = { team.Seats } };

    /// <summary>
    /// The stack can't tell whether its item is new to the player, so the caller decides. Only the
    /// push for an added stack passes a value; updates keep false.
    /// </summary>
    public static ItemObj ToMessage(this SavedStack stack, bool isNew = false) => new()
    {
        ItemGuid = stack.Guid,
        ItemId = (uint)stack.ItemId,
        Amount = (uint)stack.Amount,
        IsNew = isNew,
        GetTime = (ulong)stack.Time,
    };

    public static IEnumerable<Item> ToPlainMessages(this IEnumerable<Reward> rewards) =>
        rewards.Select(reward => new Item { Id = (uint)reward.ItemId, Num = (uint)reward.Amount });

    /// <summary>
    /// An instead item of 0 means there is none, and null leaves the field unset. A reward of item
    /// 5, amount 10, with instead item 7 gives Id 5, Num 10 and ResolveItems of item 7, also 10.
    /// </summary>
    public static IEnumerable<ItemEx> ToMessages(this IEnumerable<Reward> rewards) => rewards.Select(reward => new ItemEx
    {
        Id = (uint)reward.ItemId,
        Num = (uint)reward.Amount,
        IsNew = reward.IsNew,
        ResolveItems = reward.InsteadItemId == 0 ? null : new Item { Id = (uint)reward.InsteadItemId, Num = (uint)reward.Amount },
    });

    /// <summary>
    /// The task's type must have a period, or this throws. The countdown is relative: a period that
    /// ends at 1000 gives 600 when the turn's time is 400.
    /// </summary>
    public static TaskInfo ToMessage(this SavedTask task, Turn turn) => new()
    {
        Guid = task.Guid,
        TaskId = task.TaskId,
        Status = task.Status(),
        Nums = { task.Progress },
        Countdown = (int)(turn.PeriodOf(turn.TypeOf(task))!.End - turn.Now),
    };

    /// <summary>
    /// Main tasks carry no countdown. The chain isn't saved with the task but looked up by its id,
    /// so the tables need a row for it.
    /// </summary>
    public static Task4MainInfo ToMainMessage(this SavedTask task, Turn turn) => new()
    {
        Guid = task.Guid,
        TaskId = task.TaskId,
        Status = task.Status(),
        Num = task.Progress,
        ChainId = turn.Tables.Get<CDatasetTask_mainData>(task.TaskId).Chain,
    };

    /// <summary>
    /// Claimed is tested first because it outranks finished: a task that is both counts as
    /// rewarded.
    /// </summary>
    public static eTaskStatus Status(this SavedTask task) =>
        task.Claimed ? eTaskStatus.eTaskStatus_Rewarded
        : task.Finished ? eTaskStatus.eTaskStatus_Complete
        : eTaskStatus.eTaskStatus_Accept;

    public static MailDetail ToMessage(this SavedMail mail) => new()
    {
        Guid = mail.Guid,
        Type = (int)eMailType.eMailType_System,
        Status = mail.Status(),
        Title = mail.Title,
        Content = mail.Text,
        SendTime = (uint)mail.Time,
        Attachs =
        {
            mail.Attachments.Select(item => new MailAttach { AttachType = (uint)item.ItemId, AttachNum = (uint)item.Amount }),
        },
    };

    /// <summary>
    /// Two independent flags joined by bits: a claimed mail with attachments has both, an unclaimed
    /// one without has 0. The read flag follows from claiming alone.
    /// </summary>
    public static int Status(this SavedMail mail) =>
        (mail.Attachments.Length > 0 ? (int)eMailStatus.eMailStatus_Attach : 0)
        | (mail.Claimed ? (int)eMailStatus.eMailStatus_Read : 0);

    /// <summary>
    /// The round must not have ended by the turn's time, since the time left goes into an unsigned
    /// field.
    /// </summary>
    public static Activity ToMessage(this ActivityRound round, Turn turn)
    {
        var row = turn.Tables.Get<CDatasetActivityData>(round.ActivityId);
        return new Activity
        {
            Guid = round.Guid,
            ActivityId = (uint)row.ID,
            StartTime = (ulong)round.Period.Start,
            EndTime = (ulong)round.Period.End,
            TimeRemain = (uint)(round.Period.End - turn.Now),
            JsonParam = new JsonObject
            {
                [GlobalDefine.KeyOperationType] = row.Type,
                [GlobalDefine.KeyNameId] = row.Name.Text,
                [GlobalDefine.KeyStageId] = row.Subtype,
            }.ToJsonString(),
        };
    }
}
