/*
 * Keeps the ids of the item on show and draws its parts from the item's row, which is looked up
 * anew for each part. SetData redraws everything, while UpdateAmount and SetRedirection redraw one
 * part, for a caller that knows what changed. OnUpdate redraws the time that is left at a fixed
 * interval. The find button follows the row's access, whose unlock condition SetData has already
 * sent for.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Describes one item in the bag and in the tip, and leads to where it is found.</summary>
public sealed class UIItemInfo : Component
{
    private readonly UnlockComponent _unlockComponent = new();

    [Bound] private Image _imgIcon = null!;
    [Bound] private Image _imgFrame = null!;

    /// <summary>The first is for rarity 1.</summary>
    [Bound] private List<Picture> _spriteFrameList = [];

    [Bound] private Label _textItemName = null!;
    [Bound] private Label _textItemCount = null!;
    [Bound] private Label _textItemDescription = null!;
    [Bound] private Image _imgClock = null!;
    [Bound] private Label _textRemainTime = null!;
    [Bound] private SceneObject _bgSource = null!;
    [Bound] private Button _btnFind = null!;
    [Bound] private Label _btnFindText = null!;

    /// <summary>Real seconds between two redraws of the time that is left.</summary>
    [Bound] private float _remainTimeUpdateInterval = 1;

    private uint _baseId;
    private ulong _guid;
    private bool _showRedirection;
    private float _remainTimeWaitUpdateTime;

    private static LogicDataMgrItem Bag => LogicItem.Instance.DataMgr;

    private CDatasetItemData? Row => GameDataManager.GetData<CDatasetItemData>((int)_baseId);

    /// <param name="itemGuid">0 for the kind, not one stack of it.</param>
    public void SetData(ulong itemGuid, uint itemBaseId)
    {
        _guid = itemGuid;
        _baseId = itemBaseId;
        UpdateBaseInfo();
        UpdateAmount();
        UpdateRemainTime();
        UpdateRedirection();
        UpdateAccessUnlock();
    }

    /// <summary>
    /// The choice outlasts SetData, which draws the next item's source by the same flag.
    /// </summary>
    public void SetRedirection(bool showRedirection)
    {
        _showRedirection = showRedirection;
        UpdateRedirection();
    }

    public void UpdateAmount()
    {
        if (Row is not { } item) return;

        // An item that turns into something else, or has no category, shows no count.
        var isKeptInBag = item.TransformType == 0 && item.Category != 0;
        _textItemCount.SetActive(isKeptInBag);
        if (!isKeptInBag) return;

        // A stack that has gone counts as 0.
        var count = _guid == 0 ? Bag.GetAmountByBaseId(_baseId) : Bag.GetByGuid(_guid)?.Amount ?? 0;
        _textItemCount.Text = UITools.GetLocalizeText("ui_general_11", count);
    }

    public void OnFind()
    {
        if (Row is { } item) GoButton.FollowAccess(item.AccessUnlock, item.Access);
    }

    protected override void OnCreate() => _btnFind.Clicked += OnFind;

    protected override void OnUpdate()
    {
        // Unscaled time keeps the redraws coming at the same pace when the game is slowed or
        // paused.
        _remainTimeWaitUpdateTime += Time.UnscaledDelta;
        if (_remainTimeWaitUpdateTime < _remainTimeUpdateInterval) return;

        _remainTimeWaitUpdateTime = 0;
        UpdateRemainTime();
    }

    private void UpdateBaseInfo()
    {
        if (Row is not { } item) return;

        _textItemName.Text = UITools.GetLocalizeText(item.Name);
        _textItemDescription.Text = UITools.GetLocalizeText(item.Description);
        UITools.SetRawImage(_imgIcon, item.Icon, hideWhenFailed: true);
        // Rarity counts from 1 and the list from 0, so rarity 3 takes entry 2. Rarity 0 or one
        // past the end takes the first frame, so the list needs at least one entry.
        _imgFrame.Picture = _spriteFrameList.ElementAtOrDefault(item.Rarity - 1) ?? _spriteFrameList[0];
    }

    private void UpdateRemainTime()
    {
        var lifeSeconds = Row?.ExistenceTime ?? 0;
        _imgClock.SetActive(lifeSeconds != 0);
        if (lifeSeconds == 0) return;

        var end = GetMeritEnd();
        // With an end of 5000 and a server time of 4400, 600 seconds are shown. Without an end,
        // the row's whole lifetime is shown and doesn't count down.
        _textRemainTime.Text = UITools.GetCountdownText(end == 0 ? lifeSeconds : end - MainSystem.Instance!.GetServerTime());
    }

    /// <summary>Merit goes when the tasks that gave it make way for new ones. 0 for everything else.</summary>
    private long GetMeritEnd()
    {
        var isDaily = _baseId == GameDataManager.GetVarInt(eVarIntKey.Task_Daily_ItemID);
        var isWeekly = _baseId == GameDataManager.GetVarInt(eVarIntKey.Task_Weekly_ItemID);
        if (!isDaily && !isWeekly) return 0;

        // A closing time of 0 reads as no end to the caller.
        return LogicTask.Instance.DataMgr.GetClosingTime(isDaily ? eTaskType.eTaskType_NewDaily : eTaskType.eTaskType_Weekly);
    }

    private void UpdateRedirection()
    {
        // Off first, so that it stays hidden on the early return, whether for the flag, a missing
        // row or an empty access.
        _bgSource.Active = false;
        if (!_showRedirection || Row is not { Access.IsEmpty: false } item) return;

        _bgSource.Active = true;
        _btnFindText.Text = UITools.GetLocalizeText(item.Source);
    }

    /// <summary>Asks the server now, so that the answer is there when the player taps the find button.</summary>
    private void UpdateAccessUnlock()
    {
        // The component serves one item after another, so the former item's condition goes before
        // the new one is added.
        _unlockComponent.Clear();
        if (Row is not { } item) return;

        _unlockComponent.Add(item.AccessUnlock);
        _unlockComponent.RequestData();
    }
}
