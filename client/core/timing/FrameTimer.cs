/*
 * Calls back after a number of frames, once or in a loop. Start puts the timer on TimerManager's
 * list, whose walk calls UpdateTimer late in each frame. Stop takes it off and keeps the remaining
 * count.
 */
namespace LanternDrift.Client;

/// <summary>A <see cref="Timer"/> that counts frames, whatever the time scale is.</summary>
public class FrameTimer(FrameTimer.Callback callBack, int frameCount, int loop = 1, object? para = null) : ITimer
{
    private readonly int mStartFramecount = frameCount;
    private int mFrameCount = frameCount;
    private bool bStart;
    private object? mCallBackPara = para;
    private int mLoop = loop;
    private Callback mCallBack = callBack;

    public delegate void Callback(object? para);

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

    public void Reset(int frameCount, int loop, Callback callBack, object? para = null)
    {
        // Holds for the present period only: later ones begin at mStartFramecount again.
        mFrameCount = frameCount;
        mLoop = loop;
        mCallBack = callBack;
        mCallBackPara = para;
    }

    public virtual void UpdateTimer()
    {
        // A count of 3 goes to 2, 1, 0 and fires at the third step.
        if (!bStart || --mFrameCount > 0 || mLoop is 0 or < -1) return;

        if (mLoop > 0) mLoop--;
        try
        {
            mCallBack(mCallBackPara);
        }
        finally
        {
            mFrameCount = mStartFramecount;
            if (mLoop == 0) Stop();
        }
    }
}
