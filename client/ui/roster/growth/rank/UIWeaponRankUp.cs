/*
 * Raises the rank of one weapon, found by its guid, by giving the shared rank panel its growth
 * target and gold prices.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

public sealed class UIWeaponRankUp : UIRankUpBase
{
    public const string Address = "AddressableBundle/UI/UIWeaponRank/UIWeaponRank" + Template.Extension;

    [Bound] private ArsenalCard _arsenalCard = null!;

    public static void Open(ulong guid) => UIManager.OpenUIPanel<UIWeaponRankUp>(Address, panel => panel.SetData(guid));

    public void SetData(ulong guid)
    {
        var weapon = new WeaponGrowth(guid);
        // Drawn only when a weapon is set; browsing ranks and accepted replies leave the card
        // alone.
        _arsenalCard.Show(weapon.BaseId);
        SetTarget(weapon);
    }

    protected override int GetCostGold(uint rank) => GoldPrices.OfWeaponRank(GameDataManager.Records, rank);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_RankUp_SC)]
    private void ProcesseWeaponRankUpSc(Weapon_RankUp_SC reply)
    {
        // A refusal keeps the step the player is looking at.
        if (!UIHint.Refused(reply.ErrCode)) ShowNextStep();
    }
}
