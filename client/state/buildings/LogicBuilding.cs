using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

/// <summary>Asks for the player's buildings and logs them. No screen shows them, so nothing is kept.</summary>
public sealed class LogicBuilding : LogicBase<LogicBuilding>
{
    public void SendBuildingGetInfo()
    {
        SendLocked(new Building_GetInfo_CS());
        Log.Info("Send Building_GetInfo_CS");
    }

    [RegistProtoEvent(eMsgID.eMsg_Building_GetInfo_SC)]
    private void ProcesseBuildingGetInfoSc(Building_GetInfo_SC recvMsg)
    {
        Release();
        Log.Info(nameof(ProcesseBuildingGetInfoSc));
        foreach (var building in recvMsg.BuildingData)
        {
            Log.Info($"building:{building}");
            Log.Info($"building:{building.Baseid} ({building.Posx},{building.Posy})");
        }
    }
}
