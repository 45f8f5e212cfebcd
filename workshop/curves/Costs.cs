using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Workshop;

/// <summary>
/// The materials for ranks, skills and evolution; their gold stands in var_int. A keeper ranks up with its element's material,
/// and whatever has to do with fighting takes that of the weapon's kind. Each comes in three grades.
/// </summary>
internal static class Costs
{
    private const int Rope = 2101;
    private const int Key = 2102;
    private const int TopRarity = 5;

    private static readonly int[] _actorRankLevels = [20, 40, 60, 70, 80];
    private static readonly int[] _weaponRankLevels = [40, 50, 60, 70, 80];
    private static readonly (int Grade, int Count)[] _rankMaterial = [(1, 3), (2, 3), (2, 8), (3, 3), (3, 6)];

    /// <summary>By skill level: the rank that opens it, and the material for leaving it.</summary>
    private static readonly (int Rank, int Grade, int Count)[] _skillSteps =
        [(0, 1, 1), (0, 1, 2), (0, 1, 4), (1, 2, 2), (1, 2, 3), (2, 2, 5), (2, 3, 2), (3, 3, 3), (4, 3, 5), (5, 0, 0)];

    public static int TopSkillLevel => _skillSteps.Length;

    public static IEnumerable<CDatasetActor_rankData> ActorRanks(CDatasetActorData actor) =>
        _actorRankLevels.Select((level, index) =>
        {
            var rank = index + 1;
            var (items, counts) = RankCost(rank, grade => OfElement(actor.DMType, grade));
            return new CDatasetActor_rankData
            {
                ID = (int)GlobalDefine.ToActorRankId((uint)actor.ID, (uint)rank),
                LV = level,
                CostItem = items,
                CostCount = counts,
                HPMax = 50 * actor.Rarity * rank,
                Defend = 2 * actor.Rarity * rank,
                Attack = 4 * actor.Rarity * rank,
                Critical = 2 * (rank / 2),
                CriticalDM = 10 * (rank / 3),
            };
        });

    public static IEnumerable<CDatasetWeapon_rankData> WeaponRanks(CDatasetWeaponData weapon) =>
        _weaponRankLevels.Select((level, index) =>
        {
            var rank = index + 1;
            var (items, counts) = RankCost(rank, grade => OfKind(weapon.WeaponType, grade));
            float Bonus(int element) => weapon.DMType == element ? 4 * rank : 0;
            return new CDatasetWeapon_rankData
            {
                ID = (int)GlobalDefine.ToWeaponRankId((uint)weapon.ID, (uint)rank),
                LV = level,
                CostItem = items,
                CostCount = counts,
                Attack = 3 * weapon.Rarity * rank,
                MassDM = Bonus(1),
                AirDM = Bonus(2),
                HeatDM = Bonus(3),
                FreezeDM = Bonus(4),
                ElectricityDM = Bonus(5),
            };
        });

    public static IEnumerable<CDatasetActor_skillData> ActorSkills(CDatasetActorData actor)
    {
        foreach (var type in Enum.GetValues<eSkillType>())
        {
            foreach (var (index, (rank, grade, count)) in _skillSteps.Index())
            {
                var id = (int)GlobalDefine.ToActorSkillId((uint)actor.ID, type, (uint)index + 1);
                var row = new CDatasetActor_skillData { ID = id, LV = index + 1, Skill = id, UnlockRank = rank };
                yield return count == 0 ? row : row with { CostItem = [OfKind(actor.WeaponType, grade)], CostCount = [count] };
            }
        }

        foreach (var (index, id) in actor.EvolutionSkill.Index())
        {
            yield return new()
            {
                ID = id,
                LV = index + 1,
                Skill = id,
                CostItem = [actor.EvolutionItem],
                CostCount = [Shards(actor, index)],
            };
        }
    }

    private static (SVecI Items, SVecI Counts) RankCost(int rank, Func<int, int> material)
    {
        var (grade, count) = _rankMaterial[rank - 1];
        return rank < _rankMaterial.Length
            ? ([material(grade), Rope], [count, 3 * rank])
            : ([material(grade), Rope, Key], [count, 3 * rank, 1]);
    }

    /// <summary>
    /// A keeper drawn again is one shard. The first stage takes one, and the later ones more of those who come more often.
    /// </summary>
    private static int Shards(CDatasetActorData actor, int stagesBefore) => 1 + stagesBefore * (TopRarity - actor.Rarity) / 2;

    private static int OfKind(int weaponType, int grade) => 2100 + 10 * weaponType + grade;

    private static int OfElement(int element, int grade) => 2140 + 10 * element + grade;
}
