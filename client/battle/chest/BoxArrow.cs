namespace LanternDrift.Client;

/// <summary>The arrows over the wheel of a chest. Each one wins the sector that it stops on.</summary>
public sealed class BoxArrow : Component
{
    private readonly List<float> _hitAngles = [];

    [Bound] private SceneObject _bgBoxArrow = null!;

    /// <summary>The first is the model of the others.</summary>
    [Bound] private List<BoxArrowItem> _boxArrowItemList = [];

    private int _boxArrowCount;

    public BoxPlayParam? PlayParam { get; set; }

    /// <summary>Setting it puts the arrows to rest.</summary>
    public int BoxArrowCount
    {
        get => _boxArrowCount;
        set
        {
            _boxArrowCount = value;
            Standby();
        }
    }

    public bool IsPlaying => _boxArrowItemList.Exists(static arrow => arrow.IsActive() && arrow.IsPlaying);

    public void Standby()
    {
        if (PlayParam is not { } play) return;

        while (_boxArrowItemList.Count < BoxArrowCount)
            _boxArrowItemList.Add(_bgBoxArrow.AddCloneChild(_boxArrowItemList[0]));

        foreach (var (index, arrow) in _boxArrowItemList.Index())
        {
            arrow.PlayParam = play;
            arrow.SetActive(index < BoxArrowCount);
            arrow.Standby(play.ArrowAngleBegin + play.ArrowAngleSpace * index);
        }
    }

    /// <summary>An arrow without a stop lands anywhere.</summary>
    public void Play(IReadOnlyList<BoxHitParam>? stops)
    {
        if (PlayParam is null) return;

        foreach (var (index, arrow) in _boxArrowItemList.Where(static arrow => arrow.IsActive()).Index())
        {
            var stop = stops?.ElementAtOrDefault(index) ?? default;
            arrow.Play(stop);
            Log.Info($"Play:arrow[{index}], hit[{stop.Index}], start_angle[{stop.StartAngle}], end_angle[{stop.EndAngle}]");
        }
    }

    public void Skip() => _boxArrowItemList.ForEach(static arrow => arrow.Skip());

    /// <summary>Where the arrows point now, from 0 down to -360. The next call fills the same list again.</summary>
    public List<float> GetHitAngle()
    {
        _hitAngles.Clear();
        foreach (var arrow in _boxArrowItemList)
        {
            if (arrow.IsActive()) _hitAngles.Add(UIBox.AngleNormalize(arrow.Angle, negative: true));
        }

        return _hitAngles;
    }

    protected override void OnCreate() => _boxArrowItemList[0].SetActive(BoxArrowCount > 0);
}
