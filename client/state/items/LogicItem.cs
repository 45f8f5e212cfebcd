/*
 * Mirrors the server's item stacks in a guid store, which the list reply and the add, update and
 * delete pushes write to. The requests for the list and for using an item lock the screen, and
 * their reply handlers release it. The reply to a use leaves the store alone and just shows what
 * was gained.
 */
using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

/// <summary>The player's bag. After the list at login only pushes change it, also when an item is used.</summary>
public sealed class LogicItem : LogicBase<LogicItem>
{
    public LogicDataMgrItem DataMgr { get; } = new();

    public override void ResetData() => DataMgr.Clear();

    public override void RequestNetMsg() => SendGetItems();

    public void SendGetItems() => SendLocked(new GetItems_CS { ItemType = 0 });

    public void SendItemUse(ulong guid, uint num)
    {
        // A guid that isn't in the bag sends nothing and so doesn't lock the screen either, as no
        // reply would come to release it.
        if (DataMgr.GetByGuid(guid) is { } stack) SendLocked(new ItemUse_CS { ItemGuid = stack.ItemGuid, Num = num });
    }

    [RegistProtoEvent(eMsgID.eMsg_GetItems_SC)]
    private void ProcessGetItemsSc(GetItems_SC reply)
    {
        // Comes before the check of the code, or a refusal would leave the screen locked.
        Release();
        if (reply.ErrCode != eErrCode.eErrCode_Success) return;
        foreach (var stack in reply.Items)
            DataMgr.UpdateByGuid(stack.ItemGuid, stack);
    }

    [RegistProtoEvent(eMsgID.eMsg_ItemAdd_PC)]
    private void ProcessItemAddPc(ItemAdd_PC push)
    {
        if (Carries(push.Item, "Item")) DataMgr.AddByGuid(push.Item.ItemGuid, push.Item);
    }

    [RegistProtoEvent(eMsgID.eMsg_ItemUpdate_PC)]
    private void ProcessItemUpdatePc(ItemUpdate_PC push)
    {
        if (Carries(push.Item, "Item")) DataMgr.UpdateByGuid(push.Item.ItemGuid, push.Item);
    }

    [RegistProtoEvent(eMsgID.eMsg_ItemDel_PC)]
    private void ProcessItemDelPc(ItemDel_PC push) => DataMgr.DelByGuid(push.ItemGuid);

    [RegistProtoEvent(eMsgID.eMsg_ItemUse_SC)]
    private void ProcessItemUseSc(ItemUse_SC reply)
    {
        Release();
        if (reply.ErrCode == eErrCode.eErrCode_Success) UIReward.ShowReward(reply.ItemsAdded, RewardTitle);
    }
}
