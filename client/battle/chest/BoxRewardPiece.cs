namespace LanternDrift.Client;

/// <summary>One sector of the wheel: a disc that is filled in part and turned to its place.</summary>
public sealed class BoxRewardPiece : Component
{
    /// <summary>From the hub to the icon, as a share of the disc's width.</summary>
    private const float IconRadius = 0.4f;

    /// <summary>The direction in which the filling begins, in degrees from the right.</summary>
    private const float Upwards = 90;

    [Bound] private Image _imgBack = null!;
    [Bound] private Image _imgHit = null!;
    [Bound] private Image _imgIcon = null!;
    [Bound] private Label? _textIndex;

    /// <summary>The sector's width.</summary>
    private float _rewardAngle;

    private float _startAngle;

    /// <summary>The turn that keeps the icon upright while the wheel stands at 0.</summary>
    private float _iconAngle;

    private BoxRewardParam _reward;

    public BoxPlayParam? PlayParam { get; set; }

    /// <summary>The upper edge, on the wheel.</summary>
    public float StartAngle => _startAngle;

    /// <summary>The lowest angle at which an arrow may be planned to stop.</summary>
    public float EndAngle => LowerEdge + Gap;

    public bool IsLit
    {
        get => _imgHit.IsActive();
        set => _imgHit.SetActive(value);
    }

    private float LowerEdge => _startAngle - _rewardAngle;

    private float Gap => PlayParam?.RewardAngleSpace ?? 0;

    /// <summary>Sector 0 is centred on the top, and the others follow it clockwise.</summary>
    public void SetData(int index, int count, BoxRewardParam reward)
    {
        _reward = reward;
        _rewardAngle = UIBox.OneCircle / count;
        _startAngle = _rewardAngle / 2 - index * _rewardAngle;
        _iconAngle = -LowerEdge;

        _imgBack.FillAmount = (_rewardAngle - Gap) / UIBox.OneCircle;
        _imgHit.FillAmount = _imgBack.FillAmount;
        SceneObject.LocalAngles = new Vector3(0, 0, LowerEdge);
        _textIndex.SetActive(false);
        IsLit = false;
        ShowIcon();
    }

    public void UpdateIconAngle(float wheelAngle) =>
        _imgIcon.SceneObject.LocalAngles = new Vector3(0, 0, _iconAngle - wheelAngle);

    public bool IsHit(float angle) => angle <= _startAngle && angle > LowerEdge;

    private void ShowIcon()
    {
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(Upwards + _rewardAngle / 2));
        _imgIcon.Box.AnchoredPosition = new Vector2(cosine, sine) * IconRadius * _imgBack.Box.Width;

        var arsenal = _reward.ArsenalRow;
        _imgIcon.SetActive(arsenal is not null);
        UITools.SetRawImage(_imgIcon, arsenal?.Icon.Text, hideWhenFailed: true);
    }
}
