namespace LanternDrift.Client;

/// <summary>What the wheel gave, a row for each arrow. Few rows stand in a plain holder, many in a scroll view.</summary>
public abstract class BoxResultList : Component
{
    private readonly List<BoxRewardParam> _rewardData = [];

    [Bound] private ScrollView _bgResultScrollView = null!;
    [Bound] private SceneObject _bgResultItem = null!;

    /// <summary>The first is the model of the others.</summary>
    [Bound] private List<BoxResultRow> _boxResultItemList = [];

    public event Action? _onExit;

    /// <param name="reward">With the level that the weapon had before the chest.</param>
    public void AddReward(BoxRewardParam reward) => _rewardData.Add(reward);

    public void ClearReward() => _rewardData.Clear();

    public void ApplyReward()
    {
        while (_boxResultItemList.Count < _rewardData.Count)
            _boxResultItemList.Add(_bgResultItem.AddCloneChild(_boxResultItemList[0]));

        foreach (var (index, row) in _boxResultItemList.Index())
            row.SetActive(index < _rewardData.Count && row.SetRewardParam(AfterItsHit(index)));

        var scrolls = NeedsScrolling(_rewardData.Count, _boxResultItemList.Count(static row => row.IsActive()));
        var holder = scrolls ? _bgResultScrollView.Content.SceneObject : _bgResultItem;
        foreach (var row in _boxResultItemList)
        {
            row.SceneObject.SetParent(holder);
            row.SceneObject.MoveToLast();
        }

        _bgResultScrollView.SetActive(scrolls);
        _bgResultItem.Active = !scrolls;
    }

    /// <summary>The player is done with the list.</summary>
    public virtual void OnExit() => Exit();

    public void Exit() => _onExit?.Invoke();

    protected abstract bool NeedsScrolling(int rewards, int rowsShown);

    /// <summary>A weapon that several arrows hit rises from row to row.</summary>
    private BoxRewardParam AfterItsHit(int index)
    {
        var reward = _rewardData[index];
        if (reward.Type != BoxRewardParam.eType.Weapon) return reward;

        var earlierHits = _rewardData.Take(index).Count(reward.IsSameWeapon);
        return reward with { ArsenalLv = reward.ArsenalLv + (uint)earlierHits + 1 };
    }
}
