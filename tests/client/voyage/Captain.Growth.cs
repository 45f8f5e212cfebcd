/*
 * Raises keepers and weapons by clicking through the growth screens, then checks skills,
 * evolutions and ranks, mostly against the server's player. RaiseSquad and RaiseKeeper open a
 * screen and hand an IGrowthTarget to Raise, which feeds it, takes a rank if one blocks the way,
 * and feeds again. Feed goes through the item pickers and Pick fills each of them. How far a level
 * gets depends on the items and gold in hand, so the levels asked for are goals, not promises.
 */
using static LanternDrift.Tests.KeeperSteps;

namespace LanternDrift.Tests;

// Making keepers and weapons stronger, with what the voyages have brought.
internal sealed partial class Captain
{
    /// <summary>
    /// The pickers are looked up by name, from Picker1 to Picker5.
    /// </summary>
    private const int Pickers = 5;

    /// <summary>A keeper who is drawn again becomes a shard, whose item id is this plus the keeper's.</summary>
    private const uint ShardIds = 6000;

    private static List<uint> Squad => TeamSeats.Of(1);

    /// <summary>What a player does before a harder stage.</summary>
    public void Prepare(uint keepers, uint weapons)
    {
        // Rewards are collected first, so that they can be spent on the levels.
        CollectTasks();
        RaiseSquad(keepers, weapons);
    }

    /// <summary>Towards these levels, as far as items and gold go.</summary>
    public void RaiseSquad(uint keepers, uint weapons)
    {
        foreach (var keeper in Squad)
            RaiseKeeper(keeper, keepers);

        foreach (var keeper in Squad)
        {
            OpenKeeper(keeper, "TabWeapon");
            Click("ButtonImprove");
            Raise(new WeaponGrowth(KeeperOf(keeper).WeaponGuid), weapons);
        }

        logbook.WriteLine($"Raised: {string.Join(", ", Squad.Select(KeeperOf).Select(Describe))}");

        static string Describe(ActorObj keeper) =>
            $"{keeper.Baseid} to {keeper.Lv}, weapon {Armoury.Stored(keeper.WeaponGuid)!.Lv}";
    }

    public void RaiseKeeper(uint keeper, uint level)
    {
        OpenKeeper(keeper, "TabInfo");
        Raise(new ActorGrowth(keeper), level);
    }

    public void TrainASkill()
    {
        // Fails when no keeper of the squad can train the skill, so items and levels must have
        // been earned before.
        var pupil = Squad.First(keeper => LogicActor.CanSkillUp(keeper, GlobalEnum.eSkillType.Ultimate));
        OpenKeeper(pupil, "TabSkills");
        Click("ButtonTrain");
        Click("ButtonOK");
        Assert.Equal(2u, game.Server.Player.Keeper(pupil).UltimateSkill);
    }

    public void EvolveAKeeper()
    {
        // A keeper with id 12, for example, would have its shards under item 6012.
        var doubled = Keepers.First(keeper => Agreement.Amount(ShardIds + keeper.Baseid) > 0).Baseid;
        OpenKeeper(doubled, "TabEvolution");
        Click("Stage1");
        Click("ButtonEvolve");
        Assert.Equal(1u, game.Server.Player.Keeper(doubled).Evolution);
    }

    public void EvolveAWeapon()
    {
        // Pairs the highest weapon that has a twin with that twin. The twin must be spare, so no
        // keeper loses the weapon in hand, and must have another Guid, or a spare weapon would be
        // paired with itself.
        var (weapon, twin) = (
            from best in Weapons.OrderByDescending(each => each.Lv)
            from spare in SpareWeapons
            where spare.Baseid == best.Baseid && spare.Guid != best.Guid
            select (best.Guid, spare.Guid)).First();
        var before = game.Server.Player.WeaponOf(weapon)!.Evolution;

        Visit("ButtonWeapons");
        ClickCell<WeaponIconItem>(cell => cell.Guid == weapon);
        // The first press leads to the choice of the twin, the second carries the evolution out.
        Click("ButtonEvolve");
        ClickCell<WeaponIconItem>(cell => cell.Guid == twin);
        Click("ButtonEvolve");
        ConfirmIfAsked();
        Assert.Equal(before + 1, game.Server.Player.WeaponOf(weapon)!.Evolution);
    }

    public void AssertSquadHasRank(uint rank) => Assert.All(Squad, keeper => Assert.Equal(rank, KeeperOf(keeper).Rank));

    private static ActorObj KeeperOf(uint keeper) => LogicActor.Instance.DataMgrBaseId.Get(keeper)!;

    private void OpenKeeper(uint keeper, string tab)
    {
        // From the keeper list the next card can be clicked at once, without the way back through
        // the lobby.
        if (UIManager.GetTopPanel() is not UIActorList) Visit("ButtonKeepers");
        ClickCell<ActorIconItem>(card => card.BaseId == keeper);
        Click(tab);
    }

    /// <summary>From a screen with the buttons for level and rank. A rank that stands in the way is taken.</summary>
    private void Raise(IGrowthTarget target, uint level)
    {
        Feed(target, level);
        // Read again after feeding, since the level has changed. At most one rank is taken in a
        // call: if ranks ended at 20 and 30, a call for 35 would stop at 30.
        var now = target.State!.Value;
        if (now.Lv >= level || !target.CanRankUp(now.Rank + 1)) return;

        Click("ButtonRankUp");
        Click("ButtonOK");
        Assert.Equal(now.Rank + 1, target.State!.Value.Rank);
        LeaveGrowthPanel();
        Feed(target, level);
    }

    private void Feed(IGrowthTarget target, uint level)
    {
        var now = target.State!.Value;
        // At the highest level of the rank no item would help, so the panel isn't opened at all.
        if (now.Lv >= level || now.Lv == target.GetMaxLv(now.Rank)) return;

        Click("ButtonLevelUp");
        for (var picker = 1; picker <= Pickers; picker++)
            Pick(Hand.Find<UIAddItemIcon>($"Picker{picker}"), level);

        // Nothing may have been picked, and then the button can't be pressed and the panel is just
        // left.
        if (CanPress("ButtonOK")) Click("ButtonOK");
        LeaveGrowthPanel();
    }

    /// <summary>Adds unit after unit, until the level is in sight, the picker takes no more or the gold is short.</summary>
    private void Pick(UIAddItemIcon picker, uint level)
    {
        // As long as the panel shows no number for the new level, the goal counts as not reached
        // and picking goes on.
        while (!uint.TryParse(Armoury.Text("NewLevel"), out var promised) || promised < level)
        {
            var picked = picker.SelectAmount;
            game.Click(picker);
            // An unchanged amount means that this picker takes no more, and Feed turns to the next
            // one.
            if (picker.SelectAmount == picked) return;
            if (CanPress("ButtonOK")) continue;

            // The last unit has made the sum too dear, so it is taken back and what was picked
            // before can still be confirmed.
            game.Click(picker.SceneObject.Part("ButtonLess"));
            return;
        }
    }

    /// <summary>
    /// Going back once may uncover another growth panel, hence the repetition.
    /// </summary>
    private void LeaveGrowthPanel() => Repeat(GoBack, until: () => UIManager.GetTopPanel() is not UIGrowthPanel);
}
