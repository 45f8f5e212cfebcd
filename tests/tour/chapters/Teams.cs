/*
 * Pictures the team, the picker for a seat and the swap of a weapon, first with the keeper's own
 * and then with the spare one chosen. Back returns to the team screen, where ButtonNext leads on.
 */
namespace LanternDrift.Tests.Tour;

/// <summary>Who sits in the boat, and what each carries.</summary>
internal static class Teams
{
    private const ulong SpareBlade = 22;

    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        visit.Tap("ButtonTeam", "team");
        visit.Peek("Member2", "team-picker");

        visit.Tap("Member1/ButtonWeapon", "weapon-swap-own");
        Armoury.TapWeapon(visit, SpareBlade);
        visit.Picture("weapon-swap");
        visit.Back();

        visit.Tap("ButtonNext", "team-free");
    }
}
