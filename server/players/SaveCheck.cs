namespace LanternDrift.Server;

/// <summary>Finds what is wrong in a well-formed save, and says it in a sentence for the log. Null means nothing.</summary>
internal static class SaveCheck
{
    /// <summary>Two things that share a guid, or something that is named and isn't there.</summary>
    public static string? FindBrokenLink(SavedPlayer player)
    {
        List<ulong> guids =
        [
            .. player.Actors.Select(actor => actor.Guid),
            .. player.Weapons.Select(weapon => weapon.Guid),
            .. player.Bag.Select(stack => stack.Guid),
            .. player.Tasks.Select(task => task.Guid),
            .. player.MainTasks.Select(task => task.Guid),
            .. player.Mail.Select(mail => mail.Guid),
            .. player.Activities.Select(round => round.Guid),
        ];
        if (HasDoubles(guids)) return "A guid is used twice.";
        if (guids.Exists(guid => guid > player.LastGuid)) return "A guid was never given out.";
        if (player.Blocks.Values.Any(block => block is null)) return "A block is missing.";
        if (player.Actors.Exists(actor => player.WeaponOf(actor.WeaponGuid) is null)) return "An actor's weapon is missing.";

        return null;
    }

    /// <summary>A value that no play can lead to, whatever the tables say.</summary>
    public static string? FindImpossible(SavedPlayer player) => FindBadAmount(player) ?? FindBadRoster(player);

    /// <summary>Something that these tables don't have, though others may.</summary>
    public static string? FindUnknownRow(SavedPlayer player, Tables tables)
    {
        // A row that broken tables have lost is their damage, not the save's.
        if (tables.Problems.Count > 0) return null;

        if (player.Actors.Exists(actor => tables.Find<CDatasetActorData>(actor.BaseId) is null)) return "An actor is unknown.";
        if (player.Weapons.Exists(weapon => tables.Find<CDatasetWeaponData>(weapon.BaseId) is null))
            return "A weapon is unknown.";
        if (player.Bag.Exists(stack => tables.Find<CDatasetItemData>(stack.ItemId) is null)) return "An item is unknown.";

        return null;
    }

    private static string? FindBadAmount(SavedPlayer player)
    {
        var amounts = player.Attributes.Values.Concat(player.Bag.Select(stack => stack.Amount));
        if (amounts.Any(amount => amount is < 0 or > int.MaxValue)) return "An amount is negative or too large.";
        if (HasDoubles(player.Bag.Select(stack => stack.ItemId))) return "An item lies in the bag twice.";
        if (player.Mail.SelectMany(mail => mail.Attachments).Any(reward => reward.Amount < 0))
            return "A mail holds a negative amount.";

        return null;
    }

    private static string? FindBadRoster(SavedPlayer player)
    {
        if (player.Actors.Concat<SavedGrowth>(player.Weapons).Any(owned => owned.Level == 0)) return "A level is 0.";
        if (HasDoubles(player.Actors.Select(actor => actor.BaseId))) return "An actor is owned twice.";
        if (HasDoubles(player.Actors.Select(actor => actor.WeaponGuid))) return "Two actors wear one weapon.";
        if (player.Teams.SelectMany(team => team.Seats).Any(seat => seat != 0 && player.ActorOf(seat) is null))
            return "A team seats an actor who is not owned.";
        if (player.Blocks.Values.Any(block => block.Run is { Actors: [] } or { Weapons: [] })) return "A run has no squad.";

        return null;
    }

    private static bool HasDoubles<T>(IEnumerable<T> values) where T : notnull =>
        values.CountBy(value => value).Any(entry => entry.Value > 1);
}
