namespace LanternDrift.Client;

/// <summary>What a reward can hold before it is earned: all that a drop group can give, then the fixed items.</summary>
public sealed class UIRewardReview : UIRewardBase
{
    public const string Address = "AddressableBundle/UI/UIReward/UIRewardReview" + Template.Extension;

    public static void ShowReward(int dropGroupID, IEnumerable<int>? itemArray, IEnumerable<int>? countArray, string textTitleKey)
    {
        ItemAmount[] items = [.. ItemAmount.InDropGroup(dropGroupID), .. ItemAmount.Pairs(itemArray, countArray)];
        UIManager.OpenUIPanel<UIRewardReview>(Address, popup => popup.Present(items, summing: false, textTitleKey));
    }
}
