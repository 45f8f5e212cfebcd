/*
 * Draws one task and handles its buttons, while subclasses supply the task through Read and the
 * claim through OnBtnReward. Redraw reads the task once and updates the words and progress, then
 * the reward picture, then the buttons. The reward arrays are kept from the last Redraw for the
 * picture and the preview; the go button reads the task again when pressed.
 */
using static Msg.eTaskStatus;

namespace LanternDrift.Client;

/// <summary>A row of a task list: words, progress, the first reward, and the button that the task's state calls for.</summary>
public abstract class TaskItemBase : Component
{
    public const string PreviewTitleKey = "ui_task_123";

    [Bound] private Button _btnItem = null!;
    [Bound] private Image _ImgItem = null!;
    [Bound] private Image _ImgMore = null!;
    [Bound] private Label _textName = null!;
    [Bound] private Label _textDescription = null!;
    [Bound] private Label _textProgress = null!;
    [Bound] private Slider _sliderProgress = null!;
    [Bound] private Button _btnGo = null!;
    [Bound] private Button _btnReward = null!;
    [Bound] private SceneObject _bgFinish = null!;
    [Bound] private SceneObject _bgLock = null!;

    private int[] _rewardItems = [];
    private int[] _rewardItemCounts = [];
    /// <summary>
    /// Passed by reference to ChangeRawImage along with the new path, so it has to last between
    /// redraws.
    /// </summary>
    private string _currentIconPath = "";
    /// <summary>
    /// Guid of the task drawn last, by which a re-used cell is told apart from progress on the same
    /// task.
    /// </summary>
    private ulong _drawnGuid;

    private bool HasRewards => _rewardItems.Length > 0 && _rewardItemCounts.Length > 0;

    /// <summary>
    /// Also false when the task can't be read, since null doesn't match the pattern.
    /// </summary>
    public bool IsShowBtnGo() => Read() is { Redirection: not GlobalEnum.eUIType.None };

    protected override void OnCreate()
    {
        _btnReward.Clicked += OnBtnReward;
        _btnGo.Clicked += OnBtnGo;
        _btnItem.Clicked += OnBtnItem;
    }

    /// <summary>The row's task as it stands in the store now.</summary>
    protected abstract TaskFacts? Read();

    protected abstract void OnBtnReward();

    /// <summary>Whether two reward lists, neither of them empty, are good for a picture.</summary>
    protected virtual bool ShowsRewardOf(int[] items, int[] counts) => true;

    protected void Redraw()
    {
        // Without a task the cell keeps its former look.
        if (Read() is not { } task) return;

        // Has to run first, because it stores the reward arrays that UpdateRewardItem reads.
        UpdateUITask(task);
        UpdateRewardItem();
        UpdateButtonStatus(task.Status);
    }

    private void UpdateUITask(TaskFacts task)
    {
        _rewardItems = task.RewardItems;
        _rewardItemCounts = task.RewardCounts;
        _textName.Text = task.Name;
        _textDescription.Text = UITools.GetLocalizeText(task.DescriptionKey);
        _textProgress.Text = UITools.GetLocalizeText("ui_general_4", task.Have, task.Need);
        _sliderProgress.Value = UITools.GetFillAmount(task.Have, task.Need);

        // The bar of a re-used cell would glide over from another task's progress.
        if (task.Guid != _drawnGuid) _sliderProgress.SkipGlide();
        // Set after the comparison above, so the next redraw of the same task lets the bar glide,
        // say from 2 to 3 of 5.
        _drawnGuid = task.Guid;
    }

    private void UpdateRewardItem()
    {
        // HasRewards is tested first, which keeps the promise to ShowsRewardOf that neither list
        // is empty and makes index 0 valid below.
        var hasPicture = HasRewards && ShowsRewardOf(_rewardItems, _rewardItemCounts);
        var reward = hasPicture ? GameDataManager.GetData<CDatasetItemData>(_rewardItems[0]) : null;
        var icon = reward?.Icon.Text ?? "";

        _ImgItem.SetActive(icon != "");
        // Depends on the item's row and not on its icon, so this image can show while the item
        // picture is hidden.
        _ImgMore.SetActive(reward is not null);
        UITools.ChangeRawImage(_ImgItem, ref _currentIconPath, icon);
    }

    private void UpdateButtonStatus(eTaskStatus status)
    {
        var isUnderWay = status == eTaskStatus_Accept;
        var isClaimable = status == eTaskStatus_Complete;
        // A task under way shows the go button if it leads somewhere, otherwise a reward button
        // that can't be pressed. A complete task shows the reward button ready to press, and a
        // rewarded one has neither button, just the finish mark.
        var showsGo = isUnderWay && IsShowBtnGo();

        _btnGo.SetActive(showsGo);
        _btnReward.SetActive(isClaimable || (isUnderWay && !showsGo));
        _btnReward.Interactable = isClaimable;
        _bgFinish.Active = status == eTaskStatus_Rewarded;
        _bgLock.Active = false;
    }

    private void OnBtnItem()
    {
        // Uses the arrays of the last Redraw, so the preview matches what the row shows.
        if (HasRewards) UIRewardReview.ShowReward(0, _rewardItems, _rewardItemCounts, PreviewTitleKey);
    }

    private void OnBtnGo()
    {
        if (Read() is { } task) GoButton.Follow(task.AccessUnlock, task.Redirection, task.RedirectionValue);
    }
}
