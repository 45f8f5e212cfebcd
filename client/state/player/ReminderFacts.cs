using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

internal sealed class ReminderFacts(LogicPlayer player) : IReminderFacts
{
    public bool HasPlayerInfo => player.PlayerInfo is not null;

    public bool GetFirstLoginTime(out DateTime time) => player.GetFirstLoginTime(out time);

    public uint GetEnergyRecoverRemainTime(bool tofull) => player.GetEnergyRecoverRemainTime(tofull);

    public bool OwnsActor(uint actorId) => LogicActor.Instance.DataMgrBaseId.Get(actorId) is not null;
}
