/*
 * Drives the armoury screen button by button and takes a named picture at each view. Walk enters
 * the lobby, opens the weapons and then runs Grow, Evolve and TakeApart in that order, because
 * each starts from the screen the last one left.
 */
using static LanternDrift.Tests.Armoury;

namespace LanternDrift.Tests.Tour;

/// <summary>The armoury: looking, growing and taking apart. The guids are those of the full first state.</summary>
internal static class Weapons
{
    private const ulong EmrisBlade = 11;
    private const ulong AtTopLevel = 12;
    private const ulong TwinOfEmrisBlade = 16;
    private const ulong RareSpare = 18;

    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        visit.Tap("ButtonWeapons", "weapons");
        visit.Peek("ButtonFilter", "weapon-filter");
        visit.Peek("ButtonArsenal", "weapon-arsenal");

        Grow(visit);
        Evolve(visit);
        TakeApart(visit);
    }

    private static void Grow(Visit visit)
    {
        TapWeapon(visit, AtTopLevel);
        visit.Peek("ButtonRankUp", "weapon-rank-up");

        // Evolve taps its button without choosing a weapon, so this selection has to stand when
        // Grow ends.
        TapWeapon(visit, EmrisBlade);
        visit.Tap("ButtonLevelUp");
        visit.Tap("Picker2", "weapon-level-up");
        visit.Back();
    }

    private static void Evolve(Visit visit)
    {
        visit.Tap("ButtonEvolve");
        visit.Peek("ButtonFilter", "weapons-evolve-filter");
        TapWeapon(visit, TwinOfEmrisBlade);
        visit.Picture("weapons-evolve");
        // Leaves without confirming, so the twin is still there for TakeApart to pick.
        visit.Tap("ButtonLeave");
    }

    private static void TakeApart(Visit visit)
    {
        visit.Tap("ButtonTakeApart");
        visit.Peek("ButtonFilter", "take-apart-filter");
        TapWeapon(visit, TwinOfEmrisBlade);
        TapWeapon(visit, RareSpare);
        visit.Picture("take-apart");
        visit.Tap("ButtonScrap", "confirm");
    }
}
