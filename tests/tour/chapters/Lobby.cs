/*
 * Pictures the lobby and what opens from it: energy, menu, tasks, news, ranking, settings and
 * survey, and at last a lost connection. Each step begins in the lobby and returns to it, so steps
 * can be added between the others. LoseConnection has to stay last, since it cuts the connection
 * and leaves the message open.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests.Tour;

/// <summary>The pier, and the small screens around it.</summary>
internal static class Lobby
{
    /// <summary>The main task that brings Ilvane is ready to be claimed.</summary>
    public static void EarnAKeeper(SavedPlayer player) => player.Life.Deeds["StageWon 102"] = 1;

    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        visit.Picture("lobby");

        HoldEnergy(visit);
        UseMenu(visit);
        CollectTasks(visit);
        ReadNews(visit);
        visit.Peek("ButtonRanking", "ranking");
        visit.Peek("ButtonSettings", "settings");
        AnswerSurvey(visit);
        LoseConnection(visit);
    }

    private static void HoldEnergy(Visit visit)
    {
        // The button stays pressed while the picture is taken, as Release comes only afterwards.
        visit.Press(Hand.Find("EnergyBar"));
        visit.PictureAfter(1, "lobby-energy");
        visit.Release();
    }

    private static void UseMenu(Visit visit)
    {
        visit.Tap("ButtonPlayer", "lobby-menu");
        visit.Peek("ButtonCopy", "hint");

        // The Back within Peek has left the menu, so it is opened anew for the renaming.
        visit.Tap("ButtonPlayer");
        visit.Tap("ButtonRename");
        visit.Type("Marlow Reed");
        visit.PictureAfter(0.3f, "rename");
        visit.Tap("UIInput/ButtonSubmit");
    }

    private static void CollectTasks(Visit visit)
    {
        visit.Tap("ButtonTasks", "tasks");
        visit.Tap("ButtonClaimAll");
        visit.PictureAfter(1, "reward");
        visit.ClosePopups();

        visit.Tap("TabWeekly", "tasks-weekly");
        visit.Tap("TabEvent", "tasks-event");
        visit.Tap("TabMain", "tasks-main");
        visit.Tap(TaskRow(1).Part("ButtonPreview"), "reward-preview");
        visit.Back();

        // Row 0 is claimed for the new keeper, which relies on the deed that EarnAKeeper has
        // written into the save. Row 1 above is only previewed.
        visit.Tap(TaskRow(0).Part("ButtonClaim"));
        visit.PictureAfter(1, "new-keeper");
        visit.ClosePopups();
        visit.Back();
    }

    /// <summary>
    /// Rows count from 0, and the row must have a cell in the list at that moment.
    /// </summary>
    private static SceneObject TaskRow(int index) => Hand.Find<RecyclingList>("TaskList").CellAt(index)!;

    private static void ReadNews(Visit visit)
    {
        visit.Tap("ButtonMenu");
        visit.Tap("MenuNews", "news");
        visit.Tap("ButtonNext", "news-2");
        visit.Tap("ButtonNext", "news-3");
        // The last page has been pictured; this tap leaves the news, so no Back follows.
        visit.Tap("ButtonNext");
    }

    private static void AnswerSurvey(Visit visit)
    {
        SDKManager.Instance!.TesselSDKProvider.RequestAppSurvey();
        visit.StepUntil(() => SurveyPanel.IsShown);
        visit.PictureAfter(1, "survey");
        visit.Back();
    }

    private static void LoseConnection(Visit visit)
    {
        visit.Tap("ButtonDraw");
        // The order counts. The draw screen opens while the server still answers, the stall then
        // keeps the draw's request hanging so that the waiting sign appears, and the cut turns the
        // waiting into the message of a lost connection.
        visit.Faults.Stall();
        visit.Click("ButtonDrawOne");
        visit.StepUntil(() => Voyages.Shows("Waiting"));
        visit.PictureAfter(0.5f, "waiting");

        visit.Faults.CutNow();
        visit.StepUntil(UIManager.IsOpen<UIConfirm>);
        visit.PictureAfter(1, "connection-lost");
    }
}
