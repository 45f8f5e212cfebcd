namespace LanternDrift.Client;

// The keep-alive: after a silence a ping goes out, and its reply must be there at the next look.
public sealed partial class NetManager
{
    private Timer? _pingTimer;
    private Action? _onPingFail;
    private Func<long>? _getPingInterval;
    private long _lastPingTime;
    private bool _pingUnanswered;

    private static long Now => Utils.Time.GetTimeStamp();

    public void RegisterPingFail(Action? onPingFail) => _onPingFail = onPingFail;

    /// <summary>Gives the seconds of silence after which a ping is due.</summary>
    public void RegisterGetPingInterval(Func<long>? getPingInterval) => _getPingInterval = getPingInterval;

    public void PingStart()
    {
        PingStop();
        _pingTimer = new Timer(_ => CheckPing(), GlobalDefine.PingCheckInterval, loop: -1);
        _pingTimer.Start();
        RegisterProtoRecv((int)eMsgID.eMsg_ClientPing_SC, ProcessClientPingSc);
        SendPing();
    }

    public void PingStop()
    {
        _pingTimer?.Stop();
        _pingTimer = null;
    }

    private long GetPingInterval() => _getPingInterval?.Invoke() ?? GlobalDefine.PingInterval;

    private void CheckPing()
    {
        if (_pingUnanswered)
        {
            _pingUnanswered = false;
            Log.Guarded(_onPingFail);
            Log.Info("_onPingFail!!");
        }
        else if (IsSilent())
        {
            SendPing();
        }
    }

    private bool IsSilent()
    {
        // Below 0 the clock was set back, and waiting for it to catch up could take hours.
        var silence = Now - _lastPingTime;
        return silence < 0 || silence >= GetPingInterval();
    }

    private void SendPing()
    {
        SendMsg(eMsgID.eMsg_ClientPing_CS, new ClientPing_CS());
        Log.Info("SendPing!!");
        ResetLastPingTime();
        _pingUnanswered = true;
    }

    private void ResetLastPingTime()
    {
        _lastPingTime = Now;
        Log.Info("_lastPingTime reset!!");
    }

    private void ProcessClientPingSc(int msgId, ByteBuffer buf)
    {
        var reply = ClientPing_SC.Parser.ParseFrom(buf.Bytes);
        Log.Info("ProcessClientPingSc!!");
        _pingUnanswered = false;
        MainSystem.Instance?.SetServerTime(reply.TimeStamp);
    }
}
