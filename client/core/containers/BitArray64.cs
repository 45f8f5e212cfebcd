/*
 * Keeps flags in a ulong and reaches a single one through a mask. The indexer, SetBit and UnsetBit
 * go through MaskOf, which rejects an index outside 0 to 63, while GetBits, SetBits and UnsetBits
 * take a ready mask and work on several flags at once. Enumeration yields 64 booleans from flag 0
 * upwards.
 */
using System.Diagnostics.CodeAnalysis;

namespace LanternDrift.Client;

/// <summary>64 flags in one number. Flag 0 is the lowest bit.</summary>
public record struct BitArray64
{
    private const int FlagCount = 64;

    public ulong Bits;

    public BitArray64(ulong bits) => Bits = bits;

    public readonly int Length => FlagCount;

    public bool this[int index]
    {
        readonly get => (Bits & MaskOf(index)) != 0;
        set => Bits = value ? Bits | MaskOf(index) : Bits & ~MaskOf(index);
    }

    public void SetBit(int index) => this[index] = true;

    public void UnsetBit(int index) => this[index] = false;

    public readonly ulong GetBits(ulong mask) => Bits & mask;

    public void SetBits(ulong mask) => Bits |= mask;

    public void UnsetBits(ulong mask) => Bits &= ~mask;

    /// <summary>
    /// The mask is dropped; the call matters for the exception it throws.
    /// </summary>
    public readonly void RequireIndexInBounds(int index) => MaskOf(index);

    [UnscopedRef]
    public readonly Enumerator GetEnumerator() => new(in Bits);

    public override readonly int GetHashCode() => Bits.GetHashCode();

    public override readonly string ToString() => $"BitArray64{{{Bits:B64}}}";

    /// <summary>
    /// Index 3 gives 8. The check is needed because a ulong shift uses the low six bits of its
    /// count, so 64 would silently select flag 0.
    /// </summary>
    [SuppressMessage("Usage", "CA2201", Justification = "A bad index fails as it does with an array.")]
    private static ulong MaskOf(int index) =>
        index is >= 0 and < FlagCount ? 1ul << index : throw new IndexOutOfRangeException($"Index out of bounds: {index}");

    /// <summary>Reads the array's live value, wherever the collector moves it.</summary>
    public ref struct Enumerator
    {
        private readonly ref readonly ulong m_Bits;
        /// <summary>
        /// Starts before flag 0, so Current throws until MoveNext has been called.
        /// </summary>
        private int m_Index = -1;

        public Enumerator(ref readonly ulong bits) => m_Bits = ref bits;

        public readonly bool Current => (m_Bits & MaskOf(m_Index)) != 0;

        public bool MoveNext() => ++m_Index < FlagCount;

        public readonly void RequireIndexInBounds() => MaskOf(m_Index);
    }
}
