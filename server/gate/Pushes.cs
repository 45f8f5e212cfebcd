/*
 * Compares the player before a turn with the player after it, and makes a message for each
 * difference the client has to hear of. Game.Play calls it once the work is done and before it
 * saves. Each group of data has its own comparison, mostly by guid, and the groups go out in a
 * fixed order. The two players must be separate copies, or no change would show.
 */
using Google.Protobuf;

namespace LanternDrift.Server;

/// <summary>Works out the pushes of a turn from the player before and after it, so that no handler can forget one.</summary>
internal static class Pushes
{
    /// <summary>
    /// The collection expression runs the lazy iterators here and now, so later changes to the turn
    /// don't reach the pushes.
    /// </summary>
    public static IEnumerable<IMessage> Since(SavedPlayer before, Turn turn, bool asksForEnergy) =>
    [
        .. Attributes(before, turn, asksForEnergy),
        .. Bag(before, turn.Player),
        .. Roster(before, turn.Player),
        .. Activities(before, turn),
        .. Tasks(before, turn),
        .. Mail(before, turn.Player),
    ];

    /// <summary>The client counts energy on from the last value and the last countdown, so the two always go together.</summary>
    private static IEnumerable<IMessage> Attributes(SavedPlayer before, Turn turn, bool asksForEnergy)
    {
        var after = turn.Player;
        var changed = AttributeIds.All.Where(id => before.Amount(id) != after.Amount(id)).ToHashSet();
        // A new level brings the energy along even if its amount is the same. With level 9 to 10
        // and energy still 50, both attributes are sent, then the energy info.
        if (asksForEnergy || changed.Contains(AttributeIds.Level)) changed.Add(AttributeIds.Energy);

        // A set promises no order, so the ids are sorted to make the message predictable.
        if (changed.Count > 0)
            yield return new PlayerInfoUpdate_SC { Attrs = { changed.Order().Select(after.AttributeMessage) } };
        // When the client asked for energy, the turn's reply is already the energy info, and a
        // push would repeat it.
        if (changed.Contains(AttributeIds.Energy) && !asksForEnergy) yield return turn.EnergyInfo();
    }

    private static IEnumerable<IMessage> Bag(SavedPlayer before, SavedPlayer after)
    {
        var old = before.Bag.ToDictionary(stack => stack.Guid);
        foreach (var stack in after.Bag)
        {
            // Each stack found is taken out of the old ones, so that only vanished stacks remain
            // for the loop below. From guids 1 and 2 to a changed 1 and a 3 come an update of 1,
            // an add of 3 and a delete of 2. Whether an item is new is asked of the player before
            // the turn, as the turn may have made it known.
            if (!old.Remove(stack.Guid, out var was))
                yield return new ItemAdd_PC { Item = stack.ToMessage(isNew: !before.KnownItems.Contains(stack.ItemId)) };
            else if (was != stack)
                yield return new ItemUpdate_PC { Item = stack.ToMessage() };
        }

        foreach (var guid in old.Keys)
            yield return new ItemDel_PC { ItemGuid = guid };
    }

    /// <summary>An actor comes behind the weapon that they wear.</summary>
    private static IEnumerable<IMessage> Roster(SavedPlayer before, SavedPlayer after)
    {
        // Only weapons and actors with a guid that wasn't there before are pushed. A changed level
        // or rank of an old one brings no message from here.
        foreach (var weapon in after.Weapons.ExceptBy(before.Weapons.Select(weapon => weapon.Guid), weapon => weapon.Guid))
            yield return new Weapon_Create_SC { ErrCode = eErrCode_Success, WeaponData = weapon.ToMessage() };

        foreach (var actor in after.Actors.ExceptBy(before.Actors.Select(actor => actor.Guid), actor => actor.Guid))
            yield return new Actor_Create_SC { ErrCode = eErrCode_Success, ActorData = actor.ToMessage() };
    }

    private static IEnumerable<IMessage> Activities(SavedPlayer before, Turn turn)
    {
        var oldRounds = before.Activities.Select(round => round.Guid).ToHashSet();
        var newRounds = turn.Player.Activities.Select(round => round.Guid).ToHashSet();

        // The last first. The client's store fills its newest gap first, so the next rounds then come in their old order.
        foreach (var guid in oldRounds.Except(newRounds).Reverse())
            yield return new DelActivity_PC { Guid = guid };

        foreach (var round in turn.Player.Activities.Where(round => !oldRounds.Contains(round.Guid)))
            yield return new NewActivity_PC { Activity = round.ToMessage(turn) };
    }

    /// <summary>
    /// Only mail that has arrived is pushed; claiming or losing one is not told here.
    /// </summary>
    private static IEnumerable<IMessage> Mail(SavedPlayer before, SavedPlayer after) =>
        after.Mail.ExceptBy(before.Mail.Select(mail => mail.Guid), mail => mail.Guid)
            .Select(mail => new MailNew_PC { MailType = eMailType.eMailType_System, Mail = mail.ToMessage() });

    private static IEnumerable<IMessage> Tasks(SavedPlayer before, Turn turn)
    {
        var after = turn.Player;
        var removed = before.Tasks.Select(task => task.Guid).Except(after.Tasks.Select(task => task.Guid)).ToList();
        // Whole records are compared, not guids, so this finds new tasks as well as those with
        // other progress or a claim. A task going from progress 1 to 2 is listed here but not
        // among the removed.
        var changed = after.Tasks.Except(before.Tasks).Select(task => task.ToMessage(turn)).ToList();
        // Main tasks are compared the same way, but one that disappears brings no push.
        var changedMain = after.MainTasks.Except(before.MainTasks).Select(task => task.ToMainMessage(turn)).ToList();

        if (removed.Count > 0) yield return new TaskRemove_PC { Guid = { removed } };
        if (changed.Count > 0) yield return new TaskList_PC { Tasks = { changed } };
        if (changedMain.Count > 0) yield return new Task4MainList_PC { Tasks = { changedMain } };
    }
}
