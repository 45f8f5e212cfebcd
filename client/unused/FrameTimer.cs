namespace LanternDrift.Client;

/// <summary>A <see cref="Timer"/> that counts frames, whatever the time scale is.</summary>
public class FrameTimer(TimerBase.Callback callBack, int frameCount, int loop = 1, object? para = null)
    : TimerBase(callBack, loop, para)
{
    private readonly int mStartFramecount = frameCount;
    private int mFrameCount = frameCount;

    /// <summary>The count holds for the present period only, so one that the callback sets is lost.</summary>
    public void Reset(int frameCount, int loop, Callback callBack, object? para = null)
    {
        mFrameCount = frameCount;
        SetRounds(loop, callBack, para);
    }

    protected override bool CountDown() => --mFrameCount <= 0;

    protected override void EndPeriod()
    {
        try
        {
            Fire();
        }
        finally
        {
            mFrameCount = mStartFramecount;
        }
    }
}
