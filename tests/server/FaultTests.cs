using static Msg.eMsgID;

namespace LanternDrift.Tests;

public sealed class FaultTests : GameTest
{
    private static readonly SetGuide_CS _request = new() { Guide1 = 6 };
    private static readonly byte[] _reply =
        WireClient.Framed(new SetGuide_SC { Guide1 = 6, Guide2 = 0, Result = eErrCode_Success });

    [Theory]
    [InlineData(nameof(ServerFaults.CutAt), eMsg_SetGuide_CS, 0, 0)]
    [InlineData(nameof(ServerFaults.CutAt), eMsg_SetGuide_SC, 6, 0)]
    [InlineData(nameof(ServerFaults.CutInside), eMsg_SetGuide_SC, 6, 0.5)]
    [InlineData(nameof(ServerFaults.CutAfter), eMsg_SetGuide_SC, 6, 1)]
    public void A_cut_ends_the_stream_where_it_was_planned(string fault, eMsgID id, ulong saved, double shareOfReply)
    {
        typeof(ServerFaults).GetMethod(fault)!.Invoke(Server.Faults, [id]);
        Client.Send([.. WireClient.Framed(_request), .. WireClient.Framed(new SetGuide_CS { Guide1 = 99 })]);

        Assert.True(Client.Traffic.ClosedByServer);
        Assert.Equal(_reply[..(int)(_reply.Length * shareOfReply)], Client.ReadToEnd());
        Assert.Equal((saved, 0), (Player.Guide1, Server.Faults.Pending));
        Server.LogIn().Ask<SetGuide_SC>(_request);
    }

    [Fact]
    public void A_dropped_reply_is_lost_and_a_delayed_one_is_overtaken()
    {
        Server.Faults.Drop(eMsg_SetGuide_SC);
        Server.Faults.Delay(eMsg_PlayerInfo_SC);
        Client.Send(_request);
        Client.Send(new PlayerInfo_CS());
        Client.Ask<ClientPing_SC>(new ClientPing_CS());
        Assert.Empty(Client.Pushes);

        Server.Faults.Resume();
        Assert.Equal(6UL, Assert.IsType<PlayerInfo_SC>(Client.ReadAll().Single()).Guide[0]);
    }

    [Fact]
    public void A_stall_holds_everything_and_keeps_its_order()
    {
        Server.Faults.StallAt(eMsg_SetGuide_SC);
        Client.Send(_request);
        Client.Send(new PlayerInfo_CS());
        Assert.Empty(Client.ReadAll());

        Server.Faults.Resume();
        Assert.Equal([nameof(SetGuide_SC), nameof(PlayerInfo_SC)], Client.ReadAll().Select(message => message.Descriptor.Name));
    }

    [Fact]
    public void A_planned_refusal_repeats_the_requests_numbers_and_strikes_once()
    {
        var request = new GetRankWorld_CS { ActivityId = 2, Begin = 1, Count = 50 };
        Server.Faults.Refuse(eMsg_PuzzleGetRankWorld_CS, eErrCode_Server_Is_Busy);
        Client.Send(request);

        var refused = new GetRankWorld_SC { ErrCode = eErrCode_Server_Is_Busy, ActivityId = 2, Begin = 1 };
        Assert.Equal(refused, Client.ReadAll().Single());
        Assert.Equal(50, Client.Ask<GetRankWorld_SC>(request).RankData.Count);
    }

    [Fact]
    public void A_test_can_put_words_in_the_servers_mouth()
    {
        Server.Faults.Replace(new ClientPing_SC { ClientHotNo = 9 });
        Server.Faults.Push(new TaskChain_PC { ChainId = 3 });
        Assert.Equal(9, Client.Ask<ClientPing_SC>(new ClientPing_CS()).ClientHotNo);
        Assert.Equal(3, Client.Pushed<TaskChain_PC>().ChainId);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Once_the_server_has_answered_its_counts_are_final(bool byteByByte)
    {
        Server.Faults.ByteByByte = byteByByte;
        var request = WireClient.Framed(_request);
        for (var i = 0; i < 200; i++)
        {
            var before = Client.Traffic;
            Client.Send(request);
            var expected = new Traffic(
                before.BytesReceived + request.Length, before.BytesSent + _reply.Length, before.FramesSent + 1, false);
            Assert.Equal(expected, Client.Traffic);
            Assert.IsType<SetGuide_SC>(Client.Read());
        }
    }
}
