namespace LanternDrift.Records;

/// <summary>
/// A row of a configuration table: a plain structure named "CDataset" + table + "Data" whose first field is its key. Rows
/// cross the battle library's boundary byte for byte, so fields lie in their declared order and have one of six types:
/// <c>int</c>, <c>float</c>, <see cref="SStr"/>, <see cref="SVecI"/>, <see cref="SVecF"/> and <see cref="SVecS"/>.
/// </summary>
public interface IRecord;
