/*
 * Sorts the logged draws into their pools and lists the rewards of the pool picked in the
 * dropdown. OnStart shows what LogicGacha holds already and requests the log; a successful reply
 * runs InitData again. InitData rebuilds _options and _dictLogData together, and ChangePoolLogs
 * then flattens one pool's draws into _curRewardLogs, from which the list's cells are filled by
 * index.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>What the player has drawn, pool by pool, the newest first.</summary>
public sealed class UIGachaHistory : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIGacha/UIGachaHistory" + Template.Extension;

    /// <summary>
    /// In the order of the dropdown, whose index is used here directly. Each Group is also a key of
    /// _dictLogData.
    /// </summary>
    private readonly List<(int Group, string Name)> _options = [];
    /// <summary>
    /// Keyed by the Group of the configuration row, not by the draw's LotteryId, since several rows
    /// may share a group.
    /// </summary>
    private readonly Dictionary<int, List<LotteryLogData>> _dictLogData = [];
    /// <summary>
    /// One entry for each reward, so a draw with ten rewards appears ten times with the same Draw.
    /// </summary>
    private readonly List<(ItemEx Reward, LotteryLogData Draw)> _curRewardLogs = [];

    [Bound] private Button _btnClose = null!;
    [Bound] private Dropdown _dropdownGachaGroup = null!;
    [Bound] private RecyclingList _scrollViewLogs = null!;
    [Bound] private SceneObject _bgEmpty = null!;

    private static LogicGacha Gacha => LogicGacha.Instance;

    private static string StrUnknown => UITools.GetLocalizeText("ui_general_23");

    private static string StrActor => UITools.GetLocalizeText("ui_main_9");

    private static string StrWeapon => UITools.GetLocalizeText("ui_main_18");

    public static void OpenGachaHistory() => UIManager.OpenUIPanel<UIGachaHistory>(Address);

    protected override void OnCreate()
    {
        _scrollViewLogs.SetFill<UIGachaListCell>(OnLogCellRefresh);
        _btnClose.Clicked += Close;
        _dropdownGachaGroup.Changed += ChangePoolLogs;
    }

    protected override void OnStart()
    {
        InitData();
        Gacha.SendLotteryLogRequest();
    }

    /// <summary>The pools on offer come first, then those that only the history still knows.</summary>
    private void InitData()
    {
        if (Gacha.GachaGroups.Count == 0) return;

        _options.Clear();
        _dictLogData.Clear();
        foreach (var groupID in Gacha.GachaGroupIds)
        {
            // The indexer throws on an unknown key, so every id in GachaGroupIds must have its
            // entry in GachaGroups.
            if (Gacha.GachaGroups[groupID].first.Row() is { } row) AddPool(row);
        }

        // Nothing is sorted here: the draws keep the order of Gacha.Logs within their pool. A draw
        // whose configuration row is missing is left out.
        foreach (var draw in Gacha.Logs ?? [])
        {
            if (GameDataManager.GetData<CDatasetGacha_configData>(draw.LotteryId) is not { } row) continue;

            // Makes sure that the group has a list before the next line indexes it.
            AddPool(row);
            _dictLogData[row.Group].Add(draw);
        }

        _dropdownGachaGroup.SetEntries(_options.Select(static option => option.Name));
        _dropdownGachaGroup.SetSilently(0);
        // Loads the list explicitly, without relying on Changed after a silent selection. Each
        // refill thus returns to the first pool.
        ChangePoolLogs(0);
    }

    private void AddPool(in CDatasetGacha_configData row)
    {
        // Only the first row of a group adds an option. If two rows share group 7, the dropdown
        // has one entry with the first row's name, and the draws of both go into its list.
        if (_dictLogData.TryAdd(row.Group, [])) _options.Add((row.Group, UITools.GetLocalizeText(row.Name)));
    }

    private void ChangePoolLogs(int index)
    {
        // Covers the call with 0 from InitData when no pool was added.
        if (index >= _options.Count) return;

        _curRewardLogs.Clear();
        foreach (var draw in _dictLogData[_options[index].Group])
            _curRewardLogs.AddRange(draw.Rewards.Select(reward => (reward, draw)));

        _scrollViewLogs.Count = _curRewardLogs.Count;
        _scrollViewLogs.ScrollTo(0);
        _bgEmpty.Active = _curRewardLogs.Count == 0;
    }

    private void OnLogCellRefresh(UIGachaListCell cell, int index)
    {
        var (reward, draw) = _curRewardLogs[index];
        if (GameDataManager.GetData<CDatasetItemData>(reward.Id) is not { } item)
        {
            // Cells are reused while scrolling, so the columns have to be emptied or they would
            // show another reward's texts.
            cell.SetData([], isUp: false);
            return;
        }

        var kind = (eItemTransformType)item.TransformType switch
        {
            eItemTransformType.Weapon => StrWeapon,
            eItemTransformType.Actor => StrActor,
            _ => StrUnknown,
        };
        var time = LotteryExtension.LocalTimeText((long)draw.Timestamp);
        cell.SetData([kind, UITools.GetLocalizeText(item.Name), time], isUp: false);
    }

    [RegistProtoEvent(eMsgID.eMsg_Quel_Lottery_Log_SC)]
    private void ReceiveLotteryLogSc(Quel_Lottery_Log_SC reply)
    {
        if (!UIGacha.Failed(reply.ErrCode, nameof(ReceiveLotteryLogSc))) InitData();
    }
}
