using LanternDrift.Server;
using static LanternDrift.Records.GlobalEnum;
using static LanternDrift.Tests.Draws;

namespace LanternDrift.Tests;

public sealed class OddsTests
{
    /// <summary>By how many standard deviations a count may miss its share. The server's seed is fixed.</summary>
    private const double Leeway = 3.5;

    [Theory]
    [InlineData(EventPool)]
    [InlineData(RegularPool)]
    [InlineData(BeginnerPool)]
    [InlineData(TicketPool)]
    public void The_odds_on_the_screen_are_those_with_which_the_server_draws(int pool)
    {
        using var game = AtThePools();
        game.ChoosePool(pool);
        game.Choose("ButtonDetails");
        game.Choose("TabOdds");
        var shown = Hand.Find("OddsScroll").GetAllInChildren<UIGachaOddsCell>().Select(row => row.Texts())
            .ToDictionary(columns => columns[1], columns => double.Parse(columns[^1].TrimEnd('%')) / 100);
        LogicGacha.Instance.TryGetLotteryData(pool, out var pair);

        var drawn = DrawByChance((pair.second ?? pair.first).Row()!.Value, pulls: 250).ConvertAll(NameOf);

        Assert.Equal(1, shown.Values.Sum(), tolerance: 0.0002);
        Assert.Subset(shown.Keys.ToHashSet(), drawn.ToHashSet());
        foreach (var (name, chance) in shown)
        {
            var deviation = Math.Sqrt(drawn.Count * chance * (1 - chance));
            Assert.Equal(drawn.Count * chance, drawn.Count(each => each == name), tolerance: Leeway * deviation);
        }
    }

    [Theory]
    [InlineData(new[] { 50, 50 }, new[] { 12.5, 25, 25, 25 })]
    [InlineData(new[] { 0, 0, 0, 0, 0 }, new[] { 0.0, 0, 0, 0 })]
    public void A_missing_weight_counts_100_and_an_item_without_a_row_keeps_its_share(int[] weights, double[] percents)
    {
        using var run = UIRun.WithGameContent();
        var items = SVecI.Create([7104, 999_999, 7105, 11002, 1002]);
        var drop = new CDatasetDropData { Item = items, Weights = SVecI.Create(weights) };

        Assert.Equal(percents, GachaOdds.Of(drop).Select(odds => odds.Percent));
    }

    [Fact]
    public void Weapons_of_the_classes_E_and_F_are_listed_under_the_names_of_C_and_D_and_the_list_goes_on()
    {
        const string table = "AddressableBundle/GameData/weapon.json";
        var shipped = File.ReadAllText(Path.Combine(Folders.FindContent(), table));
        var changed = shipped
            .Replace("\"WeaponType\": 3,", $"\"WeaponType\": {(int)eWeaponType.ClassE},")
            .Replace("\"WeaponType\": 4,", $"\"WeaponType\": {(int)eWeaponType.ClassF},");
        Assert.NotEqual(shipped, changed);

        Assert.Equal(OddsWith(shipped), OddsWith(changed));

        static List<string> OddsWith(string weapons)
        {
            using var game = StoryRun.With((table, weapons));
            game.Choose("ButtonDraw", "ButtonDetails", "TabOdds");

            var texts = TextsOf("OddsScroll");
            Assert.Contains(UITools.GetLocalizeText("ui_filter_14"), texts);
            Assert.Contains(UITools.GetLocalizeText("ui_filter_15"), texts);
            return texts;
        }
    }

    /// <summary>The finds of ten-fold draws, without those that a pool's promises may have decided.</summary>
    private static List<uint> DrawByChance(CDatasetGacha_configData row, int pulls)
    {
        using var server = new TestServer(change: options => options with { PrepareNewPlayer = Prepare });
        var client = server.LogIn();
        var request = new Quel_Lottery_Play_CS { LotteryId = (uint)row.ID };
        var sinceTheBest = 0;
        List<uint> drawn = [];
        for (var pull = 0; pull < pulls; pull++)
        {
            var log = client.Ask<Quel_Lottery_Play_SC>(request).LogList.Single();
            foreach (var (place, find) in log.OneGet.SelectMany(draw => draw.Rewards).Index())
            {
                var isPromised = ++sinceTheBest == row.GuaranteeCount1 || place == row.Times - 1;
                if (!isPromised) drawn.Add(find.Id);
                if (find.Id == row.GuaranteeItemId) sinceTheBest = 0;
            }
        }

        return drawn;

        void Prepare(SavedPlayer player)
        {
            player.SetAmount(row.CostType1, row.CostCount1 * pulls);
            player.DrawsToGuarantee.Clear();
        }
    }
}
