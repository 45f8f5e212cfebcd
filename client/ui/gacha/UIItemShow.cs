namespace LanternDrift.Client;

/// <summary>Presents new actors and weapons one by one. It has no template yet: it only leaves a line in the log.</summary>
public sealed class UIItemShow : UIPanelBase
{
    public static void Show(IReadOnlyCollection<ItemEx>? items, bool onlyNew, GlobalEnum.eItemTransformType filterType)
    {
        if (items is { Count: > 0 }) Log.Info($"Popup: {(onlyNew ? "new" : "any")} {filterType} among {items.Count} items");
    }
}
