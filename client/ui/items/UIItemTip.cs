/*
 * Shows one item's details by handing its guid and base id to a UIItemInfo, which does the
 * drawing. Open passes UIManager a callback that sets the data first and the redirection after it.
 * While the panel exists, a reply to an item use refreshes the amount, and both of its buttons
 * close it.
 */
namespace LanternDrift.Client;

/// <summary>Describes one item, over whatever screen its cell was tapped on.</summary>
public sealed class UIItemTip : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIItem/UIItemTip" + Template.Extension;

    [Bound] private UIItemInfo _uiItemInfo = null!;
    [Bound] private Button _btnReturn = null!;
    [Bound] private Button _btnOutside = null!;

    private ulong _guid;
    private uint _baseId;

    /// <param name="itemGuid">0 for the kind, not one stack of it.</param>
    public static void Open(ulong itemGuid, uint itemBaseId, bool showRedirection = false) =>
        UIManager.OpenUIPanel<UIItemTip>(Address, tip =>
        {
            tip.SetData(itemGuid, itemBaseId);
            tip.SetRedirection(showRedirection);
        });

    public void SetData(ulong itemGuid, uint itemBaseId)
    {
        _guid = itemGuid;
        _baseId = itemBaseId;
        _uiItemInfo.SetData(_guid, _baseId);
    }

    public void SetRedirection(bool showRedirection) => _uiItemInfo.SetRedirection(showRedirection);

    protected override void OnCreate()
    {
        _btnReturn.Clicked += Close;
        _btnOutside.Clicked += Close;
    }

    [RegistProtoEvent(eMsgID.eMsg_ItemUse_SC)]
    private void ProcessItemUseSc(ItemUse_SC reply)
    {
        // A refused use leaves the shown amount alone. Otherwise only the amount is refreshed, for
        // the item that SetData chose.
        if (!UIHint.Refused(reply.ErrCode)) _uiItemInfo.UpdateAmount();
    }
}
