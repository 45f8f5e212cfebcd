namespace LanternDrift.Client;

/// <summary>The popup of rewards. It has no template yet: it only leaves a line in the log.</summary>
public sealed class UIReward : UIPanelBase
{
    public static void ShowReward(IEnumerable<Item> items, string titleKey) =>
        ShowReward(items.Select(item => new ItemEx { Id = item.Id, Num = item.Num }), titleKey);

    public static void ShowReward(IEnumerable<ItemEx> items, string titleKey) =>
        Log.Info($"Popup: {titleKey} {string.Join(", ", items.Select(item => $"{item.Num} of {item.Id}"))}");
}
