namespace LanternDrift.Workshop;

/// <summary>What a level costs and what it brings.</summary>
internal static class Levels
{
    private const int Curve = 1;
    private const int TopGrowth = 90;
    private const int TopMob = 100;
    private const int TopPlayer = 50;
    private const int TopBattle = 30;

    public static IEnumerable<CDatasetActor_lvData> Actor() => UpTo(TopGrowth).Select(level => new CDatasetActor_lvData
    {
        ID = (int)GlobalDefine.ToActorLvId(Curve, (uint)level),
        GrowingType = Curve,
        LV = level,
        EXP = Experience(50, level),
        AttackTune = Rising(100, 6, level),
        DefendTune = Rising(100, 6, level),
        HPMaxTune = Rising(100, 6, level),
        MoveSpeedTune = 100,
    });

    public static IEnumerable<CDatasetActor_lv_evolutionData> ActorEvolution() =>
        UpTo(GlobalDefine.MaxActorEvo).Select(stage => new CDatasetActor_lv_evolutionData
        {
            ID = stage, AttackTune = 5 * stage, DefendTune = 5 * stage, HPMaxTune = 5 * stage,
        });

    public static IEnumerable<CDatasetWeapon_lvData> Weapon() => UpTo(TopGrowth).Select(level => new CDatasetWeapon_lvData
    {
        ID = level,
        EXP = Experience(30, level),
        Attack = Rising(18, 1.6, level),
        HPMax = Rising(80, 10, level),
        Defend = Rising(6, 0.5, level),
        Critical = Rising(2, 0.1, level),
        CriticalDM = Rising(5, 0.3, level),
    });

    /// <summary>Health bends upwards, because the keepers of later stages also bring ranks, skills and rarer weapons.</summary>
    public static IEnumerable<CDatasetMob_lvData> Mob() => UpTo(TopMob).Select(level => new CDatasetMob_lvData
    {
        ID = (int)GlobalDefine.ToActorLvId(Curve, (uint)level),
        GrowingType = Curve,
        LV = level,
        AttackTune = Rising(100, 7, level),
        DefendTune = Rising(100, 6, level),
        HPMaxTune = Rising(100, 7, level) + (level - 1) * (level - 1) / 16,
        MoveSpeedTune = Math.Min(Rising(100, 0.3, level), 120),
    });

    /// <summary>
    /// A leg gives its energy cost as experience. Early levels pay that back, so the first evening never waits.
    /// </summary>
    public static IEnumerable<CDatasetLevelData> Player() => UpTo(TopPlayer).Select(level => new CDatasetLevelData
    {
        LV = level,
        EXP = 5 + 3 * level + level * level / 4,
        Energy = 119 + level,
        RewardItem = [AttributeIds.Energy, AttributeIds.Diamond],
        RewardCount = [10 + 2 * level, level % 5 == 4 ? 150 : 20],
    });

    /// <summary>The three bullets are the experience that a common, an elite and a boss creature leave.</summary>
    public static IEnumerable<CDatasetLevel_battleData> Battle() => UpTo(TopBattle).Select(level => new CDatasetLevel_battleData
    {
        LV = level, EXP = 50 * level - 10, DropBullet = [1, 2, 3],
    });

    private static IEnumerable<int> UpTo(int top) => Enumerable.Range(1, top);

    private static float Rising(double first, double step, int level) => (float)Math.Round(first + step * (level - 1), 1);

    private static int Experience(int first, int level) => (int)Math.Round(first * Math.Pow(level, 1.5) / 10) * 10;
}
