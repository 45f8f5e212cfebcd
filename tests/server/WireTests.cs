/*
 * Tests the wire format and the server's handling of bad input, floods and shutdown over real
 * sockets. The fuzzing tests draw from Random with fixed seeds, through Any, Noise and Wild, so
 * each run builds the same input. Noise gives raw bytes, while Wild fills a real message type by
 * its descriptor to reach deeper into the handlers. Client is logged in and has read its earlier
 * replies before a test counts bytes or frames.
 */
using System.Net.NetworkInformation;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace LanternDrift.Tests;

public sealed class WireTests : GameTest
{
    [Fact]
    public void Frames_of_any_size_survive_any_way_of_cutting_the_stream()
    {
        var random = new Random(1);
        // The sizes sit at the edges: an empty body, both sides of one length byte, and the
        // largest length that two bytes hold.
        int[] sizes = [0, 1, 3, 4, 255, 256, 65_531, 65_535];
        // ToList fixes the frames; a lazy query would draw new random ones when compared later.
        var sent = Enumerable.Range(0, 400)
            .Select(_ => (Id: random.Next(1 << 16), Body: Noise(random, Any(random, sizes)))).ToList();
        var stream = sent.SelectMany(frame => WireClient.Framed(frame.Id, frame.Body)).ToArray().AsSpan();

        var reader = new FrameReader();
        var taken = 0;
        while (!stream.IsEmpty)
        {
            var space = reader.FreeSpace();
            Assert.False(space.IsEmpty);
            // Steps of 1 to 3 bytes cut through the four-byte header, while 100,000 is more than
            // the largest frame of 65,539.
            var count = Math.Min(Math.Min(space.Length, stream.Length), Any(random, [1, 2, 3, 5, 1400, 100_000]));
            stream[..count].CopyTo(space);
            reader.Advance(count);
            stream = stream[count..];
            // Takes all complete frames before more bytes go in, since one step can finish
            // several.
            for (; reader.Take() is { } frame; taken++)
                Assert.True((int)frame.Id == sent[taken].Id && frame.Body.SequenceEqual(sent[taken].Body), $"frame {taken}");
        }

        // The loop ends when the bytes run out, so a frame held back would show only here.
        Assert.Equal(sent.Count, taken);
    }

    [Fact]
    public void Every_request_gets_its_reply_or_a_closed_connection_whatever_its_body_and_the_player_stays_sound()
    {
        var routes = new Routes();
        var served = Array.FindAll(Enum.GetValues<eMsgID>(), id => routes.Find(id) is not null);
        var random = new Random(2);
        for (var i = 0; i < 2500; i++)
        {
            var id = Any(random, served);
            // One body in four is noise of under 40 bytes; the others are well-formed.
            var body = i % 4 == 0 ? Noise(random, random.Next(40)) : Wild(random, MessageIds.ParserOf(id)!).ToByteArray();
            Client.Send(WireClient.Framed((int)id, body));
            Server.Server.WaitUntilAnswered();
            if (Server.Server.TrafficOf(Client.Port) is { ClosedByServer: false })
            {
                // Pushes may come first, so only the last message is compared: a name ending in
                // _CS must be answered by the same name with _SC.
                Assert.Equal($"{id}".Replace("_CS", "_SC"), $"{MessageIds.IdOf(Client.ReadAll()[^1])}");
                continue;
            }

            // A closed connection is accepted only where no refusal can be built for this request.
            Assert.Null(Refusal.ReplyTo(new Frame(id, body), eErrCode_Param));
            Client.Dispose();
            Client = Server.LogIn();
        }

        // Writes the player and reads it back with checks, after all the requests have had their
        // effect.
        PlayerJson.ReadChecked(PlayerJson.Write(Player));
    }

    [Fact]
    public void Noise_on_one_connection_harms_no_other()
    {
        var random = new Random(3);
        for (var i = 0; i < 200; i++)
        {
            using var stranger = Server.Connect();
            stranger.Send(WireClient.Framed(Any(random, [200, 202, random.Next(1 << 16)]), Noise(random, random.Next(300))));
            // Not framed at all, so its first bytes are taken for whatever header they happen to
            // form.
            stranger.Send(Noise(random, random.Next(3000)));
            Client.Send(WireClient.Framed(random.Next(1 << 16), Noise(random, random.Next(300))));
            // Reads the answers to the noise too, and the ping's must come last.
            Client.Ask<ClientPing_SC>(new ClientPing_CS());
        }
    }

