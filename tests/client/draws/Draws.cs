using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>What the tests of the draws share: a player in front of the pools, and replies of their own making.</summary>
internal static class Draws
{
    public const int Tickets = AttributeIds.Ticket;
    public const int Diamonds = AttributeIds.Diamond;
    public const int PaidDiamonds = AttributeIds.PaidDiamond;

    // The pools by their place in the list.
    public const int EventPool = 0;
    public const int RegularPool = 1;
    public const int BeginnerPool = 2;
    public const int TicketPool = 3;

    public static UIGacha Screen => UIManager.GetUIPanel<UIGacha>()!;

    public static TestGame AtThePools(int tickets = 100, int diamonds = 0, int paidDiamonds = 0)
    {
        var game = new TestGame(prepare: Fill).EnterLobby();
        game.Choose("ButtonDraw");
        return game;

        void Fill(SavedPlayer player)
        {
            player.SetAmount(Tickets, tickets);
            player.SetAmount(Diamonds, diamonds);
            player.SetAmount(PaidDiamonds, paidDiamonds);
            player.Pulls.Clear();
            player.DrawsToGuarantee.Clear();
        }
    }

    public static void ChoosePool(this TestGame game, int index) =>
        game.Click(Hand.Find<RecyclingList>("PoolList").CellAt(index)!);

    /// <summary>By the back key alone, which must never close the screen in the middle of a draw.</summary>
    public static void SkipToCards(this TestGame game)
    {
        const int mostFrames = 300;
        for (var frame = 0; frame < mostFrames && Screen._gachaState != UIGacha.eGachaState.ShowRewards; frame++)
            game.PressKeys(Key.Escape);

        Assert.Equal(UIGacha.eGachaState.ShowRewards, Screen._gachaState);
        game.StepSeconds(3);
    }

    public static Quel_Lottery_Log LogOf(uint lotteryId, ulong time, params IEnumerable<ItemEx> rewards) => new()
    {
        LotteryId = lotteryId,
        Timestamp = time,
        OneGet = { rewards.Select(reward => new Quel_Lottery_One_Get { Rewards = { reward } }) },
    };

    public static string NameOf(uint itemId) =>
        UITools.GetLocalizeText(GameDataManager.GetData<CDatasetItemData>(itemId)!.Value.Name);

    public static List<string> TextsOf(string path) => Hand.Find<Box>(path).Texts();
}
