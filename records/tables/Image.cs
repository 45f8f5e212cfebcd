using System.Runtime.InteropServices;

namespace LanternDrift.Records;

/// <summary>
/// The 24 bytes that stand for a text or a list inside a record: address, element count and a spare word. All zeros is the
/// empty one. What an image points to never moves and is never freed, so a copy of a record stays readable for ever; equal
/// contents are kept once, so loading the tables again costs no memory.
/// </summary>
[StructLayout(LayoutKind.Sequential, Size = 24)]
internal readonly unsafe struct Image(nint address, int count)
{
    public readonly nint Address = address;
    public readonly int Count = count;

    public ReadOnlySpan<T> As<T>() where T : unmanaged => new((void*)Address, Count);

    public static Image Of<T>(ReadOnlySpan<T> elements) where T : unmanaged =>
        elements.IsEmpty ? default : new Image(Pool.Keep(MemoryMarshal.AsBytes(elements)), elements.Length);

    private sealed class Pool : IEqualityComparer<byte[]>, IAlternateEqualityComparer<ReadOnlySpan<byte>, byte[]>
    {
        private static readonly HashSet<byte[]> _kept = new(new Pool());

        public static nint Keep(ReadOnlySpan<byte> contents)
        {
            // The local server reads its tables on a thread of its own.
            lock (_kept)
            {
                if (!_kept.GetAlternateLookup<ReadOnlySpan<byte>>().TryGetValue(contents, out var block))
                    _kept.Add(block = Pinned(contents));
                return Marshal.UnsafeAddrOfPinnedArrayElement(block, 0);
            }
        }

        // A block ends with a zero byte that isn't part of its contents: texts cross the boundary as they lie here.
        private static byte[] Pinned(ReadOnlySpan<byte> contents)
        {
            var block = GC.AllocateArray<byte>(contents.Length + 1, pinned: true);
            contents.CopyTo(block);
            return block;
        }

        public byte[] Create(ReadOnlySpan<byte> contents) => Pinned(contents);

        public bool Equals(byte[]? x, byte[]? y) => x.AsSpan().SequenceEqual(y);

        public bool Equals(ReadOnlySpan<byte> contents, byte[] block) => contents.SequenceEqual(block.AsSpan(..^1));

        public int GetHashCode(byte[] block) => GetHashCode(block.AsSpan(..^1));

        public int GetHashCode(ReadOnlySpan<byte> contents)
        {
            var hash = new HashCode();
            hash.AddBytes(contents);
            return hash.ToHashCode();
        }
    }
}
