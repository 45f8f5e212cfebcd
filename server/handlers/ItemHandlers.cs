namespace LanternDrift.Server;

internal static class ItemHandlers
{
    private const int StacksPerPacket = 1000;

    public static void AddTo(Routes routes)
    {
        routes.Read<GetItems_CS>(List);
        routes.On<ItemUse_CS>(Use);
    }

    private static GetItems_SC List(Turn turn, GetItems_CS request) =>
        turn.InPackets(turn.Player.Bag.Select(stack => stack.ToMessage()), StacksPerPacket, (stacks, _, isLast) => new GetItems_SC
        {
            ErrCode = eErrCode_Success,
            ItemType = request.ItemType,
            Items = { stacks },
            PktFlag = new PktFlag { IsLastPkt = isLast },
        });

    private static ItemUse_SC Use(Turn turn, ItemUse_CS request)
    {
        var stack = turn.Player.Bag.Find(stack => stack.Guid == request.ItemGuid) ?? throw new Refusal(eErrCode_Item_NoItem);
        if (turn.Tables.Find<CDatasetItemData>(stack.ItemId) is not { UseVar: not 0, TransformItem.IsEmpty: false } row)
            throw new Refusal(eErrCode_ItemCannotUse);
        Refusal.Unless(request.Num > 0, eErrCode_Param);

        turn.Pay(stack.ItemId, request.Num);
        var contents = turn.Grant(Inventory.Pairs(row.TransformItem, row.TransformCount, request.Num));
        return new ItemUse_SC
        {
            ErrCode = eErrCode_Success,
            ItemId = (ulong)stack.ItemId,
            Num = request.Num,
            ItemsAdded = { contents.ToMessages() },
        };
    }
}
