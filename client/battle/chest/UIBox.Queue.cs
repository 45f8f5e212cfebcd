namespace LanternDrift.Client;

// Chests open one after another, each with the weapons that can rise when its turn has come.
public sealed partial class UIBox
{
    private const float _defaultWeight = 10;
    private const int _maxRewardCount = 12;

    private static readonly List<BoxRewardParam> _rewardList = [];

    /// <summary>The ids of the chests that wait. The first one is shown, or loading.</summary>
    private static readonly List<int> _dataQueue = [];

    private bool _isHeadOfQueue;

    /// <summary>Whether a chest is shown, loading or waiting.</summary>
    public static bool IsQueued => _dataQueue.Count > 0;

    /// <summary>A chest that finds no weapon to raise, or nobody left to use it, shows nothing.</summary>
    /// <param name="boxId">A row of the box table.</param>
    public static void Open(int boxId)
    {
        _dataQueue.Add(boxId);
        if (_dataQueue.Count == 1) OpenHead();
    }

    /// <summary>No chest outlives its battle.</summary>
    public static void ClearQueue()
    {
        _dataQueue.Clear();
        Instance?._isHeadOfQueue = false;
        UIManager.CloseUIPanel<UIBox>();
    }

    private static void OpenHead()
    {
        GenerateRewardList();
        if (_rewardList.Count == 0 || Actor.IsWholeSquadDown)
        {
            _dataQueue.Clear();
            return;
        }

        var boxId = _dataQueue[0];
        UIManager.OpenUIPanel<UIBox>(Address, panel => panel.TakeTurn(boxId), onDropped: DropHead);
    }

    private static void DropHead()
    {
        var isLeaving = Application.IsQuitting || SceneManager.Instance?.IsLoading == true;
        if (isLeaving) _dataQueue.Clear();
        if (_dataQueue.Count == 0) return;

        _dataQueue.RemoveAt(0);
        if (_dataQueue.Count > 0) OpenHead();
    }

    private static void GenerateRewardList()
    {
        _rewardList.Clear();
        _rewardList.AddRange(WeaponsThatCanRise());
        while (_rewardList.Count > _maxRewardCount)
            _rewardList.RemoveAt(Chance.Random.Next(_rewardList.Count));
    }

    private static IEnumerable<BoxRewardParam> WeaponsThatCanRise() =>
        from arsenal in LogicWorld.Instance._ActorArsenals
        from weapon in arsenal.Value.Select(static held => held.Value)
        where weapon.arsenalLV < LogicWeapon.GetMaxArsenalLv((uint)weapon.baseid, 1)
        select new BoxRewardParam(
            BoxRewardParam.eType.Weapon, _defaultWeight, (uint)arsenal.Key,
            weapon.weaponGUID, (uint)weapon.baseid, weapon.arsenalLV);

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetChests()
    {
        _dataQueue.Clear();
        _rewardList.Clear();
    }

    private void TakeTurn(int boxId)
    {
        _isHeadOfQueue = true;
        SetData(boxId);
    }
}
