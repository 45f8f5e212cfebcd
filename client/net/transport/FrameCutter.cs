using System.Buffers.Binary;

namespace LanternDrift.Client;

/// <summary>
/// Cuts a stream of bytes into frames: message id and body length, two bytes each and little-endian, then the body.
/// It never holds more than the one frame that is incomplete.
/// </summary>
internal sealed class FrameCutter(Action<int, ByteBuffer> onFrame)
{
    public const int HeaderSize = 4;

    private readonly byte[] _header = new byte[HeaderSize];
    private byte[]? _body;
    private int _filled;

    public void OnReceive(ReadOnlySpan<byte> bytes)
    {
        while (Fill(_body ?? _header, ref bytes))
        {
            if (_body is { } body)
            {
                _body = null;
                onFrame(BinaryPrimitives.ReadUInt16LittleEndian(_header), new ByteBuffer(body));
            }
            else
            {
                _body = GC.AllocateUninitializedArray<byte>(BinaryPrimitives.ReadUInt16LittleEndian(_header.AsSpan(2)));
            }
        }
    }

    /// <summary>Moves bytes into the header or the body. True when that is complete.</summary>
    private bool Fill(byte[] piece, ref ReadOnlySpan<byte> bytes)
    {
        var count = Math.Min(piece.Length - _filled, bytes.Length);
        bytes[..count].CopyTo(piece.AsSpan(_filled));
        bytes = bytes[count..];
        _filled += count;
        if (_filled < piece.Length) return false;

        _filled = 0;
        return true;
    }
}