    [Fact]
    public void A_request_whose_reply_would_not_fit_a_frame_ends_the_connection()
    {
        var request = new CheckConditions_CS { ConditionIds = { Enumerable.Repeat(1, 30_000) } };
        Client.Send(request);
        // Not even a header of the oversized reply may arrive.
        Assert.Empty(Client.ReadToEnd());
    }

    [Fact]
    public async Task A_client_that_asks_without_reading_is_made_to_wait_and_loses_nothing()
    {
        const int count = 2_000_000;
        var ping = WireClient.Framed(new ClientPing_CS());
        var flood = Enumerable.Repeat(ping, count).SelectMany(bytes => bytes).ToArray();
        var before = Client.Traffic;
        // Runs apart because the write blocks once the server stops reading, and only the reads
        // below release it.
        var sending = Task.Run(() => Client.Send(flood));
        // An empty ping is a frame of 4 bytes, so bytes received / 4 is about the number of pings
        // received. The wait ends when replies lag by 50,000, or when the whole flood is in, which
        // fails the check below.
        while (Client.Traffic is var now && now.BytesReceived < flood.Length && now.BytesReceived / 4 - now.FramesSent < 50_000)
            await Task.Delay(10);

        // Another player must still be served while this connection is stalled.
        Server.LogIn(42).Ask<ClientPing_SC>(new ClientPing_CS());
        Assert.True(Client.Traffic.BytesReceived < flood.Length);
        // The clock stands still, so the replies are equally long and their total is known
        // beforehand.
        Client.Skip(count * WireClient.Framed(new ClientPing_SC { TimeStamp = (ulong)Server.Now, ClientHotNo = 0 }).Length);
        await sending;
        Assert.Equal(before.FramesSent + count, Client.Traffic.FramesSent);
    }

    [Fact]
    public void Both_ports_listen_on_loopback_only_and_are_given_back()
    {
        int[] ports = [Server.Server.Port, new Uri(Server.Server.HttpAddress).Port];
        // Queries the system on each call, so the second call sees the state after disposal.
        IEnumerable<string> Listening() =>
            IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners()
                .Where(at => ports.Contains(at.Port)).Select(at => $"{at.Address}");

        Assert.Equal(["127.0.0.1", "127.0.0.1"], Listening());
        Server.Server.Dispose();
        Assert.Empty(Listening());
    }

    private static T Any<T>(Random random, T[] choices) => choices[random.Next(choices.Length)];

    private static byte[] Noise(Random random, int size)
    {
        var bytes = new byte[size];
        random.NextBytes(bytes);
        return bytes;
    }

    /// <summary>A well-formed message whose numbers are near enough to real ones to get past the first checks.</summary>
    private static IMessage Wild(Random random, MessageParser parser)
    {
        var message = parser.ParseFrom(ByteString.Empty);
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            // The 1 fills three of thirteen places and so is the likeliest. As a UInt32, -1
            // becomes 4,294,967,295.
            var number = Any(random, [0, 1, 1, 1, 2, random.Next(90), 101, 1001, 2001, 2011, 101101, int.MaxValue, -1]);
            // Characters stay below 0xD000, clear of the surrogates, so strings encode as UTF-8. A
            // nested message is filled one time in three, which keeps the recursion short.
            // Repeated enums and types not listed stay unset.
            object? value = field.FieldType switch
            {
                FieldType.UInt32 => (uint)number,
                FieldType.UInt64 => (ulong)number,
                FieldType.Int32 => number,
                FieldType.Bool => number == 1,
                FieldType.Enum => field.IsRepeated ? null : Enum.ToObject(field.Accessor.GetValue(message).GetType(), number),
                FieldType.String => new string((char)random.Next(0xD000), random.Next(8)),
                FieldType.Message when random.Next(3) == 0 => Wild(random, field.MessageType.Parser),
                _ => null,
            };
            if (value is null) continue;
            // A repeated field has no setter, so its list gets one element.
            if (field.IsRepeated) ((System.Collections.IList)field.Accessor.GetValue(message)).Add(value);
            else field.Accessor.SetValue(message, value);
        }

        return message;
    }
}
