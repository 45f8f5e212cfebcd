using System.Buffers.Binary;

namespace LanternDrift.Server;

/// <summary>Cuts a stream of bytes into frames. Holds at most one frame of the largest size.</summary>
internal sealed class FrameReader
{
    private readonly byte[] _buffer = new byte[Frame.HeaderSize + ushort.MaxValue];
    private int _start;
    private int _end;

    /// <summary>Where the next bytes go. Never empty once all whole frames are taken.</summary>
    public Span<byte> FreeSpace()
    {
        if (_start > 0)
        {
            _buffer.AsSpan(_start.._end).CopyTo(_buffer);
            _end -= _start;
            _start = 0;
        }

        return _buffer.AsSpan(_end);
    }

    public void Advance(int count) => _end += count;

    public Frame? Take()
    {
        var bytes = _buffer.AsSpan(_start.._end);
        if (bytes.Length < Frame.HeaderSize) return null;

        var size = Frame.HeaderSize + BinaryPrimitives.ReadUInt16LittleEndian(bytes[2..]);
        if (bytes.Length < size) return null;

        _start += size;
        return new Frame((eMsgID)BinaryPrimitives.ReadUInt16LittleEndian(bytes), bytes[Frame.HeaderSize..size].ToArray());
    }
}
