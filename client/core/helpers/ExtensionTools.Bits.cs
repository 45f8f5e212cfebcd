namespace LanternDrift.Client;

// Status bits. In a single number an index counts modulo 32; in an array it goes on through the words.
public static partial class ExtensionTools
{
    private const int _intBitCount = 32;

    public static void SetStatusByBit(this int source, out int target, int index, bool b) =>
        target = b ? source | (1 << index) : source & ~(1 << index);

    public static void SetStatusByBit(this uint source, out uint target, int index, bool b) =>
        target = b ? source | (1u << index) : source & ~(1u << index);

    public static void SetStatusByBit(this short source, out short target, int index, bool b)
    {
        ((int)source).SetStatusByBit(out var wide, index, b);
        target = index > 15 ? source : (short)wide;
    }

    public static void SetStatusByBit(this uint[]? source, int index, bool b)
    {
        var word = index / _intBitCount;
        if (word < source?.Length) source[word].SetStatusByBit(out source[word], index, b);
    }

    public static bool CheckStatusByBit(this int source, int index) => (source & (1 << index)) != 0;

    public static bool CheckStatusByBit(this uint source, int index) => (source & (1u << index)) != 0;

    public static bool CheckStatusByBit(this short source, int index) => ((int)source).CheckStatusByBit(index);

    public static bool CheckStatusByBit(this uint[]? source, int index) =>
        index / _intBitCount < source?.Length && source[index / _intBitCount].CheckStatusByBit(index);

    /// <summary>Sizes <paramref name="target"/> for that many bits. One of the right length keeps its bits.</summary>
    public static void InitialStatusByBit(this uint[]? source, ref uint[]? target, int bitCount)
    {
        var words = (bitCount + _intBitCount - 1) / _intBitCount;
        if (words > 0 && target?.Length != words) target = new uint[words];
    }
}
