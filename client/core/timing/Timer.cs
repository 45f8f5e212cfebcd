namespace LanternDrift.Client;

/// <summary>Calls back after seconds of scaled time: at most once a frame, and without catching up on missed periods.</summary>
/// <param name="loop">How often it fires; -1 until it is stopped.</param>
public class Timer(Timer.Callback callBack, float duration, int loop = 1, object? para = null) : ITimer
{
    private readonly float mStartDuration = duration;
    private float mDuration = duration;
    private bool bStart;
    private object? mCallBackPara = para;
    private int mLoop = loop;
    private Callback mCallBack = callBack;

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

    /// <summary>The duration holds for the present period only.</summary>
    public void Reset(float duration, int loop, Callback callBack, object? para = null)
    {
        mDuration = duration;
        mLoop = loop;
        mCallBack = callBack;
        mCallBackPara = para;
    }

    public virtual void UpdateTimer()
    {
        if (!bStart) return;
        mDuration -= Time.Delta;
        if (mDuration >= 0 || mLoop is 0 or < -1) return;

        if (mLoop > 0) mLoop--;
        mDuration = mStartDuration;
        try
        {
            mCallBack(mCallBackPara);
        }
        finally
        {
            if (mLoop == 0) Stop();
        }
    }
}
