using static LanternDrift.Records.GlobalEnum;
using static LanternDrift.Records.GlobalEnum.eBattleAttr;

namespace LanternDrift.Records;

/// <summary>Which column of a row belongs to an attribute. Where a table has none, the value is 0.</summary>
internal static class AttributeColumns
{
    /// <summary>The base value.</summary>
    public static float Of(in this CDatasetAttributesData row, eBattleAttr attr) => attr switch
    {
        Attack => row.AttackBase,
        Defend => row.DefendBase,
        HPMax => row.HPMaxBase,
        Critical => row.Critical,
        CriticalDM => row.CriticalDM,
        MassDM => row.MassDM,
        AirDM => row.AirDM,
        HeatDM => row.HeatDM,
        FreezeDM => row.FreezeDM,
        ElectricityDM => row.ElectricityDM,
        PoisonDM => row.PoisonDM,
        DMClassA => row.DMClassA,
        DMClassB => row.DMClassB,
        DMClassC => row.DMClassC,
        DMClassD => row.DMClassD,
        DMClassE => row.DMClassE,
        DMClassF => row.DMClassF,
        RESMass => row.RESMass,
        RESAir => row.RESAir,
        RESHeat => row.RESHeat,
        RESFreeze => row.RESFreeze,
        RESElectricity => row.RESElectricity,
        RESPoison => row.RESPoison,
        RESClassA => row.RESClassA,
        RESClassB => row.RESClassB,
        RESClassC => row.RESClassC,
        RESClassD => row.RESClassD,
        RESClassE => row.RESClassE,
        RESClassF => row.RESClassF,
        _ => 0,
    };

    /// <summary>Percent of the base value.</summary>
    public static float Of(in this CDatasetActor_lvData row, eBattleAttr attr) => attr switch
    {
        Attack => row.AttackTune,
        Defend => row.DefendTune,
        HPMax => row.HPMaxTune,
        _ => 0,
    };

    /// <summary>Percent on top.</summary>
    public static float Of(in this CDatasetActor_lv_evolutionData row, eBattleAttr attr) => attr switch
    {
        Attack => row.AttackTune,
        Defend => row.DefendTune,
        HPMax => row.HPMaxTune,
        _ => 0,
    };

    /// <summary>A flat bonus.</summary>
    public static float Of(in this CDatasetActor_rankData row, eBattleAttr attr) => attr switch
    {
        Attack => row.Attack,
        Defend => row.Defend,
        HPMax => row.HPMax,
        Critical => row.Critical,
        CriticalDM => row.CriticalDM,
        MassDM => row.MassDM,
        AirDM => row.AirDM,
        HeatDM => row.HeatDM,
        FreezeDM => row.FreezeDM,
        ElectricityDM => row.ElectricityDM,
        PoisonDM => row.PoisonDM,
        DMClassA => row.DMClassA,
        DMClassB => row.DMClassB,
        DMClassC => row.DMClassC,
        DMClassD => row.DMClassD,
        DMClassE => row.DMClassE,
        DMClassF => row.DMClassF,
        _ => 0,
    };

    /// <summary>The base value.</summary>
    public static float Of(in this CDatasetWeapon_lvData row, eBattleAttr attr) => attr switch
    {
        Attack => row.Attack,
        Defend => row.Defend,
        HPMax => row.HPMax,
        Critical => row.Critical,
        CriticalDM => row.CriticalDM,
        RESMass => row.RESMass,
        RESAir => row.RESAir,
        RESHeat => row.RESHeat,
        RESFreeze => row.RESFreeze,
        RESElectricity => row.RESElectricity,
        RESPoison => row.RESPoison,
        RESClassA => row.RESClassA,
        RESClassB => row.RESClassB,
        RESClassC => row.RESClassC,
        RESClassD => row.RESClassD,
        RESClassE => row.RESClassE,
        RESClassF => row.RESClassF,
        _ => 0,
    };

    /// <summary>Percent of the level's value.</summary>
    public static float Of(in this CDatasetWeaponData row, eBattleAttr attr) => attr switch
    {
        Attack => row.AttackTune,
        Defend => row.DefendTune,
        HPMax => row.HPMaxTune,
        Critical => row.CriticalTune,
        CriticalDM => row.CriticalDMTune,
        RESMass => row.RESMassTune,
        RESAir => row.RESAirTune,
        RESHeat => row.RESHeatTune,
        RESFreeze => row.RESFreezeTune,
        RESElectricity => row.RESElectricityTune,
        RESPoison => row.RESPoisonTune,
        RESClassA => row.RESClassATune,
        RESClassB => row.RESClassBTune,
        RESClassC => row.RESClassCTune,
        RESClassD => row.RESClassDTune,
        RESClassE => row.RESClassETune,
        RESClassF => row.RESClassFTune,
        _ => 0,
    };

    /// <summary>A flat bonus.</summary>
    public static float Of(in this CDatasetWeapon_rankData row, eBattleAttr attr) => attr switch
    {
        Attack => row.Attack,
        Defend => row.Defend,
        HPMax => row.HPMax,
        Critical => row.Critical,
        CriticalDM => row.CriticalDM,
        MassDM => row.MassDM,
        AirDM => row.AirDM,
        HeatDM => row.HeatDM,
        FreezeDM => row.FreezeDM,
        ElectricityDM => row.ElectricityDM,
        PoisonDM => row.PoisonDM,
        DMClassA => row.DMClassA,
        DMClassB => row.DMClassB,
        DMClassC => row.DMClassC,
        DMClassD => row.DMClassD,
        DMClassE => row.DMClassE,
        DMClassF => row.DMClassF,
        _ => 0,
    };
}
