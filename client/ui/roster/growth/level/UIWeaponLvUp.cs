/*
 * Levels up one weapon, found by its guid, by giving the shared level-up panel its growth target
 * and the weapon experience items.
 */
namespace LanternDrift.Client;

public sealed class UIWeaponLvUp : UILvUpBase
{
    public const string Address = "AddressableBundle/UI/UIWeaponLvUp/UIWeaponLvUp" + Template.Extension;

    [Bound] private ArsenalCard _arsenalCard = null!;

    protected override IReadOnlyList<uint> ExpItems => GlobalDefine.WeaponExpItems;

    public static void Open(ulong guid) => UIManager.OpenUIPanel<UIWeaponLvUp>(Address, panel => panel.SetData(guid));

    public void SetData(ulong guid)
    {
        var weapon = new WeaponGrowth(guid);
        // Drawn only when a weapon is set; an accepted level-up redraws the rest but not the card.
        _arsenalCard.Show(weapon.BaseId);
        SetTarget(weapon);
    }

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Upgrade_SC)]
    private void ProcesseWeaponUpgradeSc(Weapon_Upgrade_SC reply)
    {
        if (!UIHint.Refused(reply.ErrCode)) ShowNextStep();
    }
}
