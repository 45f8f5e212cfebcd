using System.Runtime.InteropServices;

namespace LanternDrift.Records;

/// <summary>The rows of one table in file order, at a fixed address, with their keys. It never changes.</summary>
public sealed class Table
{
    private readonly byte[] _bytes;
    private readonly Dictionary<int, int> _rowById = [];
    private readonly Dictionary<string, int> _rowByText = [];
    private Array? _records;

    /// <exception cref="ArgumentException">Two rows have the same key.</exception>
    internal Table(RecordType type, ReadOnlySpan<byte> rows)
    {
        Type = type;
        Count = rows.Length / type.Size;
        _bytes = GC.AllocateUninitializedArray<byte>(rows.Length, pinned: true);
        rows.CopyTo(_bytes);
        Address = Marshal.UnsafeAddrOfPinnedArrayElement(_bytes, 0);

        var ids = new int[type.HasTextKey ? 0 : Count];
        for (var row = 0; row < Count; row++)
        {
            if (type.HasTextKey) _rowByText.Add(Read<SStr>(row, 0), row);
            else _rowById.Add(ids[row] = Read<int>(row, 0), row);
        }

        Ids = SVecI.Create(ids);
    }

    public RecordType Type { get; }

    public int Count { get; }

    /// <summary>Where the first row lies, for as long as this table is held. The others follow without gaps.</summary>
    public nint Address { get; }

    /// <summary>The keys in file order; empty for a table with text keys.</summary>
    public SVecI Ids { get; }

    public static Table Of<T>(params ReadOnlySpan<T> rows) where T : unmanaged, IRecord =>
        new(RecordType.Of<T>(), MemoryMarshal.AsBytes(rows));

    /// <summary>The number of the row with that key, or -1.</summary>
    public int RowOf(int id) => _rowById.TryGetValue(id, out var row) ? row : -1;

    /// <inheritdoc cref="RowOf(int)"/>
    public int RowOf(ReadOnlySpan<char> key) =>
        _rowByText.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(key, out var row) ? row : -1;

    /// <summary>A field of a row, for programs that treat all tables alike: an int, a float, a text or a list.</summary>
    public object Value(int row, RecordField field) => field.Kind switch
    {
        FieldKind.Int => Read<int>(row, field.Offset),
        FieldKind.Float => Read<float>(row, field.Offset),
        FieldKind.Text => Read<SStr>(row, field.Offset),
        FieldKind.IntList => Read<SVecI>(row, field.Offset),
        FieldKind.FloatList => Read<SVecF>(row, field.Offset),
        _ => (object)Read<SVecS>(row, field.Offset),
    };

    internal T? Record<T>(int row) where T : unmanaged, IRecord => row < 0 ? null : Read<T>(row, 0);

    internal IReadOnlyList<T> Records<T>() where T : unmanaged, IRecord =>
        (T[])(_records ??= MemoryMarshal.Cast<byte, T>(_bytes.AsSpan()).ToArray());

    private T Read<T>(int row, int offset) where T : unmanaged => MemoryMarshal.Read<T>(_bytes.AsSpan(row * Type.Size + offset));
}
