namespace LanternDrift.Server;

/// <summary>What actors and weapons have in common: they level up, rank up and evolve.</summary>
public abstract record SavedGrowth
{
    public required ulong Guid { get; set; }
    public required uint BaseId { get; set; }
    public uint Level { get; set; } = 1;
    public uint Experience { get; set; }
    public uint Rank { get; set; }
    public uint Evolution { get; set; }
    public long Time { get; set; }
}

public sealed record SavedActor : SavedGrowth
{
    public required ulong WeaponGuid { get; set; }
    public uint BattleSkill { get; set; } = 1;
    public uint UltimateSkill { get; set; } = 1;
    public uint PassiveSkill { get; set; } = 1;

    /// <summary>0 for a type that there isn't.</summary>
    public uint SkillLevel(eSkillType type) => type switch
    {
        eSkillType.Battle => BattleSkill,
        eSkillType.Ultimate => UltimateSkill,
        eSkillType.Passive => PassiveSkill,
        _ => 0,
    };

    public void RaiseSkill(eSkillType type)
    {
        if (type == eSkillType.Battle) BattleSkill++;
        if (type == eSkillType.Ultimate) UltimateSkill++;
        if (type == eSkillType.Passive) PassiveSkill++;
    }
}

public sealed record SavedWeapon : SavedGrowth
{
    public bool Locked { get; set; }
}

/// <summary>All of one item in the bag.</summary>
public sealed record SavedStack
{
    public required ulong Guid { get; set; }
    public required int ItemId { get; set; }
    public required long Amount { get; set; }
    public long Time { get; set; }
}

public sealed record SavedTeam
{
    public required uint Id { get; set; }
    public string Name { get; set; } = "";

    /// <summary>Actor ids by seat; 0 is an empty seat.</summary>
    public uint[] Seats { get; set; } = new uint[GlobalDefine.TeamActorCountMax];
}

/// <summary>Something given. An actor who was already owned comes with the item that was given in their place.</summary>
public sealed record Reward(int ItemId, long Amount, bool IsNew = false, int InsteadItemId = 0);

/// <summary>One press of a lottery's button: a single draw or several.</summary>
public sealed record SavedPull(long Time, int LotteryId, int DrawsToGuarantee, Reward[] Rewards);

public sealed record SavedMail
{
    public required ulong Guid { get; set; }
    public string Title { get; set; } = "";
    public string Text { get; set; } = "";
    public Reward[] Attachments { get; set; } = [];
    public bool Claimed { get; set; }
    public long Time { get; set; }
}
