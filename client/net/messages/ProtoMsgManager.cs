namespace LanternDrift.Client;

/// <summary>Shows the battle library every message of the server, and sends those that the library makes.</summary>
[MonoSingleton(1005)]
public sealed class ProtoMsgManager : NativeComponent
{
    private static ProtoMsgManager? _instance;

    public static unsafe void MsgRecvFunction(eMsgID msgId, ByteBuffer buffer)
    {
        if (_instance is null) return;
        fixed (byte* body = buffer.Bytes) MsgRecv.Do(_instance, (int)msgId, new NArray((nint)body, (uint)buffer.Bytes.Length));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _instance = this;
        _NativeUpdate = false;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_instance == this) _instance = null;
    }

    // The library calls this by its name.
    private void MsgSendFunction(nint ptr)
    {
        var message = TNativeStruct<eMsgID, NArray>.Data;
        message.UnPack(ptr);
        NetManager.Instance.SendMessage((ushort)message.v0, new ByteBuffer(message.v1.GetArray<byte>()));
    }

    public sealed class MsgRecv : TNativeCacheFunction<ProtoMsgManager, MsgRecv, int, NArray>;
}
