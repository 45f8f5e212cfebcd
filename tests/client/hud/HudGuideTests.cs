using static LanternDrift.Tests.StagedBattle;

namespace LanternDrift.Tests;

/// <summary>The tutorials that the HUD opens by itself.</summary>
public sealed class HudGuideTests
{
    private const int Cards = 10;
    private const int Defeat = 11;
    private const int Ultimate = 19;
    private const int Supports = 20;
    private const int SecondKeeper = 23;
    private const int FollowersUltimate = 26;

    [Fact]
    public void The_first_cards_supports_and_charge_are_explained_one_after_another()
    {
        using var battle = new StagedBattle([Cards, Supports, Ultimate]);
        battle[Emri, UnitAttribute.Energy] = battle[Emri, UnitAttribute.EnergyMax] = 100;
        battle.ReachLevel(2);
        Hud._UIBattleSelection.SetupSupportItem();

        Assert.Contains("WeaponItem1", battle.FollowGuide()[0]);
        battle.Wait();
        battle.Click("WeaponItem1");
        Assert.Equal([["WeaponItem1"]], battle.FollowGuide());
        battle.Wait();
        battle.Click("WeaponItem1");
        Assert.Equal([["ButtonBurst"]], battle.FollowGuide());

        battle.Wait();
        Assert.Equal(1, battle.Bursts);
        Assert.False(World.IsPause());
    }

    [Fact]
    public void The_second_keeper_is_explained_after_the_first_section_and_not_under_the_next_cards()
    {
        using var battle = new StagedBattle([SecondKeeper]);
        CallSquad();
        battle.Wait();
        Assert.Null(UIGuide.Instance);

        battle.ReturnToLobby();
        battle.Play(101, 1);
        battle.Enter(101, 2);
        battle.ReachLevel(3);
        battle.Click("WeaponItem1");
        battle.Wait();
        Assert.Null(UIGuide.Instance);

        battle.Click("WeaponItem1");
        battle.Wait();
        Assert.True(World.IsPause());
        Assert.Equal([["SelectActorButton2"]], battle.FollowGuide());
        battle.Step();
        Assert.False(World.IsPause());
    }

    [Fact]
    public void The_second_keeper_is_not_explained_while_leading()
    {
        using var battle = new StagedBattle([SecondKeeper]);
        battle.ReturnToLobby();
        battle.Play(101, 1);
        battle.Enter(101, 2);
        CallSquad();
        Actor.FindByID(Fenlo)!.SwitchLeader();
        battle.Wait();

        Assert.Null(UIGuide.Instance);
    }

    [Fact]
    public void A_followers_ultimate_is_explained_once_somebody_is_hurt_while_a_portrait_glows()
    {
        using var battle = new StagedBattle([FollowersUltimate]);
        CallSquad();
        battle[Pomlin, UnitAttribute.EnergyMax] = 100;
        battle[Emri, UnitAttribute.HP] = 70;
        battle.Wait();
        Assert.Null(UIGuide.Instance);

        battle[Pomlin, UnitAttribute.Energy] = 100;
        Assert.Equal([["GlowingPortrait"], ["ButtonBurst"]], battle.FollowGuide());
        battle.Step();
        Assert.Equal((Pomlin, 1, false), (battle.Leader, battle.Bursts, World.IsPause()));
    }

    [Fact]
    public void The_first_defeat_points_at_what_would_help()
    {
        using var battle = new StagedBattle([Defeat]);
        UIBattle.ShowResult(UIBattleResult.State.eFailed, World.eFailType.ePlayerDead);

        Assert.Equal([["ButtonKeepers"]], battle.FollowGuide());
    }
}
