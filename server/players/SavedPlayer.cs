namespace LanternDrift.Server;

/// <summary>All that is kept of a player. Times are Unix seconds. What follows from these and the tables is not kept.</summary>
public sealed record SavedPlayer
{
    /// <summary>Has no setter, so that a save always carries the number of the version that writes it.</summary>
    public int Format => SaveFormats.Current;

    public ulong AccountId { get; set; }
    public required string Name { get; set; }
    public long Created { get; set; }
    public int Renames { get; set; }
    public ulong Guide1 { get; set; }
    public ulong Guide2 { get; set; }

    /// <summary>The last guid given out. One sequence serves actors, weapons, stacks, tasks, mail and activities.</summary>
    public required ulong LastGuid { get; set; }

    public Dictionary<int, long> Attributes { get; set; } = [];

    /// <summary>When the wait for the next point of energy began; 0 while energy is full.</summary>
    public long EnergyStepBegan { get; set; }

    public List<SavedActor> Actors { get; set; } = [];
    public List<SavedWeapon> Weapons { get; set; } = [];
    public List<SavedStack> Bag { get; set; } = [];
    public List<SavedTeam> Teams { get; set; } = [];

    /// <summary>Item ids that the player has been given before, and that are no longer shown as new.</summary>
    public HashSet<int> KnownItems { get; set; } = [];

    public HashSet<int> ClearedStages { get; set; } = [];
    public Dictionary<int, SavedBlock> Blocks { get; set; } = [];

    /// <summary>By lottery group. A group without an entry has the whole way to go.</summary>
    public Dictionary<int, int> DrawsToGuarantee { get; set; } = [];

    public List<SavedPull> Pulls { get; set; } = [];

    public List<SavedTask> Tasks { get; set; } = [];
    public List<SavedTask> MainTasks { get; set; } = [];
    public HashSet<int> ClaimedMainTasks { get; set; } = [];
    public Period Life { get; set; } = new();
    public Period Day { get; set; } = new();
    public Period Week { get; set; } = new();

    public List<SavedMail> Mail { get; set; } = [];
    public List<ActivityRound> Activities { get; set; } = [];

    /// <summary>When the last finished round of each activity ended, by activity id.</summary>
    public Dictionary<int, long> RoundsEnded { get; set; } = [];

    /// <summary>The amount of an attribute or of an item in the bag.</summary>
    public long Amount(int itemId) =>
        itemId == AttributeIds.Jewel ? Amount(AttributeIds.Diamond) + Amount(AttributeIds.PaidDiamond)
        : AttributeIds.Contains(itemId) ? Attributes.GetValueOrDefault(itemId)
        : Bag.Find(stack => stack.ItemId == itemId)?.Amount ?? 0;

    /// <summary>Jewels are the sum of both kinds of diamonds, and are set through those.</summary>
    public void SetAmount(int itemId, long amount, long time = 0)
    {
        ArgumentOutOfRangeException.ThrowIfEqual(itemId, AttributeIds.Jewel);
        amount = Math.Clamp(amount, 0, int.MaxValue);
        if (AttributeIds.Contains(itemId)) Attributes[itemId] = amount;
        else if (amount == 0) Bag.RemoveAll(stack => stack.ItemId == itemId);
        else if (Bag.Find(stack => stack.ItemId == itemId) is { } stack) stack.Amount = amount;
        else Bag.Add(new SavedStack { Guid = NextGuid(), ItemId = itemId, Amount = amount, Time = time });
    }

    public ulong NextGuid() => ++LastGuid;

    /// <summary>Marks every tutorial as seen.</summary>
    public void SkipTutorials()
    {
        Guide1 = ulong.MaxValue;
        Guide2 = ulong.MaxValue;
    }

    public SavedActor? ActorOf(uint baseId) => Actors.Find(actor => actor.BaseId == baseId);

    public SavedWeapon? WeaponOf(ulong guid) => Weapons.Find(weapon => weapon.Guid == guid);

    public SavedActor? WearerOf(ulong weaponGuid) => Actors.Find(actor => actor.WeaponGuid == weaponGuid);

    public SavedTeam? TeamOf(uint id) => Teams.Find(team => team.Id == id);
}
