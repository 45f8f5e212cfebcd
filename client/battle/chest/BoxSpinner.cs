namespace LanternDrift.Client;

/// <summary>The wheel or an arrow: it winds up, then slows down evenly to rest at an angle known beforehand.</summary>
public abstract class BoxSpinner : Component
{
    private eAniState _aniState;
    private Timing _timing;
    private float _angleBegin;
    private float _angleEnd;
    private float _angleCurrent;
    private float _nowTime;
    private float _acceleration;

    public enum eAniState { None, Play, Finish }

    /// <summary>Without it nothing spins.</summary>
    public BoxPlayParam? PlayParam { get; set; }

    public bool IsPlaying => _aniState == eAniState.Play;

    /// <summary>Degrees from the top, anticlockwise, with all the turns in it.</summary>
    public float Angle => _angleCurrent;

    /// <summary>The spin ends in the next frame, where it would have ended anyway.</summary>
    public void Skip() => _nowTime = _timing.SpinSeconds;

    /// <summary>Shows the body at this angle.</summary>
    protected abstract void TurnTo(float angle);

    protected void RestAt(float angle)
    {
        _aniState = eAniState.None;
        MoveTo(angle);
    }

    protected void Spin(float begin, float end, Timing timing)
    {
        _timing = timing;
        _angleBegin = begin;
        _angleEnd = end;
        _nowTime = 0;

        var slowingSeconds = timing.SpinSeconds - timing.WindUpSeconds;
        _acceleration = 2 * (end - begin - timing.WindUpAngle) / (slowingSeconds * slowingSeconds);
        _aniState = eAniState.Play;
        MoveTo(begin);
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;

        _nowTime += Time.Delta;
        MoveTo(AngleAt(_nowTime));
        if (_nowTime >= _timing.SpinSeconds) _aniState = eAniState.Finish;
    }

    private float AngleAt(float seconds)
    {
        var secondsLeft = _timing.SpinSeconds - seconds;
        if (secondsLeft <= 0) return _angleEnd;
        if (seconds < _timing.WindUpSeconds) return _angleBegin + seconds / _timing.WindUpSeconds * _timing.WindUpAngle;

        return _angleEnd - _acceleration * secondsLeft * secondsLeft / 2;
    }

    private void MoveTo(float angle)
    {
        _angleCurrent = angle;
        TurnTo(angle);
    }

    /// <param name="SpinSeconds">With the wind-up.</param>
    protected readonly record struct Timing(float SpinSeconds, float WindUpSeconds, float WindUpAngle);
}
