namespace LanternDrift.Client;

/// <summary>Calls back after seconds of scaled time: at most once a frame, and without catching up on missed periods.</summary>
/// <param name="loop">How often it fires; -1 until it is stopped.</param>
public class Timer(TimerBase.Callback callBack, float duration, int loop = 1, object? para = null)
    : TimerBase(callBack, loop, para)
{
    private readonly float mStartDuration = duration;
    private float mDuration = duration;

    /// <summary>The duration holds for the present period only.</summary>
    public void Reset(float duration, int loop, Callback callBack, object? para = null)
    {
        mDuration = duration;
        SetRounds(loop, callBack, para);
    }

    protected override bool CountDown()
    {
        mDuration -= Time.Delta;
        return mDuration < 0;
    }

    protected override void EndPeriod()
    {
        mDuration = mStartDuration;
        Fire();
    }
}
