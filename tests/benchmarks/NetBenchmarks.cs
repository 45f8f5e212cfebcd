/*
 * Measures the way of a message from bytes to its handler, once for a large roster cut from memory
 * and once for many small messages over a loopback connection. Begin registers a Receiver, whose
 * handlers keep what arrives. Messages are queued on arrival, and GameLoop.Step hands them out, so
 * both benchmarks must keep stepping.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using LanternDrift.Client;
using LanternDrift.Engine;
using Msg;

namespace LanternDrift.Tests;

public static class NetBenchmarks
{
    /// <summary>Cutting the frame from reads of 8 KB, the queue, a whole frame of the game and the handler's call.</summary>
    [Benchmark]
    public static void DeliveringARoster()
    {
        var roster = new Actor_GetInfo_SC { ErrCode = eErrCode.eErrCode_Success };
        // Adds actors until the body reaches 32 KB. It must stay below 64 KB, because its length
        // is written into two bytes.
        for (var number = 0u; roster.CalculateSize() < 32 * 1024; number++)
            roster.ActorData.Add(Actor(number));

        var body = roster.ToByteArray();
        const ushort rosterId = (ushort)eMsgID.eMsg_Actor_GetInfo_SC;
        // A frame is two bytes of id, two bytes of body length, then the body.
        byte[] frame = [.. BitConverter.GetBytes(rosterId), .. BitConverter.GetBytes((ushort)body.Length), .. body];

        using var run = Begin(out var receiver);
        var cutter = new FrameCutter((id, bytes) => NetManager.RevSockectEven(id, bytes));
        void Deliver()
        {
            // With its header the frame is just over 32 KB, so it takes five reads, the last one
            // short.
            for (var at = 0; at < frame.Length; at += 8192)
                cutter.OnReceive(frame.AsSpan(at, Math.Min(8192, frame.Length - at)));

            GameLoop.Step(0);
        }

        var ratio = Figure.Ratio(Deliver, () => Actor_GetInfo_SC.Parser.ParseFrom(body), calls: 20, rounds: 300);
        // A roster that got lost on the way would make the delivery look fast, so the content is
        // compared before the ratio is reported.
        if (!roster.Equals(receiver.Roster)) throw new InvalidOperationException("The roster did not arrive.");
        Figure.AtMost("from the bytes of a 32 KB roster to its handler, beside the plain parse", ratio, 1.3, "times");
        Figure.AtMost("allocated by a frame without messages", Figure.AllocatedBytes(() => GameLoop.Step(0)), 0, "bytes");
    }

    /// <summary>Numbered messages go out through the client, and an echo brings them back to a handler.</summary>
    [Benchmark]
    public static void SmallMessages()
    {
        const ulong count = 500_000;
        const ulong eachFrame = 1000;
        using var run = Begin(out var receiver);
        // Port 0 lets the system choose a free port, which is read back for the connection.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var connecter = NetManager.Instance.GenerateNetConnecter();
        NetManager.Instance.SetCurrentConnect(connecter);
        connecter.ConnectServer("127.0.0.1", $"{((IPEndPoint)listener.LocalEndpoint).Port}");
        using var echo = listener.AcceptTcpClient();
        // Not awaited: it copies in the background for as long as the connection lives.
        echo.GetStream().CopyToAsync(echo.GetStream());
        SpinWait.SpinUntil(connecter.IsConnect);

        var watch = Stopwatch.StartNew();
        // Goes on stepping after the last message is sent, until all are back or 60 seconds have
        // passed, so a lost message cannot hang the run.
        for (var sent = 0ul; receiver.InOrder < count && watch.Elapsed.TotalSeconds < 60; GameLoop.Step(0))
        {
            for (var end = Math.Min(sent + eachFrame, count); sent < end; sent++)
                NetManager.Instance.SendMsg(eMsgID.eMsg_ClientPing_SC, new ClientPing_SC { TimeStamp = sent });
        }

        Figure.AtLeast("small messages out and back", receiver.InOrder / watch.Elapsed.TotalSeconds, 20_000, "a second");
        // The numbers run from 0 to count - 1, so InOrder cannot exceed count and the unsigned
        // difference cannot wrap.
        Figure.AtMost("lost or out of order", count - receiver.InOrder, 0, "messages");
    }

    private static TestRun Begin(out Receiver receiver)
    {
        var run = new TestRun(typeof(NetManager).Assembly);
        NativeManager.Initial(typeof(ProtoMsgManager), typeof(TimerManager), typeof(NetManager));
        ProtoEventManager.AddHandlers([typeof(Receiver)]);
        ProtoEventManager.RegistEventObject(receiver = new Receiver());
        return run;
    }

    private static ActorObj Actor(uint number) => new()
    {
        Guid = 7_000_000_000ul + number, Baseid = 101 + number, Lv = 40, Exp = 1234, Rank = 2, Time = 1_800_000_000, Skilllv = 1,
        UltimateLv = 3, BattleLv = 4, PassiveLv = 2, Favorability = 0, WeaponGuid = 8_000_000_000ul + number,
    };

    private sealed class Receiver : IProtoReceiver
    {
        public Actor_GetInfo_SC? Roster { get; private set; }

        public ulong InOrder { get; private set; }

        [RegistProtoEvent(eMsgID.eMsg_Actor_GetInfo_SC)]
        private void ProcessRoster(Actor_GetInfo_SC roster) => Roster = roster;

        [RegistProtoEvent(eMsgID.eMsg_ClientPing_SC)]
        private void ProcessNumber(ClientPing_SC message)
        {
            // Only the next expected number counts. If 2 arrives before 1, InOrder stops at 2, and
            // all later messages are reported as missing.
            if (message.TimeStamp == InOrder) InOrder++;
        }
    }
}
