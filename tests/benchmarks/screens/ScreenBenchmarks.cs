/*
 * Walks one player through the lobby's screens and holds every measured stretch of frames against
 * the same limit, on the main thread and by the clock. Stalls runs the visits in a fixed order on
 * one TimedPlayer. Open and Measure empty its list of frames before they act and read it
 * afterwards, so one screen's frames aren't counted for the next. Each visit begins in the lobby,
 * and all but VisitPools return there, because the next one clicks a lobby button that must not be
 * covered. VisitPools ends in the draw panel, where DrawTen takes over.
 */
using static LanternDrift.Client.UIGacha;

namespace LanternDrift.Tests;

/// <summary>
/// Opens the screens around the lobby for the first time and plays a ten-fold draw, in a window of 1920 x 1080 with the
/// player's own frame cap. Once a screen shows, none of its frames may stall. The figure by the clock needs a quiet machine.
/// </summary>
public static class ScreenBenchmarks
{
    private const double MostMilliseconds = 50;
    /// <summary>
    /// An item id, not an amount: the new player is given 100 of this item, and the item tip is
    /// opened for it.
    /// </summary>
    private const int Tickets = AttributeIds.Ticket;

    /// <summary>Long enough for an entrance to end and for the pictures that come late.</summary>
    private const float SecondsToLook = 1.5f;

    /// <summary>
    /// Fetched anew at each use. The draw panel must exist by then, since the result is taken as
    /// non-null.
    /// </summary>
    private static UIGacha Draws => UIManager.GetUIPanel<UIGacha>()!;

    [Benchmark]
    public static void Stalls()
    {
        if (!Usage.CanMeasure()) return;

        using Window window = new();
        using TestGame game = new(
            prepare: player => player.SetAmount(Tickets, 100),
            change: options => options with { Platform = window });
        using Speakers speakers = new();
        // The game's constructor has opened the first scene but run no frame, so the window is
        // there before the first step.
        window.Open("Benchmark", (1920, 1080));

        // All frames are played through this player, since it wouldn't note the time of the game's
        // own steps.
        TimedPlayer player = new(game);
        player.WaitUntil(() => UIManager.IsOpen<UILobbyMain>() && !UIManager.IsOpen<UILoading>());
        player.Watch(SecondsToLook);
        // Measure drops the frames noted so far, so neither the loading nor the lobby's entrance
        // counts for the figure at rest.
        Measure(player, "the lobby at rest, to compare", () => player.Watch(SecondsToLook));

        VisitTasks(player);
        VisitBag(player);
        VisitPopups(player);
        VisitSmallScreens(player);
        VisitPools(player);
        Measure(player, "a ten-fold draw", () => DrawTen(player));
    }

    private static void VisitTasks(TimedPlayer player)
    {
        // Each window that would cover the next target is closed first: Click waits until its
        // target is what the pointer would hit, and throws after 60 s.
        Open<UITask>(player, "tasks", () => player.Click("ButtonTasks"));
        Open<UIReward>(player, "reward", () => player.Click("ButtonClaimAll"));
        UIManager.CloseUIPanel<UIReward>();
        Open<UIRewardReview>(player, "reward preview", () => player.Click("Milestone5/ChestAhead"));
        UIManager.CloseUIPanel<UIRewardReview>();
        Measure(player, "tasks, the other tabs", () => ClickAndLook(player, "TabWeekly", "TabMain"));
        BackToLobby(player);
    }

    private static void VisitBag(TimedPlayer player)
    {
        // A null from GetData fails the pattern too, and First throws if the player owns no item
        // that passes.
        var usable = LogicItem.Instance.DataMgr.All.First(
            static item => GameDataManager.GetData<CDatasetItemData>(item.ItemId) is { UseVar: not 0 });

        Open<UIItemList>(player, "bag", () => player.Click("ButtonBag"));
        Open<UIItemUse>(player, "item use", () => UIItemUse.Open(usable.ItemGuid));
        UIManager.CloseUIPanel<UIItemUse>();
        Open<UIItemTip>(player, "item tip", () => UIItemTip.Open(0, Tickets));
        BackToLobby(player);
    }

    private static void VisitPopups(TimedPlayer player)
    {
        const int keeperItem = 7104;

        Open<UILevelUp>(player, "level up", () => UILevelUp.Open(UILevelUp.eLevelUpType.PlayerLevel, 4, 5, 0));
        BackToLobby(player);
        Open<UIItemShow>(player, "a new keeper", () => UIItemShow.Show([keeperItem], isNew: true));
        BackToLobby(player);
    }

