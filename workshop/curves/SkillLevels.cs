using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Workshop;

/// <summary>
/// Level 1 of a keeper's skill is typed; every further level adds a tenth of it. A skill that attacks or heals has its amount
/// in the bullet of the same id, which <c>Value1</c> hands to its behaviour. A passive one has it in <c>Value1</c> itself.
/// </summary>
internal static class SkillLevels
{
    public static (Table Skills, Table Bullets) Derive(Tables tables)
    {
        var skills = new SortedDictionary<int, CDatasetSkillData>(tables.All<CDatasetSkillData>().ToDictionary(row => row.ID));
        var bullets = new SortedDictionary<int, CDatasetBulletData>(tables.All<CDatasetBulletData>().ToDictionary(row => row.ID));
        var firstLevels =
            from actor in tables.All<CDatasetActorData>()
            from type in Enum.GetValues<eSkillType>()
            select tables.Get<CDatasetSkillData>(GlobalDefine.ToActorSkillId((uint)actor.ID, type, 1));

        foreach (var first in firstLevels)
        {
            var bullet = tables.Find<CDatasetBulletData>(first.ID);
            for (var level = 2; level <= Costs.TopSkillLevel; level++)
            {
                var id = first.ID + level - 1;
                if (bullet is { } shot) bullets[id] = shot with { ID = id, BulletAttack = Grown(shot.BulletAttack, level) };
                skills[id] = first with
                {
                    ID = id,
                    Description = TextOf(first, level),
                    NextDescription = TextOf(first, Math.Min(level + 1, Costs.TopSkillLevel)),
                    Value1 = bullet is null ? Grown(first.Value1, level) : id,
                };
            }
        }

        return (Table.Of([.. skills.Values]), Table.Of([.. bullets.Values]));
    }

    private static float Grown(float first, int level) => (float)Math.Round(first * (9 + level) / 10.0, 2);

    private static SStr TextOf(CDatasetSkillData first, int level) => new(first.Description.Text.TrimEnd('1') + level);
}
