using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Records;

/// <summary>Maps the attributes of the roster onto the battle's value keys of the same name.</summary>
public static class CalculateCommon
{
    private static readonly UnitAttribute[] _values = Namesakes("");
    private static readonly UnitAttribute[] _rates = Namesakes("Rate");

    public static UnitAttribute ToUnitAttr(eBattleAttr attr) => (uint)attr < _values.Length ? _values[(int)attr] : default;

    /// <summary><see cref="UnitAttribute.None"/> for an attribute that has no rate.</summary>
    public static UnitAttribute ToUnitAttrRate(eBattleAttr attr) => (uint)attr < _rates.Length ? _rates[(int)attr] : default;

    private static UnitAttribute[] Namesakes(string suffix) =>
        [.. Enum.GetNames<eBattleAttr>().Select(name => Enum.TryParse(name + suffix, out UnitAttribute key) ? key : default)];
}
