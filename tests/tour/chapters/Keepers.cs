/*
 * Goes from the list of keepers into one keeper after another and pictures the pages and the ways
 * to grow. Each step starts on the list, where it taps a card, and must return there, so its Back
 * calls have to match the panels it leaves open. Peek goes back by itself and needs no further
 * Back.
 */
using static LanternDrift.Tests.KeeperSteps;

namespace LanternDrift.Tests.Tour;

/// <summary>The list of keepers, one keeper's pages, and every way to grow.</summary>
internal static class Keepers
{
    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        visit.Tap("ButtonKeepers", "keepers");
        visit.Peek("ButtonFilter", "keeper-filter");

        // Reading comes before raising because both use Emri: the pages are pictured with the
        // level she has before the level-up.
        ReadPages(visit);
        RaiseLevel(visit);
        RaiseRank(visit);
        TrainSkill(visit);
        Evolve(visit);
        // The chapter ends here, so nothing leads back to the list.
        visit.Tap(Card(Ilvane), "keeper-not-met");
    }

    private static void ReadPages(Visit visit)
    {
        visit.Tap(Card(Emri), "keeper-info");
        visit.Peek("ButtonDetails", "keeper-attributes");
        visit.Tap("TabWeapon", "keeper-weapon");
        visit.Tap("TabGear", "keeper-gear");
        visit.Tap("TabStory", "keeper-story");
        visit.Back();
    }

    private static void RaiseLevel(Visit visit)
    {
        visit.Tap(Card(Emri));
        visit.Tap("ButtonLevelUp");
        visit.Tap("Picker3", "keeper-level-up");
        visit.Tap("ButtonOK");
        visit.PictureAfter(1, "level-up-popup");
        visit.ClosePopups();
        // One Back leaves the level-up panel and the next the keeper's page. The popup has to be
        // closed first, or it would take one of them.
        visit.Back();
        visit.Back();
    }

    private static void RaiseRank(Visit visit)
    {
        visit.Tap(Card(Fenlo));
        visit.Peek("ButtonRankUp", "keeper-rank-up");
        visit.Back();
    }

    private static void TrainSkill(Visit visit)
    {
        visit.Tap(Card(Pomlin));
        visit.Tap("TabSkills", "keeper-skills");
        visit.Peek("ButtonTrain", "keeper-skill-up");
        visit.Back();
    }

    private static void Evolve(Visit visit)
    {
        visit.Tap(Card(Tibba));
        visit.Tap("TabEvolution", "keeper-evolution");
        visit.Tap("Stage1", "keeper-evolution-stage");
        visit.Tap("ButtonEvolve");
        // Evolving shows its result in a popup, which gets a second to appear and is closed before
        // Back leaves the page.
        visit.PictureAfter(1, "keeper-evolved");
        visit.ClosePopups();
        visit.Back();
    }
}
