/*
 * Feeds byte streams to a FrameCutter in pieces and compares the frames that its callback hands
 * out. The callback stores each body in _frames as a hex string, so frames compare by content. The
 * last test uses a cutter of its own and measures memory instead.
 */
namespace LanternDrift.Tests;

public sealed class FrameCutterTests
{
    private readonly List<(int Id, string Body)> _frames = [];
    private readonly FrameCutter _cutter;

    public FrameCutterTests() => _cutter = new FrameCutter((id, body) => _frames.Add((id, Convert.ToHexString(body.Bytes))));

    [Fact]
    public void A_frame_comes_out_with_its_last_byte_and_no_sooner()
    {
        // A header holds id and length, two bytes each, low byte first. CD 00 00 00 is id 205
        // without a body; 2D 01 02 00 is id 301 (0x012D) with the two bytes 08 07. The last three
        // bytes open a third frame.
        _cutter.OnReceive([0xCD, 0, 0, 0, 0x2D, 1, 2, 0, 8, 7, 0xFF, 0xFF, 1]);
        Assert.Equal([(205, ""), (301, "0807")], _frames);

        // Completes the length, 1, but the body byte is still missing, so no frame may come out
        // yet.
        _cutter.OnReceive([0]);
        Assert.Equal(2, _frames.Count);

        _cutter.OnReceive([9]);
        Assert.Equal((65_535, "09"), _frames[2]);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(8192)]
    [InlineData(200_000)]
    public void Any_frames_come_out_whole_however_the_stream_is_cut(int longestPiece)
    {
        var random = new Random(longestPiece);
        // With the four header bytes, 8188 and 8189 make frames of 8192 and 8193 bytes, on either
        // side of a piece size used above. 65,535 is the largest length that two bytes can hold.
        int[] lengths = [0, 0, 1, 3, 4, 5, 255, 256, 8188, 8189, 65_535];
        var sent = random.GetItems(lengths, 200)
            .Select(length => (Id: random.Next(65_536), Body: Noise(random, length))).ToList();

        ReadOnlySpan<byte> stream = [.. sent.SelectMany(frame => NetRun.Frame(frame.Id, frame.Body))];
        while (!stream.IsEmpty)
        {
            // The upper bound of Next is exclusive, so pieces have 0 to longestPiece bytes and
            // empty ones occur as well.
            var count = Math.Min(random.Next(longestPiece + 1), stream.Length);
            _cutter.OnReceive(stream[..count]);
            stream = stream[count..];
        }

        Assert.Equal(sent.Select(frame => (frame.Id, Convert.ToHexString(frame.Body))), _frames);
    }

    [Fact]
    public void Noise_costs_no_more_memory_than_its_own_length_and_one_frame()
    {
        var noise = Noise(new Random(1), 4_000_000);
        // The callback does nothing, because the hex strings of the shared cutter would count as
        // allocations.
        var cutter = new FrameCutter((_, _) => { });

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var at = 0; at < noise.Length; at += 100)
            cutter.OnReceive(noise.AsSpan(at, 100));

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, noise.Length + 100_000);
    }

    private static byte[] Noise(Random random, int length)
    {
        var bytes = new byte[length];
        random.NextBytes(bytes);
        return bytes;
    }
}
