using Msg;

namespace GameCenterPlugin;

/// <summary>Sees every message of the server, and needs one of them.</summary>
internal sealed class ProtoMsgManagerTwin : Twin
{
    public void MsgRecv(Block block)
    {
        if (block.Read<eMsgID>(0) != eMsgID.eMsg_Stage_Start_SC) return;

        var reply = Stage_Start_SC.Parser.ParseFrom(block.ReadBytes(4));
        if (reply.ErrCode == 0) Library.StageStart = reply;
    }
}

internal sealed class TestProtoMsgTwin : Twin;
