using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The rankings of the running activities, and the button that collects their rewards from the mail.</summary>
[UITypeArribute(eUIType.UIRank)]
public sealed partial class UIRank : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIRank/UIRank" + Template.Extension;

    private readonly Dictionary<uint, ActivityRankData> _activityRankDataDic = [];

    [Bound] private Button _btnReturn = null!;
    [Bound] private Button _btnRewards = null!;
    [Bound] private List<Toggle> _toggleTabList = [];
    [Bound] private RecyclingList _scrollView = null!;
    [Bound] private RankItemMy _rankItemMy = null!;

    /// <summary>What stands in the place of a list without rows.</summary>
    [Bound] private SceneObject _bgEmpty = null!;

    private uint _selectActivityId;
    private ulong _selectActivityGuid;

    /// <summary>In the order of the tabs.</summary>
    private IReadOnlyList<uint> _activityIdList = [];

    private static LogicDataActivity Activities => LogicActivity.Instance.DataMgr;

    private ActivityRankData? Selected => _activityRankDataDic.GetValueOrDefault(_selectActivityId);

    /// <param name="type">The first activity of this type is chosen; with None, the first of all.</param>
    public static void Open(eOperationType type = eOperationType.None) =>
        UIManager.OpenUIPanel<UIRank>(Address, panel => panel.SetData(type, 0));

    /// <summary>Fetches the chosen ranking anew.</summary>
    /// <param name="activityId">Holds over the type; 0 for none.</param>
    public void SetData(eOperationType type, uint activityId)
    {
        _activityRankDataDic.Clear();

        var ranked = Activities.All.Where(IsRanked).ToList();
        if (activityId == 0) activityId = ranked.Find(activity => activity.OperationType == type)?.Data.ActivityId ?? 0;
        SetData([.. ranked.Select(static activity => activity.Data.ActivityId)], activityId);
    }

    /// <param name="selectId">The first of the list takes the place of one that isn't in it.</param>
    public void SetData(IReadOnlyList<uint> activityIds, uint selectId)
    {
        _activityIdList = activityIds;
        foreach (var id in activityIds)
            _activityRankDataDic.TryAdd(id, new ActivityRankData(id));

        _rankItemMy.SetActive(activityIds.Count > 0);
        if (activityIds.Count > 0)
        {
            Select(activityIds.Contains(selectId) ? selectId : activityIds[0]);
            return;
        }

        // The last activity may end while its ranking is on show.
        UpdateUIToggle();
        ShowRows(0);
    }

    protected override void OnCreate()
    {
        _btnReturn.Clicked += Close;
        _btnRewards.Clicked += static () => LogicMail.Instance.ExtractAllAndRemove(eMailType.eMailType_System);
        _scrollView.SetFill<RankItem>((row, index) => row.SetData(_selectActivityId, (uint)index + 1));
        _rankItemMy.Clear();
        UpdateUIToggle();
        UpdateRewards();
    }

    /// <summary>The login has emptied the store of what was fetched.</summary>
    protected override void OnLoggedInAgain() => SetData(eOperationType.None, _selectActivityId);

    private static bool IsRanked(ActivityData activity) =>
        activity.OperationType is >= eOperationType.RankStart and <= eOperationType.RankEnd;

    /// <summary>A tab has a caption for each of its states.</summary>
    private static void ShowTabState(Toggle tab, bool on, string caption)
    {
        if (tab.SceneObject.Find("TextOn")?.Get<Label>() is not { } textOn) return;
        if (tab.SceneObject.Find("TextOff")?.Get<Label>() is not { } textOff) return;

        textOn.SetActive(on);
        textOff.SetActive(!on);
        textOn.Text = caption;
        textOff.Text = caption;
    }

    private void Select(uint activityId)
    {
        _selectActivityId = activityId;
        if (Activities.GetById(activityId) is not { } activity) return;

        _selectActivityGuid = activity.Data.Guid;
        UpdateData();
    }

    private void UpdateUIToggle()
    {
        foreach (var (index, tab) in _toggleTabList.Index())
        {
            var activity = index < _activityIdList.Count ? Activities.GetById(_activityIdList[index]) : null;
            tab.SetActive(activity is not null);
            if (activity is not null) SetUpTab(tab, activity);
        }
    }

    private void SetUpTab(Toggle tab, ActivityData activity)
    {
        var activityId = activity.Data.ActivityId;
        var isSelected = activityId == _selectActivityId;
        var caption = UITools.GetLocalizeText(activity.GetNameKey());

        tab.SetSilently(isSelected);
        ShowTabState(tab, isSelected, caption);
        tab.ClearListeners();
        tab.Changed += on =>
        {
            ShowTabState(tab, on, caption);
            if (on && activityId != _selectActivityId) Select(activityId);
        };
    }

    private void UpdateUIList()
    {
        if (Selected is not { } ranking) return;

        var count = LogicRank.Instance.GetRankSize(ranking.ActivityId);
        var isListed = ranking.MyRank != 0 && ranking.MyRank <= count;
        ShowRows(count);
        _scrollView.ScrollTo(isListed ? (int)ranking.MyRank - 1 : 0);
    }

    private void ShowRows(int count)
    {
        _scrollView.Count = count;
        _bgEmpty.Active = count == 0;
    }

    private void UpdateMyRank()
    {
        if (Selected is not { } ranking) return;

        var player = LogicPlayer.Instance;
        var level = player.GetAttr(eAttrID.eAttrID_Level);
        _rankItemMy.SetData(ranking.ActivityId, ranking.MyRank, player.PlayerInfo?.Name ?? "", level, ranking.MyScore);
    }

    private void UpdateRewards() => _btnRewards.Interactable = LogicMail.Instance.HasRewards();

    [RegistProtoEvent(eMsgID.eMsg_NewActivity_PC)]
    private void ProcesseNewActivityPc(NewActivity_PC push)
    {
        if (push.Activity is not null) SetData(eOperationType.None, _selectActivityId);
    }

    [RegistProtoEvent(eMsgID.eMsg_ActivityUpdate_PC)]
    private void ProcesseActivityUpdatePc(ActivityUpdate_PC push)
    {
        if (push.Activity is not null) SetData(eOperationType.None, _selectActivityId);
    }

    [RegistProtoEvent(eMsgID.eMsg_DelActivity_PC)]
    private void ProcesseDelActivityPc(DelActivity_PC push)
    {
        if (push.Guid != 0) SetData(eOperationType.None, push.Guid == _selectActivityGuid ? 0 : _selectActivityId);
    }

    [RegistProtoEvent(eMsgID.eMsg_MailNew_PC)]
    private void ReceiveMailNewPc(MailNew_PC push) => UpdateRewards();

    [RegistProtoEvent(eMsgID.eMsg_MailExtract_SC)]
    private void ReceiveMailExtractSc(MailExtract_SC reply) => UpdateRewards();

    [RegistProtoEvent(eMsgID.eMsg_MailRemove_SC)]
    private void ReceiveMailRemoveSc(MailRemove_SC reply) => UpdateRewards();
}
