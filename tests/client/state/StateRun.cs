using System.Text.RegularExpressions;
using Google.Protobuf;

namespace LanternDrift.Tests;

/// <summary>The state managers on small tables of the test's own. The test plays the server, without a socket.</summary>
public sealed class StateRun : TestRun
{
    private readonly TempFolder _content;
    private readonly Wire _wire = new();

    /// <param name="tables">File names with their rows. Names and texts need no quotes there.</param>
    public StateRun(params (string Name, string Rows)[] tables) : this(TempFolder.WithContent([.. tables.Select(AsFile)]))
    {
    }

    private StateRun(TempFolder content)
        : base(typeof(LogicManager).Assembly, options => options with { ContentFolder = content.Path })
    {
        _content = content;
        NativeManager.Initial(typeof(GameDataManager), typeof(TimerManager), typeof(NetManager), typeof(LogicManager));

        // The root object lends its clock, but mustn't start: there is no screen for it to set up.
        new SceneObject(nameof(MainSystem)).Add<MainSystem>().Enabled = false;
        ProtoEventManager.AddHandlers(GameTypes.All);
        NetManager.Instance.SetCurrentConnect(_wire);
        GameDataManager.Initial();
        StepUntil(GameDataManager.IsLoaded);

        // The managers start one a frame.
        Step(GameTypes.All.Count(type => type.IsAssignableTo(typeof(ILogicBase))));
    }

    /// <summary>What the client has sent, the oldest first.</summary>
    public List<IMessage> Sent => _wire.Sent;

    public void Deliver(params IMessage[] messages)
    {
        foreach (var message in messages)
            NetManager.RevSockectEven((int)MessageIds.IdOf(message), new(message.ToByteArray()));

        Step();
    }

    public override void Dispose()
    {
        base.Dispose();
        _content.Dispose();
    }

    private static (string, string) AsFile((string Name, string Rows) table) =>
        ($"AddressableBundle/GameData/{table.Name}.json", $"[{Regex.Replace(table.Rows, @"[A-Za-z]\w*", "\"$0\"")}]");

    private sealed class Wire : INetConnecter
    {
        public List<IMessage> Sent { get; } = [];

        public void SendMsg(ushort msgId, ByteBuffer buffer) =>
            Sent.Add(MessageIds.ParserOf((eMsgID)msgId)!.ParseFrom(buffer.Bytes));

        public void SendMsg(byte[] sendData, int length) => throw new NotSupportedException();

        public int GUIID() => 0;

        public bool IsConnect() => true;

        public void ConnectServer(string host, string port) { }

        public void AddSocketEventListener(Protocal msgType, BaseCommonCallFun listener) { }

        public void RemoveSocketEventListener(Protocal msgType) { }

        public void Flush() { }

        public void Close() { }

        public void Dispose() { }
    }
}
