/*
 * Raises an actor's rank by giving the shared rank panel the actor's growth target and gold
 * prices, and moves on to the next step when the server accepts.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

public sealed class UIActorRankUp : UIRankUpBase
{
    public const string Address = "AddressableBundle/UI/UIActorRank/UIActorRank" + Template.Extension;

    public static void Open(uint baseId) => UIManager.OpenUIPanel<UIActorRankUp>(Address, panel => panel.SetData(baseId));

    public void SetData(uint baseId)
    {
        _textNextBreakLv.Color = UITools.ColorOf(GlobalDefine.ColorModify);
        SetTarget(new ActorGrowth(baseId));
    }

    /// <summary>
    /// The price is looked up by the rank to be reached, not the present one.
    /// </summary>
    protected override int GetCostGold(uint rank) => GoldPrices.OfActorRank(GameDataManager.Records, rank);

    [RegistProtoEvent(eMsgID.eMsg_Actor_RankUp_SC)]
    private void ProcesseActorRankUpSc(Actor_RankUp_SC reply)
    {
        if (!UIHint.Refused(reply.ErrCode)) ShowNextStep();
    }
}
