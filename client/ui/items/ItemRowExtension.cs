using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Some items only stand for a keeper or a weapon, which the player gets in their place.</summary>
public static class ItemRowExtension
{
    /// <summary>Null for an item of another kind, and for a keeper without a row.</summary>
    public static CDatasetActorData? Actor(this in CDatasetItemData item) =>
        TargetOf(item, eItemTransformType.Actor) is { } id ? GameDataManager.GetData<CDatasetActorData>(id) : null;

    /// <summary>Null for an item of another kind, and for a weapon without a row.</summary>
    public static CDatasetWeaponData? Weapon(this in CDatasetItemData item) =>
        TargetOf(item, eItemTransformType.Weapon) is { } id ? GameDataManager.GetData<CDatasetWeaponData>(id) : null;

    private static int? TargetOf(in CDatasetItemData item, eItemTransformType kind) =>
        item.TransformType == (int)kind && item.TransformItem is [> 0 and var id, ..] ? id : null;
}
