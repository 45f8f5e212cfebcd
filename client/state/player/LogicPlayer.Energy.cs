using static LanternDrift.Client.Requests;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

// The server names the moment of the next point. From there the client counts on by itself, and asks again soon after.
public sealed partial class LogicPlayer
{
    private const uint UsualRecoveryInterval = 300;
    private const float AskAgainDelay = 10;

    private uint _maxEnergy;
    private uint _EnergyRecoveryInterval = UsualRecoveryInterval;
    private Timer? _energyTimer;

    /// <summary>In seconds of server time; 0 until the server has told it.</summary>
    public long NextAutoRecoverTime { get; private set; }

    private static long? ServerTime => MainSystem.Instance?.GetServerTime();

    /// <summary>Recovery stops at the maximum. What rewards have put above it stays.</summary>
    public uint GetEnergy()
    {
        if (ServerTime is not { } now || !_attrs.TryGetValue(eAttrID.eAttrID_Energy, out var value)) return 0;

        var stored = (uint)value;
        if (NextAutoRecoverTime == 0 || now < NextAutoRecoverTime || stored >= _maxEnergy) return stored;
        return (uint)Math.Min(stored + 1 + (now - NextAutoRecoverTime) / _EnergyRecoveryInterval, _maxEnergy);
    }

    public uint GetMaxEnergy() => _maxEnergy;

    /// <summary>Seconds until the next point, or until the maximum.</summary>
    public uint GetEnergyRecoverRemainTime(bool tofull)
    {
        var energy = GetEnergy();
        if (ServerTime is not { } now || energy >= _maxEnergy) return 0;

        var toNext = now > NextAutoRecoverTime
            ? _EnergyRecoveryInterval - (uint)(now - NextAutoRecoverTime) % _EnergyRecoveryInterval
            : (uint)(NextAutoRecoverTime - now);
        return tofull ? toNext + _EnergyRecoveryInterval * (_maxEnergy - energy - 1) : toNext;
    }

    public void SendGetEnergyInfo() => Send(new GetEnergyInfo_CS());

    [RegistProtoEvent(eMsgID.eMsg_GetEnergyInfo_SC)]
    private void ProcessGetEnergyInfoSc(GetEnergyInfo_SC reply)
    {
        if (ServerTime is not { } now) return;
        NextAutoRecoverTime = now + reply.NextAutoRecoverTime;
        _maxEnergy = reply.MaxEnergy;

        // Read here because the managers start before the tables are loaded.
        var interval = GameDataManager.GetVarInt(eVarIntKey.POWER_INCREASE_TIME);
        _EnergyRecoveryInterval = interval > 0 ? (uint)interval : UsualRecoveryInterval;

        _energyTimer?.Stop();
        _energyTimer = new Timer(_ => AskAgain(), reply.NextAutoRecoverTime + AskAgainDelay);
        _energyTimer.Start();
    }

    // A login asks by itself. Before it has finished, the server would take this for a stranger's request and hang up.
    private void AskAgain()
    {
        if (!LogicLogin.Instance.IsLoginPending) SendGetEnergyInfo();
    }
}
