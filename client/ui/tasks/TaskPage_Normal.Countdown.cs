namespace LanternDrift.Client;

// The time until the category closes, and the request for the tasks that come after it.
public sealed partial class TaskPage_Normal
{
    /// <summary>The pause after a reply that has brought no later closing time.</summary>
    private const float SecondsBetweenListRequests = 15;

    [Bound] private Label _textCountdown = null!;

    /// <summary>In seconds.</summary>
    [Bound] private float _countdownInterval = 1;

    /// <summary>In seconds of server time; 0 for a category that doesn't close.</summary>
    private long _countdownCloseTime;

    private Timer? _timerCountdown;
    private bool _awaitsLists;
    private double _nextListRequestTime;

    protected override void OnCreate()
    {
        _timerCountdown = new Timer(_ => UpdateCountdown(), _countdownInterval, loop: -1);
        _timerCountdown.Start();
    }

    protected override void OnDestroy()
    {
        _timerCountdown?.Stop();
        _timerCountdown = null;
    }

    private void UpdateCountdownCloseTime()
    {
        var isEvent = _taskSort_Normal.TargetType == eTaskType.eTaskType_StageActivity;
        if (isEvent && LogicActivity.Instance.DataMgr.GetStageActivity() is { Data.EndTime: not 0 } activity)
        {
            _countdownCloseTime = (long)activity.Data.EndTime;
            return;
        }

        _countdownCloseTime = LogicTask.Instance.DataMgr.GetClosingTime(_taskSort_Normal.TargetType);
    }

    private void UpdateCountdown()
    {
        if (!SceneObject.Active || MainSystem.Instance is not { } system) return;

        var closes = _countdownCloseTime > 0;
        _textCountdown.SetActive(closes);
        if (!closes) return;

        var remain = _countdownCloseTime - system.GetServerTime();
        _textCountdown.Text = UITools.GetCountdownText(remain);
        if (remain < 1) OnCountdownOver();
        else _awaitsLists = false;
    }

    private void OnCountdownOver()
    {
        if (_awaitsLists)
        {
            // The request holds the screen's lock until its reply is in.
            if (UIScreenBlock.IsLock()) return;

            _awaitsLists = false;
            _nextListRequestTime = Time.Now + SecondsBetweenListRequests;
        }

        if (Time.Now < _nextListRequestTime) return;

        _awaitsLists = true;
        LogicTask.Instance.SendRenewingTaskLists();
    }
}
