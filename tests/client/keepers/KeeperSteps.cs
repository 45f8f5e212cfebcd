using LanternDrift.Server;
using static LanternDrift.Tests.Armoury;

namespace LanternDrift.Tests;

/// <summary>The way to a keeper's pages, and what they say. Keepers and weapons are those of the full first state.</summary>
internal static class KeeperSteps
{
    public const uint Emri = 101;
    public const uint Fenlo = 102;
    public const uint Pomlin = 103;
    public const uint Ilvane = 104;
    public const uint Tibba = 105;
    public const uint Borrum = 106;
    public const uint Dindle = 107;
    public const uint Hallorn = 108;

    public const int GoldId = (int)GlobalEnum.eAttrID.eAttrID_Gold;

    public static TestGame AtList(Action<SavedPlayer>? prepare = null)
    {
        var game = Enter("ButtonKeepers", prepare);
        game.StepSeconds(0.6f);
        return game;
    }

    public static TestGame AtKeeper(uint keeper, Action<SavedPlayer>? prepare = null)
    {
        var game = AtList(prepare);
        TapCard(game, keeper);
        return game;
    }

    public static void TapCard(TestGame game, uint keeper) => game.Choose(Card(keeper).SceneObject);

    public static ActorIconItem Card(uint keeper) => Cells<ActorIconItem>().Single(card => card.BaseId == keeper);

    public static SavedActor Keeper(this SavedPlayer player, uint keeper) => player.Actors.Single(each => each.BaseId == keeper);

    public static long Held(this SavedPlayer player, int itemId) => player.Bag.Find(stack => stack.ItemId == itemId)?.Amount ?? 0;

    public static void Hold(this SavedPlayer player, int itemId, long amount)
    {
        player.Bag.RemoveAll(stack => stack.ItemId == itemId);
        if (amount > 0) player.Bag.Add(new SavedStack { Guid = ++player.LastGuid, ItemId = itemId, Amount = amount });
    }

    public static bool CanPress(string button) => Hand.Find<Button>(button).Interactable;

    public static int CountShown(Component part, string name) =>
        part.SceneObject.Tree().Count(each => each.IsActiveInHierarchy && each.Name == name);

    /// <summary>The topmost attribute rows, each as "Attack 105" or, with a change, "Attack 105 110".</summary>
    public static string[] AttrLines() =>
        [.. Hand.Find("Attributes").Children.Where(row => row.Active).Select(row => string.Join(' ', TextsIn(row)))];

    public static string Red(object number) => UITools.GetColorText($"{number}", GlobalDefine.ColorRed);
}
