namespace LanternDrift.Client;

/// <summary>The body of one message. It takes the array over and doesn't copy it.</summary>
public sealed class ByteBuffer(byte[]? data)
{
    private byte[]? _data = data ?? [];

    /// <summary>The bytes themselves, for a reader that keeps nothing of them.</summary>
    public ReadOnlySpan<byte> Bytes => _data ?? throw new ObjectDisposedException(nameof(ByteBuffer));

    /// <summary>A copy of the caller's own.</summary>
    public byte[] ToBytes() => Bytes.ToArray();

    public void Close() => _data = null;
}
