namespace LanternDrift.Server;

/// <summary>Finds values in a well-formed save that no play can lead to.</summary>
internal static class SaveCheck
{
    /// <summary>What is wrong, for the log; null when nothing is.</summary>
    public static string? FindImpossible(SavedPlayer player, Tables tables) =>
        FindBadAmount(player) ?? FindBadRoster(player) ?? FindUnknownRow(player, tables);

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

    private static string? FindUnknownRow(SavedPlayer player, Tables tables)
    {
        // A row that the tables have lost is their damage, not the save's.
        if (tables.Problems.Count > 0) return null;

        if (player.Actors.Exists(actor => tables.Find<CDatasetActorData>(actor.BaseId) is null)) return "An actor is unknown.";
        if (player.Weapons.Exists(weapon => tables.Find<CDatasetWeaponData>(weapon.BaseId) is null))
            return "A weapon is unknown.";
        if (player.Bag.Exists(stack => tables.Find<CDatasetItemData>(stack.ItemId) is null)) return "An item is unknown.";

        return null;
    }

    private static bool HasDoubles<T>(IEnumerable<T> values) where T : notnull =>
        values.CountBy(value => value).Any(entry => entry.Value > 1);
}
