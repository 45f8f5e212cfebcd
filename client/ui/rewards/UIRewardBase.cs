using System.Collections;

namespace LanternDrift.Client;

/// <summary>What the popup of rewards and their preview share: a title, a row of cells, and a way in and out.</summary>
public abstract class UIRewardBase : UIPanelBase
{
    private const float SecondsBetweenCells = 0.05f;

    /// <summary>Seconds from the opening until the mist has risen far enough to carry the cells.</summary>
    private const float CellsBeginAfter = 0.15f;

    private readonly int _Hash_Open = Animator.Id("Open");
    private readonly int _Hash_Close = Animator.Id("Close");
    private readonly List<uint> _itemIdList = [];
    private readonly List<uint> _itemCountList = [];

    [Bound] protected Button _exit = null!;
    [Bound] private UIItemIcon _item = null!;
    [Bound] private ScrollView _itemScrollRect = null!;
    [Bound] private SceneObject _bgitem = null!;
    [Bound] private Label _textTitle = null!;
    [Bound] private Animator _animator = null!;
    [Bound] private AnimateEventCallback? _animateEventCallback;

    /// <summary>More cells than this go into the scroll view.</summary>
    [Bound] private int _useScrollViewThreshold = 8;

    private AnimateRewardItem _cells = new(SecondsBetweenCells);
    private bool _areCellsComing;

    /// <summary>Raised when the popup closes.</summary>
    public event Action? _onExit;

    public void ResetReward()
    {
        _itemIdList.Clear();
        _itemCountList.Clear();
        _cells = new AnimateRewardItem(SecondsBetweenCells);
        _itemScrollRect.Content.SceneObject.DestroyAllChildren();
        _bgitem.DestroyAllChildren();
    }

    /// <summary>Adds all that the drop group can give.</summary>
    public void AddReward(int dropGroupID) => AddReward(ItemAmount.InDropGroup(dropGroupID));

    public void SetTitle(string key) => _textTitle.Text = UITools.GetLocalizeText(key);

    protected override void OnCreate()
    {
        _animateEventCallback?.TriggerCallback1 = Exit;
        _exit.Clicked += OnExit;
    }

    protected override void OnUpdate()
    {
        if (_areCellsComing) _cells.Update();
    }

    /// <summary>Takes the place of what the popup held, also of a popup that was about to close.</summary>
    protected void Present(IEnumerable<ItemAmount> items, bool summing, string textTitleKey)
    {
        ResetReward();
        AddReward(items);
        Apply(summing);
        SetTitle(textTitleKey);

        // New keepers are presented first, whichever of the two panels arrived first.
        UIManager.GetUIPanel<UIItemShow>()?.BringToFront();
        StopAllRoutines();
        StartRoutine(OpenWhenUncovered());
    }

    protected virtual void OnExit()
    {
        if (_animateEventCallback?.TriggerCallback1 is null) Exit();
        else _animator.SetTrigger(_Hash_Close);
    }

    private void Exit()
    {
        _exit.Interactable = true;
        _onExit?.Invoke();
        Close();
    }

    private void AddReward(IEnumerable<ItemAmount> items)
    {
        foreach (var (id, count) in items)
        {
            _itemIdList.Add(id);
            _itemCountList.Add(count);
        }
    }

    private void Apply(bool summing)
    {
        var pairs = _itemIdList.Zip(_itemCountList, static (id, count) => new ItemAmount(id, count));
        List<ItemAmount> shown = [.. summing ? ItemAmount.Summed(pairs) : pairs];

        var scrolls = shown.Count > _useScrollViewThreshold;
        _itemScrollRect.SetActive(scrolls);
        _itemScrollRect.Offset = Vector2.Zero;
        _bgitem.Active = !scrolls;
        foreach (var item in shown)
            AddItem(item, scrolls ? _itemScrollRect.Content.SceneObject : _bgitem);
    }

    private void AddItem(ItemAmount item, SceneObject row)
    {
        var cell = _item.Copy(row);
        cell.SetActive(true);
        cell.SetData(item);
        _cells.AddItem(cell.Face);
    }

    private IEnumerator OpenWhenUncovered()
    {
        _areCellsComing = false;
        _exit.Interactable = true;
        while (UIManager.IsOpen<UIItemShow>() || UIManager.IsOpening<UIItemShow>())
            yield return null;

        _animator.SetTrigger(_Hash_Open);
        yield return Wait.Seconds(CellsBeginAfter);
        _areCellsComing = true;
    }
}
