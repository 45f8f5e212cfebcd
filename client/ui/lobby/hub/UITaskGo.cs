namespace LanternDrift.Client;

/// <summary>Names the main task that is next, and jumps to the screen where it is done, or where its reward waits.</summary>
public sealed class UITaskGo : UICommonBase
{
    [Bound] private Label _textHeading = null!;
    [Bound] private Label _textTaskTarget = null!;
    [Bound] private Button _btnTaskGo = null!;
    [Bound] private Button _btnTaskGo2 = null!;

    private int _TaskShortId;
    private bool _isRewardWaiting;

    public void UpdateTask()
    {
        // The store is in the order of the ids, and the first of equals wins.
        var next = LogicTask.Instance.MainDataMgr.All
            .Where(static task => task.Status == eTaskStatus.eTaskStatus_Accept)
            .Select(static task => GameDataManager.GetData<CDatasetTask_mainData>(task.TaskId))
            .Where(static row => row is { Order: not 0 })
            .MinBy(static row => row!.Value.Order);

        _TaskShortId = next?.ID ?? 0;

        // A finished task holds back the next of its chain until its reward is claimed.
        var hasRewards = LogicTask.Instance.MainDataMgr.All.Any(static task => task.Status == eTaskStatus.eTaskStatus_Complete);
        _isRewardWaiting = hasRewards && next is null;

        var leadsSomewhere = _isRewardWaiting || next is { Redirection: not 0 };
        _btnTaskGo.SetActive(leadsSomewhere);
        _btnTaskGo2.Interactable = leadsSomewhere;

        var hasBoth = hasRewards && next is not null;
        _textHeading.Text = UITools.GetLocalizeText(hasBoth ? "label_lobby_task_rewards" : "label_lobby_task");
        _textTaskTarget.Text = next is { } row
            ? TaskName.Get(row.ConditionType, row.Name, row.ConditionValue, row.ConditionCount)
            : UITools.GetLocalizeText(_isRewardWaiting ? "label_lobby_reward_waits" : "ui_main_7");
    }

    public void OnBtnTaskGo()
    {
        if (!_btnTaskGo.IsActive()) return;

        if (_isRewardWaiting)
            UITask.Open(eTaskType.eTaskType_NewMain, 0);
        else if (GameDataManager.GetData<CDatasetTask_mainData>(_TaskShortId) is { } row)
            RedirectionUI.Go((GlobalEnum.eUIType)row.Redirection, row.RedirectionValue);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnTaskGo.Clicked += OnBtnTaskGo;
        _btnTaskGo2.Clicked += OnBtnTaskGo;
    }

    [RegistProtoEvent(eMsgID.eMsg_Task4MainList_SC)]
    private void ProcesseTask4MainListSc(Task4MainList_SC reply) => UpdateTask();

    [RegistProtoEvent(eMsgID.eMsg_Task4MainList_PC)]
    private void ProcesseTask4MainListPc(Task4MainList_PC push) => UpdateTask();

    [RegistProtoEvent(eMsgID.eMsg_Task4MainReward_SC)]
    private void ProcesseTask4MainRewardSc(Task4MainReward_SC reply) => UpdateTask();
}
