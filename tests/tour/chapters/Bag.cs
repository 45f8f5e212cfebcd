/*
 * Pictures the bag, the use of a box and the tip of an item that came out of it. Walk looks for
 * the same item that Pack, run before the first login, puts into the player's save.
 */
namespace LanternDrift.Tests.Tour;

/// <summary>The items, and a box that is opened.</summary>
internal static class Bag
{
    private const int Box = 2201;

    public static void Pack(SavedPlayer player) => player.SetAmount(Box, 12);

    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        visit.Tap("ButtonBag", "bag");

        visit.Tap(Armoury.Cells<UIItemIcon>().First(cell => cell.BaseId == Box).SceneObject.Parent!);
        visit.Tap("ButtonUse");
        visit.Tap("ButtonMore", "item-use");
        visit.Tap("ButtonConfirm");
        visit.StepSeconds(1);
        visit.Tap(Hand.Find<UIItemIcon>("UIReward/ItemIcon"), "item-tip");
    }
}
