namespace LanternDrift.Client;

public delegate void MainThreadFireMsgDelete();

/// <summary>Carries calls from any thread to the one that calls <see cref="Update"/>. No frame step does so by itself.</summary>
public sealed class EventMsgCenter : Singleton<EventMsgCenter>
{
    private static readonly Lock m_lockObject = new();

    private readonly Queue<MainThreadFireMsgDelete?> _delegates = [];

    public void FireMsgMainThread(MainThreadFireMsgDelete? adddelegate)
    {
        lock (m_lockObject) _delegates.Enqueue(adddelegate);
    }

    /// <summary>What a call queues in turn runs in the same drain. Other threads wait until it has ended.</summary>
    public void Update()
    {
        lock (m_lockObject)
        {
            while (_delegates.TryDequeue(out var call))
                Guarded(call);
        }
    }

    internal static void Guarded(MainThreadFireMsgDelete? call)
    {
        try
        {
            call?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Info(exception.ToString());
        }
    }
}
