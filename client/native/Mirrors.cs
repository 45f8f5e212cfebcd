namespace LanternDrift.Client;

/// <summary>
/// Copies of a record's texts and lists, made through the library. An empty list gives null. For merely reading, the
/// records' own members (<c>Text</c>, <c>Count</c>, the indexer) cost less and are never null.
/// </summary>
public static unsafe class Mirrors
{
    extension(SStr text)
    {
        public string _String => new NString(EntryPoints.STDStringToNString(&text));
    }

    extension(SVecI list)
    {
        public int[]? _Array => Elements(list, EntryPoints.STDVectorToNArray_Int).GetArray<int>();
    }

    extension(SVecF list)
    {
        public float[]? _Array => Elements(list, EntryPoints.STDVectorToNArray_Float).GetArray<float>();
    }

    extension(SVecS list)
    {
        public SStr[]? _Array => Elements(list, EntryPoints.STDVectorToNArray_String).GetArray<SStr>();
    }

    private static NArray Elements<T>(T list, delegate* unmanaged<T*, NArray*, void> convert) where T : unmanaged
    {
        NArray elements = default;
        convert(&list, &elements);
        return elements;
    }
}
