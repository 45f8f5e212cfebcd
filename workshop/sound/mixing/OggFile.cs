using OggVorbisEncoder;

namespace LanternDrift.Workshop;

public static class OggFile
{
    /// <summary>Writes Ogg Vorbis. Quality 0.4 is about 128 kbit/s in stereo.</summary>
    public static long Write(string file, string title, float[][] sound, float quality, bool loops)
    {
        // The encoder swallows the first 1024 samples. So it gets as many before them: silence, or for a loop its end.
        const int Lost = 1024;
        int length = sound[0].Length;
        sound = [.. sound.Select(channel => (float[])[.. loops ? channel[^Lost..] : new float[Lost], .. channel])];

        var info = VorbisInfo.InitVariableBitRate(sound.Length, Instrument.Rate, quality);
        var stream = new OggStream(Performance.Seed(title)); // a fixed number: the same sound gives the same file
        var comments = new Comments();
        comments.AddTag("TITLE", title);
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(comments));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));

        using var output = new FileStream(file, FileMode.Create);
        Flush(force: true);
        var state = ProcessingState.Create(info);
        const int Piece = 1024;
        for (int at = 0; at < length + Lost; at += Piece)
        {
            state.WriteData(sound, Math.Min(Piece, length + Lost - at), at);
            Pour();
        }
        state.WriteEndOfStream();
        Pour();
        Flush(force: true);
        return output.Length;

        void Pour()
        {
            while (!stream.Finished && state.PacketOut(out OggPacket packet))
            {
                stream.PacketIn(packet);
                Flush(force: false);
            }
        }

        void Flush(bool force)
        {
            while (stream.PageOut(out OggPage page, force))
            {
                output.Write(page.Header);
                output.Write(page.Body);
            }
        }
    }
}
