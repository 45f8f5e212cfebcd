using OggVorbisEncoder;

namespace LanternDrift.Workshop;

/// <summary>Writes Ogg Vorbis.</summary>
public sealed class OggFile : IDisposable
{
    /// <summary>Samples that the encoder swallows at the start. It gets as many before the sound.</summary>
    private const int Swallowed = 1024;

    /// <summary>Samples that the encoder takes at a time.</summary>
    private const int Piece = 1024;

    private readonly FileStream _output;
    private readonly OggStream _stream;

    private OggFile(string file, string title)
    {
        _output = new FileStream(file, FileMode.Create);
        // A stream has a number of its own. From the title, so that the same sound gives the same file.
        _stream = new OggStream(Chance.Seed(title));
    }

    public void Dispose() => _output.Dispose();

    /// <summary>Writes a sound and tells its bytes.</summary>
    /// <param name="quality">From 0 to 1.</param>
    public static long Write(string file, string title, float[][] sound, float quality, bool loops)
    {
        using var writer = new OggFile(file, title);
        var info = VorbisInfo.InitVariableBitRate(sound.Length, Instrument.Rate, quality);
        writer.WriteHead(info, title);
        writer.WriteSamples(info, [.. sound.Select(channel => WithLead(channel, loops))]);
        return writer._output.Length;
    }

    /// <summary>What is swallowed is silence, or a loop's own end.</summary>
    private static float[] WithLead(float[] channel, bool loops) =>
        [.. loops ? channel[^Swallowed..] : new float[Swallowed], .. channel];

    private void WriteHead(VorbisInfo info, string title)
    {
        var comments = new Comments();
        comments.AddTag("TITLE", title);
        _stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        _stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(comments));
        _stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        WritePages(force: true);
    }

    private void WriteSamples(VorbisInfo info, float[][] sound)
    {
        var encoder = ProcessingState.Create(info);
        var length = sound[0].Length;
        for (var at = 0; at < length; at += Piece)
        {
            encoder.WriteData(sound, Math.Min(Piece, length - at), at);
            WritePackets(encoder);
        }

        encoder.WriteEndOfStream();
        WritePackets(encoder);
        WritePages(force: true);
    }

    private void WritePackets(ProcessingState encoder)
    {
        while (!_stream.Finished && encoder.PacketOut(out var packet))
        {
            _stream.PacketIn(packet);
            WritePages(force: false);
        }
    }

    /// <param name="force">Also a page that isn't full.</param>
    private void WritePages(bool force)
    {
        while (_stream.PageOut(out var page, force))
        {
            _output.Write(page.Header);
            _output.Write(page.Body);
        }
    }
}
