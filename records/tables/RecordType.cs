/*
 * Describes the memory layout of the record structures, found by reflection over this assembly
 * when the type is first used. TableReader writes JSON values into raw row bytes at the offsets
 * given here, and Table reads them back with the same offsets and size. The lookups search All,
 * whose entries are built once.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace LanternDrift.Records;

public enum FieldKind { Int, Float, Text, IntList, FloatList, TextList }

public sealed record RecordField(string Name, FieldKind Kind, int Offset)
{
    /// <summary>
    /// Encoded once, so that TableReader can compare it with each JSON property name without making
    /// a string.
    /// </summary>
    internal byte[] Utf8Name { get; } = Encoding.UTF8.GetBytes(Name);
}

/// <summary>What is known of a record structure: its table's name, its size and its fields.</summary>
public sealed class RecordType
{
    private const string Prefix = "CDataset";
    private const string Suffix = "Data";

    /// <summary>
    /// Must stand above All: static initializers run in textual order, and building All reads this
    /// map. A record field of a type not listed here makes that initialization throw.
    /// </summary>
    private static readonly Dictionary<Type, FieldKind> _kinds = new()
    {
        [typeof(int)] = FieldKind.Int,
        [typeof(float)] = FieldKind.Float,
        [typeof(SStr)] = FieldKind.Text,
        [typeof(SVecI)] = FieldKind.IntList,
        [typeof(SVecF)] = FieldKind.FloatList,
        [typeof(SVecS)] = FieldKind.TextList,
    };

    private RecordType(Type type, int index)
    {
        Type = type;
        Index = index;
        // Cuts by length alone, so the name must have both parts: CDatasetWeapon_lvData becomes
        // "weapon_lv".
        TableName = type.Name[Prefix.Length..^Suffix.Length].ToLowerInvariant();
        Size = RuntimeHelpers.SizeOf(type.TypeHandle);
        // Reflection promises no order, so the offsets restore the declared one. Padding counts:
        // in a 64-bit process, CDatasetWeaponData has ID at 0, Name at 8 and Icon at 32.
        Fields =
        [
            .. type.GetFields(BindingFlags.Public | BindingFlags.Instance)
                .Select(field => new RecordField(field.Name, _kinds[field.FieldType], (int)Marshal.OffsetOf(type, field.Name)))
                .OrderBy(field => field.Offset),
        ];
    }

    /// <summary>Every record type, by name.</summary>
    public static IReadOnlyList<RecordType> All { get; } =
    [
        .. typeof(IRecord).Assembly.GetExportedTypes()
            .Where(type => type.IsValueType && type.IsAssignableTo(typeof(IRecord)))
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select((type, index) => new RecordType(type, index)),
    ];

    public Type Type { get; }

    /// <summary>Its place in <see cref="All"/>.</summary>
    public int Index { get; }

    /// <summary>"CDatasetActor_lvData".</summary>
    public string ClassName => Type.Name;

    /// <summary>"actor_lv": the name of the table's file, without ".json".</summary>
    public string TableName { get; }

    public int Size { get; }

    /// <summary>In their declared order; the first is the key.</summary>
    public IReadOnlyList<RecordField> Fields { get; }

    /// <summary>
    /// Table and TableReader read the key at the very start of a row, where the first field lies.
    /// </summary>
    public bool HasTextKey => Fields[0].Kind == FieldKind.Text;

    public static RecordType Of<T>() where T : unmanaged, IRecord => Cache<T>.Type;

    public static RecordType? ByClassName(string? name) => All.FirstOrDefault(type => type.ClassName == name);

    /// <summary>
    /// Case matters, and table names are in lower case: "Weapon" finds nothing and gives null.
    /// </summary>
    public static RecordType? ByTableName(string name) => All.FirstOrDefault(type => type.TableName == name);

    private static class Cache<T>
    {
        /// <summary>
        /// Searched once for each T, then kept. Single throws if T isn't in All, for instance
        /// because it isn't public.
        /// </summary>
        public static readonly RecordType Type = All.Single(type => type.Type == typeof(T));
    }
}
