/*
 * Pictures the draw screen's pools, rules, odds and history, then follows one tenfold draw through
 * the states of UIGacha. The steps build on each other: SendSignal returns once the finds are
 * being shown, GreetFinds clicks through them one by one, and only then do the cards appear for
 * the last picture.
 */
using static LanternDrift.Client.UIGacha;

namespace LanternDrift.Tests.Tour;

/// <summary>The pools, and a tenfold draw from its signal to its cards.</summary>
internal static class Drawing
{
    private const int Finds = 10;

    private static eGachaState State => Draws.Screen._gachaState;

    /// <summary>The next draw of the standing pools is the one that the guarantee is for.</summary>
    public static void PromiseAKeeper(SavedPlayer player) => player.DrawsToGuarantee[1] = 1;

    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        visit.Tap("ButtonDraw", "draw-pools");

        ReadAboutPools(visit);
        SendSignal(visit);
        GreetFinds(visit);
        visit.PictureAfter(3, "draw-cards");
    }

    private static void ReadAboutPools(Visit visit)
    {
        visit.Tap("ButtonDetails", "draw-rules");
        visit.Peek("TabOdds", "draw-odds");

        visit.ChoosePool(Draws.RegularPool);
        visit.PictureAfter(1, "draw-pools-plain");
        visit.Tap("ButtonHistory");
        visit.Tap("UIGachaHistory/Pool");
        // The tap before opened the list of pools; this one picks the toggle at the regular pool's
        // index in it.
        visit.Tap(Hand.Find("UIGachaHistory/Pool").GetAllInChildren<Toggle>()[Draws.RegularPool], "draw-history");
        visit.Back();
    }

    private static void SendSignal(Visit visit)
    {
        visit.Tap("UIGacha/ButtonDraw");
        visit.Tap("ButtonDot");
        visit.Tap("ButtonDash", "draw-signal");
        visit.Click("ButtonSend");

        visit.StepUntil(() => State == eGachaState.GachaStarShow);
        // The stars may move on before all ten are counted. Without the second condition the wait
        // would then look for stars in a state that no longer shows them.
        visit.StepUntil(() => KeeperSteps.CountShown(Draws.Screen, "Star") >= Finds || State != eGachaState.GachaStarShow);
        visit.PictureAfter(0.5f, "draw-stars");
        visit.StepUntil(() => State == eGachaState.GachaItemShow);
    }

    private static void GreetFinds(Visit visit)
    {
        // Newest log entry first: its rewards give one click on ButtonNext for each find.
        foreach (var find in LogicGacha.Instance.LastPlayLog![0].Rewards)
        {
            var isKeeper = GameDataManager.GetData<CDatasetItemData>(find.Id)!.Value.Actor() is not null;
            visit.StepSeconds(1.5f);
            // Ten finds give two pictures at most, the first keeper and the first weapon. A find
            // counts as a keeper when its item data has an actor.
            visit.FirstPicture(isKeeper ? "draw-keeper" : "draw-weapon");
            visit.Click("ButtonNext");
        }
    }
}
