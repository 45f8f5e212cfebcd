using static LanternDrift.Tests.Armoury;
using static LanternDrift.Tests.KeeperSteps;

namespace LanternDrift.Tests;

public sealed class GrowthInBattleTests
{
    private const ulong FenlosWeapon = 12;
    private const int FenlosShard = 6102;

    [Fact]
    public void What_the_previews_promise_is_what_the_server_gives_and_the_battle_fights_with()
    {
        using var game = AtKeeper(Fenlo, player =>
        {
            player.Hold(FenlosShard, 1);
            player.TeamOf(1)!.Seats = [Fenlo, 0, 0];
        });
        game.Choose("TabEvolution");
        game.Choose("Stage1");
        game.Choose("ButtonEvolve");
        game.ClosePopups();

        game.Choose("TabWeapon");
        game.Choose("ButtonImprove");
        Grow(game, "ButtonRankUp");
        var weaponLevel = Grow(game, "ButtonLevelUp", "Picker3", "Picker3", "Picker2");
        game.Escape();

        game.Choose("TabInfo");
        Grow(game, "ButtonRankUp");
        var keeperLevel = Grow(game, "ButtonLevelUp", "Picker4", "Picker3", "Picker1");

        var saved = game.Server.Player;
        var keeper = saved.Keeper(Fenlo);
        var weapon = saved.WeaponOf(FenlosWeapon)!;
        Assert.Equal((keeperLevel.Level, 1u, 1u), (keeper.Level, keeper.Rank, keeper.Evolution));
        Assert.Equal((weaponLevel.Level, 1u), (weapon.Level, weapon.Rank));

        game.EnterBattle(stage: 101, node: 1);
        game.StepUntil(() => Actor.FindByID((int)Fenlo) is not null);

        // The screens round the keeper's share and the weapon's down, each by itself.
        float InBattle(UnitAttribute attr) => Actor.FindByID((int)Fenlo)!.GetValueFloat(attr, 0, float.NaN);
        Assert.InRange(InBattle(UnitAttribute.HPMax) - keeperLevel.Values["Health"], 0, 2);
        Assert.InRange(InBattle(UnitAttribute.Attack) - keeperLevel.Values["Attack"], 0, 2);
        Assert.InRange(InBattle(UnitAttribute.Defend) - keeperLevel.Values["Defence"], 0, 2);
        Assert.Equal(keeperLevel.Values["Critical chance"], InBattle(UnitAttribute.Critical), 0.05f);
    }

    /// <summary>Takes one step of growth, and holds the screen below against what the panel promised.</summary>
    private static (uint Level, Dictionary<string, float> Values) Grow(TestGame game, string button, params string[] pickers)
    {
        var before = LastNumbers();
        game.Choose(button);
        foreach (var picker in pickers)
            game.Click(picker);

        var promised = LastNumbers();
        var level = pickers.Length > 0 ? uint.Parse(Text("NewLevel")) : 0;

        game.Choose("ButtonOK");
        Assert.Single(game.ClosePopups());
        game.Escape();

        Assert.True(promised["Attack"] > before["Attack"]);
        Assert.Subset(LastNumbers().ToHashSet(), promised.ToHashSet());
        return (level, promised);
    }

    /// <summary>The last number of each attribute row by its name: the new value, where the row has one.</summary>
    private static Dictionary<string, float> LastNumbers() =>
        Hand.Find("Attributes").Children.Where(row => row.Active).Select(TextsIn)
            .ToDictionary(texts => texts[0], texts => float.Parse(texts[^1].TrimEnd('%')));
}
