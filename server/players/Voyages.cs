namespace LanternDrift.Server;

public sealed record SavedBlock
{
    public uint LastTeamId { get; set; }

    /// <summary>Newest first.</summary>
    public List<Reward> RewardLog { get; set; } = [];

    public SavedRun? Run { get; set; }

    /// <summary>Kept until the next start, for a client that lost the reply and reports the same battle again.</summary>
    public SavedCompletion? LastCompletion { get; set; }
}

/// <summary>An unfinished way through a stage. The squad stands here as it was at the last start.</summary>
public sealed record SavedRun
{
    public required int StageId { get; set; }
    public required SavedTeam Team { get; set; }
    public List<SavedActor> Actors { get; set; } = [];
    public List<SavedWeapon> Weapons { get; set; } = [];

    /// <summary>The section chosen for each node, by the node's order.</summary>
    public required Dictionary<int, int> Sections { get; set; }

    /// <summary>The orders of the nodes won, in the order of winning.</summary>
    public List<int> Passed { get; set; } = [];

    /// <summary>The order of the node that was started and paid for; 0 when none is.</summary>
    public int Started { get; set; }

    /// <summary>What its starts have cost, by item id.</summary>
    public Dictionary<int, long> Paid { get; set; } = [];

    /// <summary>
    /// The login in which the squad set out for the started node. Empty once it has won, or is back at the map.
    /// </summary>
    public string SetOutIn { get; set; } = "";

    public CarriedBattle? Carried { get; set; }
}

/// <summary>What the squad takes from one battle into the next. The server only keeps it for the client.</summary>
public sealed record CarriedBattle(
    uint Level, uint Experience, uint LeaderId, CarriedWeapon[] Owned, CarriedWeapon[] Found, int[] Merges, int[] Energies);

/// <summary>The id is the guid of an owned weapon, or the table id of one found in battle.</summary>
public sealed record CarriedWeapon(ulong Id, uint Level, uint ActorId, int Damage);

public sealed record SavedCompletion(
    uint TeamId, int StageId, int Order, bool IsFinal, Reward[] SectionRewards, Reward[] FirstRewards, Reward[] LoopRewards);
