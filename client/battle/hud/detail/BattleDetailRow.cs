using static LanternDrift.Client.LogicWorld;

namespace LanternDrift.Client;

/// <summary>What the rows of weapons and of supports share: the icon, and the level out of its top.</summary>
public abstract class BattleDetailRow : Component
{
    [Bound] private WeaponIconItem _weaponIconItem = null!;
    [Bound] private Label _textLevel = null!;

    /// <summary>Lies under the level once it is full. Red on a dark ground would look like a warning.</summary>
    [Bound] private SceneObject? _fullMark;

    private BattleSelectItemData? _battleSelectItem;

    /// <param name="item">None hides the row.</param>
    public void SetData(BattleSelectItemData? item) => _battleSelectItem = item;

    public void UpdateUI()
    {
        SceneObject.Active = _battleSelectItem is not null;
        if (_battleSelectItem is not { } item) return;
        if (LogicWorld.Instance.GetArsenalWeaponData(item.ToActor, item.WeaponGUID, item.WeaponID) is not { } entry) return;

        _weaponIconItem.ShowCarried(item.ToActor, entry.Value);
        _weaponIconItem.SetElement(0);
        _weaponIconItem.SetWeaponType(0);
        _weaponIconItem.SetEquipActor((uint)BadgeOf(item));
        _textLevel.Text = LevelText(entry.Value);
        _fullMark?.Active = entry.Value.arsenalLV == BattleRows.TopLevelOf(entry.Value.baseid);
        DrawMore(item.ToActor, entry.Value);
    }

    /// <summary>Such as "3/5", and in red at the top.</summary>
    internal static string LevelText(LogicWorld.ArsenalWeaponData entry)
    {
        var top = BattleRows.TopLevelOf(entry.baseid);
        var color = entry.arsenalLV == top ? GlobalDefine.ColorRed : GlobalDefine.ColorWhite;
        return UITools.GetColorText(UITools.GetLocalizeText("ui_general_4", entry.arsenalLV, top), color);
    }

    /// <summary>The member whose face the icon shows; 0 for none.</summary>
    protected virtual int BadgeOf(BattleSelectItemData item) => item.ToActor;

    protected virtual void DrawMore(int actorID, LogicWorld.ArsenalWeaponData entry) { }
}
