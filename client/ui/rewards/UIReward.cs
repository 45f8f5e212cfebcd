namespace LanternDrift.Client;

/// <summary>What the player has just received, equal items in one cell. A second call replaces the first one's items.</summary>
public sealed class UIReward : UIRewardBase
{
    public const string Address = "AddressableBundle/UI/UIReward/UIReward" + Template.Extension;

    public static void ShowReward(IEnumerable<Item> items, string textTitleKey) =>
        Open([.. items.Select(ItemAmount.Of)], textTitleKey);

    public static void ShowReward(IEnumerable<ItemEx> itemExs, string textTitleKey) =>
        Open([.. itemExs.Select(ItemAmount.Of)], textTitleKey);

    public static void ShowReward(IEnumerable<int>? itemArray, IEnumerable<int>? countArray, string textTitleKey) =>
        Open([.. ItemAmount.Pairs(itemArray, countArray)], textTitleKey);

    protected override void OnExit()
    {
        // The back key reaches a button that lies flat, too.
        if (!_exit.Interactable) return;

        _exit.Interactable = false;
        base.OnExit();
    }

    private static void Open(ItemAmount[] items, string textTitleKey) =>
        UIManager.OpenUIPanelHeld<UIReward>(Address, popup => popup.Present(items, summing: true, textTitleKey));
}
