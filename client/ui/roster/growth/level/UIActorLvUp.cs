/*
 * Levels up an actor by handing the shared level-up panel an actor's growth target and the actor
 * experience items, and starts anew when the server accepts.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

[UITypeArribute(eUIType.UIActorLvUp)]
public sealed class UIActorLvUp : UILvUpBase
{
    public const string Address = "AddressableBundle/UI/UIActorLvUp/UIActorLvUp" + Template.Extension;

    protected override IReadOnlyList<uint> ExpItems => GlobalDefine.ActorExpItems;

    public static void Open(uint baseId) => UIManager.OpenUIPanel<UIActorLvUp>(Address, panel => panel.SetData(baseId));

    public void SetData(uint baseId) => SetTarget(new ActorGrowth(baseId));

    [RegistProtoEvent(eMsgID.eMsg_Actor_Upgrade_SC)]
    private void ProcesseActorUpgradeSc(Actor_Upgrade_SC reply)
    {
        // A refused reply leaves the player's pick as it was.
        if (!UIHint.Refused(reply.ErrCode)) ShowNextStep();
    }
}
