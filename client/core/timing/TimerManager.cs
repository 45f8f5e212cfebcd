namespace LanternDrift.Client;

public interface ITimer
{
    void Start();

    void Stop();

    /// <summary>One step. Only <see cref="TimerManager"/> calls it.</summary>
    void UpdateTimer();
}

/// <summary>Steps every running timer late in the frame, in the order in which they were started.</summary>
[MonoSingleton]
public sealed class TimerManager : Component
{
    // A stopped timer leaves a gap until the walk has ended, or the one behind it would miss the frame.
    private readonly List<ITimer?> mTimerList = [];

    public static TimerManager? Instance { get; private set; }

    private static TimerManager Required => Instance ?? throw new InvalidOperationException("There is no TimerManager.");

    public void AddTimer(ITimer timer) => mTimerList.Add(timer);

    public bool RemoveTimer(ITimer timer)
    {
        var index = mTimerList.IndexOf(timer);
        if (index >= 0) mTimerList[index] = null;
        return index >= 0;
    }

    public void Reset() => mTimerList.Clear();

    internal static void Enter(ITimer timer) => Required.AddTimer(timer);

    /// <summary>When the game quits, the managers that were made before this one stop their timers after it has gone.</summary>
    internal static void Leave(ITimer timer) => (Application.IsQuitting ? Instance : Required)?.RemoveTimer(timer);

    protected override void OnCreate() => Instance = this;

    protected override void OnLateUpdate()
    {
        for (var i = 0; i < mTimerList.Count; i++)
        {
            try
            {
                mTimerList[i]?.UpdateTimer();
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }

        mTimerList.RemoveAll(static timer => timer is null);
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }
}
