namespace LanternDrift.Server;

public sealed record SavedTask
{
    public required ulong Guid { get; set; }
    public required int TaskId { get; set; }
    public int Progress { get; set; }
    public bool Finished { get; set; }
    public bool Claimed { get; set; }
}

/// <summary>The things that tasks count. Their names stand in saved players.</summary>
public enum Deed
{
    DayAboard,
    StageWon,
    StageWonInBlock,
    SectionWon,
    EnemyDefeated,
    ItemGained,
    ActorRaised,
    WeaponRaised,
    WeaponTakenApart,
    Draw,
    RankingSeen,
    ScreenOpened,
}

/// <summary>A stretch of time, and what the player did in it.</summary>
public sealed record Period
{
    public long Start { get; set; }
    public long End { get; set; }

    /// <summary>"StageWon" counts all stages, "StageWon 101" that one.</summary>
    public Dictionary<string, long> Deeds { get; set; } = [];

    public long Count(Deed deed, int subject = 0) => Deeds.GetValueOrDefault(Key(deed, subject));

    internal void Add(Deed deed, int subject, long count)
    {
        Deeds[Key(deed, 0)] = Count(deed) + count;
        if (subject != 0) Deeds[Key(deed, subject)] = Count(deed, subject) + count;
    }

    private static string Key(Deed deed, int subject) => subject == 0 ? deed.ToString() : $"{deed} {subject}";
}

/// <summary>The running round of an activity.</summary>
public sealed record ActivityRound
{
    public required ulong Guid { get; set; }
    public required int ActivityId { get; set; }
    public Period Period { get; set; } = new();
    public long Score { get; set; }
}
