namespace LanternDrift.Client;

/// <summary>The wheel of a chest, with a sector for each reward. It draws the prizes before it begins to turn.</summary>
public sealed class BoxReward : BoxSpinner
{
    /// <summary>Sectors that light up faster than this share one tick.</summary>
    private const float SecondsBetweenTicks = 0.06f;

    private readonly List<BoxRewardParam> _rewardData = [];

    [Bound] private SceneObject _bgReward = null!;

    /// <summary>The first is the model of the others.</summary>
    [Bound] private List<BoxRewardPiece> _boxRewardPieceList = [];

    [Bound] private SoundClip? _tickSound;

    private float _angleBeginNormalize;
    private double _nextTickTime;

    public int RewardCount => _rewardData.Count;

    public void AddReward(BoxRewardParam reward) => _rewardData.Add(reward);

    public void DelReward(int index)
    {
        if (index >= 0 && index < RewardCount) _rewardData.RemoveAt(index);
    }

    public void ClearReward() => _rewardData.Clear();

    public BoxRewardParam GetRewardParamAt(int index) => _rewardData.ElementAtOrDefault(index);

    /// <summary>Builds the sectors anew from the rewards.</summary>
    public void UpdateReward()
    {
        while (_boxRewardPieceList.Count < RewardCount)
            _boxRewardPieceList.Add(_bgReward.AddCloneChild(_boxRewardPieceList[0]));

        foreach (var (index, piece) in _boxRewardPieceList.Index())
        {
            piece.PlayParam = PlayParam;
            piece.SetActive(index < RewardCount);
            if (index >= RewardCount) continue;

            piece.SetData(index, RewardCount, _rewardData[index]);
            piece.UpdateIconAngle(Angle);
            Log.Info($"UpdateReward:reward[{index}], data[{_rewardData[index]}]");
        }
    }

    public void Standby(float angle)
    {
        _angleBeginNormalize = UIBox.AngleNormalize(angle, negative: true);
        RestAt(_angleBeginNormalize);
    }

    /// <summary>Starts to turn, and tells where the arrows are to stop. Without any weight there are no stops.</summary>
    public List<BoxHitParam>? Play(int hitCount)
    {
        if (PlayParam is not { } play) return null;

        var turns = BoxDice.Turns(play.RewardRotateCountMin, play.RewardRotateCountMax);
        var begin = _angleBeginNormalize - UIBox.OneCircle * turns;
        var end = BoxDice.AnyAngle();
        Spin(begin, end, new Timing(play.RewardAniTime, play.RewardDrogTime, play.RewardDrogAngle));

        var weights = _rewardData.ConvertAll(static reward => reward.HitWeight);
        List<BoxHitParam> stops = [];
        for (var arrow = 0; arrow < hitCount; arrow++)
        {
            if (BoxDice.ByWeight(weights) is { } index) stops.Add(StopAt(index, end));
        }

        return stops;
    }

    /// <summary>The sector that now lies under this angle of the screen.</summary>
    public int GetHitIndex(float angle)
    {
        var onWheel = UIBox.AngleNormalize(angle - Angle, negative: true);
        for (var i = 0; i < RewardCount; i++)
        {
            if (_boxRewardPieceList[i].IsHit(onWheel)) return i;
        }

        // The first sector is centred on 0, so its upper half lies at the other end of the circle.
        return 0;
    }

    /// <summary>Lights these sectors and no others.</summary>
    public void ShowHit(IReadOnlySet<int> indices)
    {
        for (var i = 0; i < _boxRewardPieceList.Count; i++)
        {
            var piece = _boxRewardPieceList[i];
            var isLit = indices.Contains(i);
            if (isLit && !piece.IsLit) Tick();
            piece.IsLit = isLit;
        }
    }

    protected override void OnCreate() => UpdateReward();

    protected override void TurnTo(float angle)
    {
        _bgReward.LocalAngles = new Vector3(0, 0, angle);
        foreach (var piece in _boxRewardPieceList)
        {
            if (piece.IsActive()) piece.UpdateIconAngle(angle);
        }
    }

    private BoxHitParam StopAt(int index, float wheelAngle)
    {
        var piece = _boxRewardPieceList[index];
        var upperEdge = UIBox.AngleNormalize(piece.StartAngle + wheelAngle, negative: true);
        var lowerEdge = UIBox.AngleNormalize(piece.EndAngle + wheelAngle, negative: true);
        return new BoxHitParam(index, upperEdge, lowerEdge);
    }

    private void Tick()
    {
        if (_tickSound is null || Time.Now < _nextTickTime) return;

        _nextTickTime = Time.Now + SecondsBetweenTicks;
        Mixer.PlayOnce(_tickSound);
    }
}
