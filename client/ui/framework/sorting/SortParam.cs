namespace LanternDrift.Client;

/// <summary>The key of one list entry: by ascending value, then the higher id first, then the one gained earlier.</summary>
public class SortParam : IComparable<SortParam>
{
    private ulong _compareValueUlong;
    private float _compareValueFloat;

    public enum eCompareValueType { TypeUlong, TypeFloat }

    public uint BaseId { get; set; }

    /// <summary>When the player gained the entry; 0 for one that isn't owned.</summary>
    public ulong Time { get; set; }

    public eCompareValueType compareValueType { get; private set; }

    private double Value => compareValueType == eCompareValueType.TypeFloat ? _compareValueFloat : (double)_compareValueUlong;

    public void SetValueUlong(ulong value)
    {
        _compareValueUlong = value;
        compareValueType = eCompareValueType.TypeUlong;
    }

    public void SetValueFloat(float value)
    {
        _compareValueFloat = value;
        compareValueType = eCompareValueType.TypeFloat;
    }

    public int CompareTo(SortParam? other)
    {
        if (other is null) return 1;

        // An entry without its table rows stays a whole 0 in a list of floats, and both must agree on their order.
        var byValue = compareValueType == eCompareValueType.TypeUlong && other.compareValueType == eCompareValueType.TypeUlong
            ? _compareValueUlong.CompareTo(other._compareValueUlong)
            : Value.CompareTo(other.Value);
        if (byValue != 0) return byValue;

        return BaseId != other.BaseId ? other.BaseId.CompareTo(BaseId) : Time.CompareTo(other.Time);
    }
}
