using static LanternDrift.Records.UnitAttribute;

namespace GameCenterPlugin;

/// <summary>A unit's values by their keys.</summary>
internal sealed class Attributes
{
    /// <summary>The first of the six resistances to elements that the unit's blows pass by.</summary>
    public const UnitAttribute IgnoreRESMass = BuffKeys.GatheringReach + 1;

    /// <summary>The same for the six classes of damage.</summary>
    public const UnitAttribute IgnoreRESClassA = IgnoreRESMass + Kinds;

    /// <summary>How many elements there are, and how many classes of damage.</summary>
    public const int Kinds = 6;

    private const int Count = (int)IgnoreRESClassA + Kinds;

    /// <summary>The values that a rate raises. Each rate is the key after its value.</summary>
    private static readonly UnitAttribute[] _rated =
        [HPMax, HPRecover, Defend, Heal, Healed, MoveSpeed, Attack, MassDM, AirDM, HeatDM, FreezeDM, ElectricityDM, PoisonDM];

    private readonly float[] _values = new float[Count];

    /// <summary>All 0. Never written to.</summary>
    public static Attributes Nothing { get; } = new();

    public ref float this[UnitAttribute key] => ref _values[(int)key];

    public static Attributes Of(in CDatasetAttributesData row)
    {
        var values = new Attributes();
        foreach (var attr in Enum.GetValues<GlobalEnum.eBattleAttr>())
            values[CalculateCommon.ToUnitAttr(attr)] = Formulas.BaseValue(attr, row);

        values[Radius] = Math.Max(0, row.Radius);
        values[MoveSpeed] = row.MoveSpeedBase;
        values[Heal] = row.Heal;
        values[UnitAttribute.Block] = row.Block;
        values[Unbreak] = row.Unbreak;

        ReadOnlySpan<float> ignored =
        [
            row.IgnoreRESMass, row.IgnoreRESAir, row.IgnoreRESHeat,
            row.IgnoreRESFreeze, row.IgnoreRESElectricity, row.IgnoreRESPoison,
            row.IgnoreRESClassA, row.IgnoreRESClassB, row.IgnoreRESClassC,
            row.IgnoreRESClassD, row.IgnoreRESClassE, row.IgnoreRESClassF,
        ];
        ignored.CopyTo(values._values.AsSpan((int)IgnoreRESMass));
        return values;
    }

    public void CopyFrom(Attributes other) => other._values.AsSpan().CopyTo(_values);

    /// <summary>Once all bonuses are added: (base + additions) × rate × second rate.</summary>
    public void ApplyRates()
    {
        this[Attack] += this[AttackBase];
        this[Defend] += this[DefendBase];
        this[HPMax] += this[HPMaxBase];
        this[MoveSpeed] += this[MoveSpeedBase];

        foreach (var key in _rated)
            this[key] *= Percent.More(this[key + 1]);

        this[Attack] *= Percent.More(this[AttackRate2]);
        this[Defend] *= Percent.More(this[DefendRate2]);
        this[HPMax] *= Percent.More(this[HPMaxRate2]);
    }
}