    private static void VisitSmallScreens(TimedPlayer player)
    {
        Open<UIRank>(player, "ranking", () => player.Click("ButtonRanking"));
        BackToLobby(player);
        Open<UIOptions>(player, "settings", () => player.Click("ButtonSettings"));
        BackToLobby(player);
        Open<UIAnnouncement>(player, "news", () => UIAnnouncement.Open(force: true, startIndex: 0));
        // Both clicks fall into one measurement, so the figure is the longest frame of the two
        // page turns.
        Measure(player, "news, the other pages", () => ClickAndLook(player, "ButtonNext", "ButtonNext"));
        BackToLobby(player);
    }

    private static void VisitPools(TimedPlayer player)
    {
        Open<UIGacha>(player, "pools", () => player.Click("ButtonDraw"));
        Open<UIGachaDetails>(player, "rules", () => player.Click("ButtonDetails"));
        Measure(player, "odds", () => ClickAndLook(player, "TabOdds"));
        UIManager.CloseUIPanel<UIGachaDetails>();
        Open<UIGachaHistory>(player, "history", () => player.Click("ButtonHistory"));
        UIManager.CloseUIPanel<UIGachaHistory>();
        Measure(player, "another pool", () =>
        {
            // The list must have a cell at index 1. It is handed to Click as an object, not as a
            // path.
            player.Click(Hand.Find<RecyclingList>("PoolList").CellAt(1)!);
            player.Watch(SecondsToLook);
        });
    }

    /// <summary>Nothing is skipped: the signal sends itself, and every find is looked at.</summary>
    private static void DrawTen(TimedPlayer player)
    {
        const float secondsForAFind = 0.8f;

        // The path names its panel because the lobby has a ButtonDraw as well, the one that opened
        // this panel.
        player.Click("UIGacha/ButtonDraw");
        player.WaitUntil(() => Draws._gachaState == eGachaState.GachaItemShow);
        player.Watch(SecondsToLook);
        // The state decides how many clicks are made, not a count of ten. It is read again only
        // after each find has been watched.
        while (Draws._gachaState == eGachaState.GachaItemShow)
        {
            player.Click("ButtonNext");
            player.Watch(secondsForAFind);
        }

        player.Watch(2 * SecondsToLook);
        ClickAndLook(player, "ButtonGoOn");
    }

    private static void ClickAndLook(TimedPlayer player, params string[] paths)
    {
        foreach (var path in paths)
        {
            player.Click(path);
            player.Watch(SecondsToLook);
        }
    }

    /// <summary>
    /// The 0.75 s watched here count for no figure, since the next Open or Measure begins by
    /// dropping them.
    /// </summary>
    private static void BackToLobby(TimedPlayer player)
    {
        UIManager.CloseUIPanelLobby();
        UIManager.UpdateOnTop();
        player.Watch(SecondsToLook / 2);
    }

    /// <summary>The frames up to the screen's first picture are told, but held against no limit.</summary>
    private static void Open<T>(TimedPlayer player, string name, Action open) where T : UIPanelBase
    {
        // Without this, frames from before the opening could be taken for the screen's own.
        player.TakeFrames();
        open();
        player.WaitUntil(UIManager.IsOpen<T>);
        // The last frame before the wait ended is the one after which the panel was found open. At
        // least one frame must have been played since the list was emptied, or the index throws.
        var first = player.TakeFrames()[^1];

        Measure(player, name, () => player.Watch(SecondsToLook));
        Figure.Note($"its first picture: {first.MainThread:0} ms of the main thread, {first.Clock:0} ms by the clock");
    }

    /// <summary>
    /// The action must play at least one frame, or Max throws on an empty list. Frames of 12, 48
    /// and 30 ms give a figure of 48, which is within the limit.
    /// </summary>
    private static void Measure(TimedPlayer player, string name, Action play)
    {
        player.TakeFrames();
        play();
        var frames = player.TakeFrames();

        Figure.AtMost($"{name}, longest frame of the main thread", frames.Max(frame => frame.MainThread), MostMilliseconds, "ms");
        Figure.AtMost($"{name}, longest frame by the clock", frames.Max(frame => frame.Clock), MostMilliseconds, "ms");
    }
}
