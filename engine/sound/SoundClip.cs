using System.Buffers.Binary;

namespace LanternDrift.Engine;

/// <summary>An Ogg Vorbis file. Its length is read from the page headers, so it is known without a sound card.</summary>
public sealed class SoundClip : IAsset<SoundClip>
{
    // In bytes: where the stream's header has its samples a second, where a page has the number of the last sample that
    // ends on it, and what both have to hold at least.
    private const int RateOffset = 12;
    private const int SamplesOffset = 6;
    private const int HeaderBytes = 16;

    private SoundClip(AssetFile file, float seconds)
    {
        Address = file.Address;
        Bytes = file.Bytes;
        Seconds = seconds;
    }

    public string Address { get; }

    public float Seconds { get; }

    internal byte[] Bytes { get; }

    public static SoundClip Read(AssetFile file)
    {
        ReadOnlySpan<byte> bytes = file.Bytes;
        var header = bytes.IndexOf("\u0001vorbis"u8);
        var lastPage = bytes.LastIndexOf("OggS\0"u8);
        if (header < 0 || lastPage < 0 || Math.Max(header, lastPage) + HeaderBytes > bytes.Length)
            throw new ContentException(file.Path, "it is no Ogg Vorbis file");

        var rate = BinaryPrimitives.ReadInt32LittleEndian(bytes[(header + RateOffset)..]);
        var samples = BinaryPrimitives.ReadInt64LittleEndian(bytes[(lastPage + SamplesOffset)..]);
        return rate > 0 && samples > 0
            ? new SoundClip(file, (float)samples / rate)
            : throw new ContentException(file.Path, "it holds no sound");
    }

    public override string ToString() => Address;
}
