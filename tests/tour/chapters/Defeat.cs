/*
 * Loses a battle on purpose and pictures the way there and the result. OpenHardStory must run
 * before the login: it clears the stages up to 204, which come before the one that Walk plays.
 */
namespace LanternDrift.Tests.Tour;

/// <summary>Two beginners set out on the hardest voyage, and stand still.</summary>
internal static class Defeat
{
    private const int HardestStage = 205;

    public static void OpenHardStory(SavedPlayer player)
    {
        player.ClearedStages = [.. Voyages.NormalStory, 201, 202, 203, 204];
        // Two keepers take seats, and the 0 leaves the third one empty.
        player.Teams[0].Seats = [KeeperSteps.Dindle, KeeperSteps.Tibba, 0];
    }

    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        visit.OnMapOf(HardestStage);
        visit.Picture("stage-map-hard");
        visit.Tap("ButtonSetOut", "weak-team");
        // A plain Click, without the rest that Tap adds, because Lose begins by waiting for the
        // battle.
        visit.Click(Hand.FindText(Voyages.Text("ui_section_10")));

        new Fight(visit).Lose();
        visit.Picture("defeat");
        visit.Tap("ButtonRetreat");
        visit.Await<UISection>();
    }
}
