namespace LanternDrift.Client;

/// <summary>The items that a step costs, beside what the player has. Its template is UI/Common/CostRow.include.</summary>
public sealed class CostRow : Component
{
    [Bound] private List<UINeedItemIcon> _needItemIcons = [];

    /// <summary>Whether the player has all that is shown.</summary>
    public bool IsEnough => _needItemIcons.Where(icon => icon.SceneObject.Active).All(icon => icon.IsEnough);

    public static uint Held(uint itemId) => LogicItem.Instance.DataMgr.GetAmountByBaseId(itemId);

    /// <summary>A step whose costs are missing isn't for free: it stays shut.</summary>
    public static bool AreHeld(IReadOnlyCollection<ItemAmount> costs) =>
        costs.Count > 0 && costs.All(cost => Held(cost.Id) >= cost.Count);

    /// <summary>A tap on the cell tells where the item is found.</summary>
    public static void ShowIn(UINeedItemIcon icon, ItemAmount cost)
    {
        icon.SetData(cost.Id);
        icon.SetRedirection(true);
        icon.NeedAmount = cost.Count;
        icon.OwnAmount = Held(cost.Id);
    }

    /// <summary>Shows as many as there are cells.</summary>
    public void Show(IEnumerable<ItemAmount> costs)
    {
        _needItemIcons.ShowFirst(0);
        foreach (var (icon, cost) in _needItemIcons.Zip(costs))
        {
            icon.SetActive(true);
            ShowIn(icon, cost);
        }
    }
}
