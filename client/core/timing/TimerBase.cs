namespace LanternDrift.Client;

/// <summary>Starting, stopping and repeating, for the timers of seconds and of frames.</summary>
public abstract class TimerBase(TimerBase.Callback callBack, int loop, object? para) : ITimer
{
    private const int Endless = -1;

    private object? mCallBackPara = para;
    private int mLoop = loop;
    private Callback mCallBack = callBack;
    private bool bStart;

    public delegate void Callback(object? para);

    /// <summary>Goes on from where it stopped. Started twice, it runs twice as fast and needs two stops.</summary>
    public virtual void Start()
    {
        TimerManager.Enter(this);
        bStart = true;
    }

    public virtual void Stop()
    {
        TimerManager.Leave(this);
        bStart = false;
    }

    public virtual void UpdateTimer()
    {
        if (!bStart) return;

        var isDue = CountDown();
        if (!isDue || mLoop is 0 or < Endless) return;

        if (mLoop > 0) mLoop--;
        try
        {
            EndPeriod();
        }
        finally
        {
            if (mLoop == 0) Stop();
        }
    }

    /// <summary>Takes this frame off the present period.</summary>
    /// <returns>Whether the period has run out.</returns>
    protected abstract bool CountDown();

    /// <summary>Has to <see cref="Fire"/>, and to begin the next period.</summary>
    protected abstract void EndPeriod();

    protected void Fire() => mCallBack(mCallBackPara);

    protected void SetRounds(int loop, Callback callBack, object? para)
    {
        mLoop = loop;
        mCallBack = callBack;
        mCallBackPara = para;
    }
}
