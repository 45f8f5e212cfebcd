/*
 * Checks the rows by which keepers, weapons, mobs and buildings grow. Their keys are an owner or
 * curve times a factor plus a level or rank, so the rules take keys apart with division and
 * remainder and look for the neighbour at key - 1 or key + 1. KeysAreComposed checks the form of
 * the keys, which the rules for levels, ranks and skills then rely on to read them. SkillId builds
 * the keys of keepers' skills for SkillsRun and EvolutionsExist. The last rule compares the
 * amounts in skill texts with those in the tables.
 */
namespace LanternDrift.Workshop;

/// <summary>Levels, ranks, skills and evolution. The game finds these rows by arithmetic and stops at the first gap.</summary>
internal static class GrowthRules
{
    /// <summary>
    /// The factor between a growth curve and its level: key / PerCurve is the curve, key % PerCurve
    /// the level.
    /// </summary>
    private const int PerCurve = (int)GlobalDefine.ExcelLvParam;
    /// <summary>
    /// The same for an owner and its rank or building level. KeysAreComposed divides by it and
    /// RanksRise takes the remainder, so both have to use one factor.
    /// </summary>
    private const int PerOwner = (int)GlobalDefine.ExcelRankParam;

    /// <summary>Evolution stages stand among the skills, under a type of their own.</summary>
    private const int EvolutionType = 4;

    public static void KeysAreComposed(Review review)
    {
        foreach (var cell in review.Cells("actor_lv: ID", "mob_lv: ID"))
        {
            // Curve 3 at level 7 has to have the key 3 × PerCurve + 7.
            var key = cell["GrowingType"].Number * PerCurve + cell["LV"].Number;
            review.Require(cell.Number == key, cell, $"write GrowingType × {PerCurve} + LV, which is {key}");
        }

        foreach (var (table, owner, factor) in new[]
        {
            ("actor_rank", "actor", PerOwner), ("weapon_rank", "weapon", PerOwner), ("building_lv", "building", PerOwner),
            ("actor_skill", "actor", (int)GlobalDefine.ExcelSkillParam),
        })
        {
            // Whole division drops the rank, level or skill part and leaves the owner's id, which
            // has to be a row of the owner's table.
            foreach (var cell in review.Cells($"{table}: ID"))
                review.Require(review.Has(owner, cell.Number / factor), cell,
                    $"begin it with the id of a row of {owner}.json × {factor}");
        }

        // A key that ends in 03 needs level 3 in its own column.
        foreach (var cell in review.Cells("actor_skill: LV", "building_lv: Lv"))
            review.Require(cell.Number == cell["ID"].Number % 100, cell, "write the last two digits of the key");
    }

    public static void LevelsRun(Review review)
    {
        foreach (var table in new[] { "actor_lv", "weapon_lv", "level", "level_battle", "mob_lv" })
        {
            // The tables whose names begin with "level" have the level in a column of its own; in
            // the others it is the end of the key.
            foreach (var cell in review.Cells($"{table}: {(table.StartsWith("level", StringComparison.Ordinal) ? "LV" : "ID")}"))
            {
                // A number that is an exact multiple of PerCurve gives level 0, which is out of
                // range and reported.
                var level = cell.Number % PerCurve;
                review.Require(level is >= 1 and <= (int)GlobalDefine.DefaultMaxLv, cell,
                    $"levels run from 1 to {GlobalDefine.DefaultMaxLv}");
                // Level 1 is let off, because the number before it is no level of the same curve.
                // For level 5 the row numbered one less, level 4, has to exist.
                review.Require(level <= 1 || review.Has(table, cell.Number - 1), cell,
                    $"add level {level - 1}; growth ends at a gap");
                // Mobs are left out: nothing is asked of an EXP for their levels.
                if (table != "mob_lv") review.Require(cell["EXP"].Number > 0, cell["EXP"], "a level has to cost something");
            }
        }

        foreach (var (unit, levels) in new[] { ("actor", "actor_lv"), ("mob", "mob_lv") })
        {
            foreach (var cell in review.Cells($"{unit}: Attributes"))
            {
                // Attributes that don't exist are passed over here, since
                // LinkRules.ReferencesResolve reports them for both tables.
                if (review.Find<CDatasetAttributesData>(cell.Number) is { GrowingType: var curve })
                    review.Require(review.Has(levels, curve * PerCurve + 1), cell,
                        $"{levels}.json has no level 1 of its curve {curve}");
            }
        }
    }

    public static void RanksRise(Review review)
    {
        foreach (var (table, levels) in new[] { ("actor_rank", "actor_lv"), ("weapon_rank", "weapon_lv") })
        {
            // An empty level table gives 0 instead of an exception from Max, and then no rank can
            // lie below the top.
            var top = review.Cells($"{levels}: ID").Select(cell => cell.Number % PerCurve).DefaultIfEmpty().Max();
            // Maps each rank's key to its level. ToDictionary throws on a second row with the same
            // key, so keys have to be unique by now.
            var levelOf = review.Cells($"{table}: LV").ToDictionary(cell => cell["ID"].Number, cell => cell.Number);
            foreach (var cell in review.Cells($"{table}: ID"))
            {
                var rank = cell.Number % PerOwner;
                var level = cell["LV"];
                // Without a rank before it, `before` is 0, so a first rank only has to be above 0.
                // With a top of 80, ranks at 20 and 40 pass: 20 > 0, 40 > 20, and both are below
                // 80.
                var follows = levelOf.TryGetValue(cell.Number - 1, out var before);
                review.Require(rank == 1 || (rank > 1 && follows), cell, "number the ranks from 1 without a gap");
                review.Require(level.Number > before && level.Number < top, level,
                    $"choose a level above {before} and below {top}");
            }
        }
    }

    public static void SkillsRun(Review review)
    {
        foreach (var actor in review.All<CDatasetActorData>())
        {
            // Asks only for level 1 of each type; the loop below finds gaps in the levels after
            // it.
            foreach (var type in Enum.GetValues<eSkillType>())
                review.RequireRow<CDatasetActor_skillData>(SkillId(actor, type, 1), $"every keeper has a {type} skill");
        }

        foreach (var row in review.All<CDatasetActor_skillData>())
        {
            // Row …01 begins a run and needs no row before it; …03 needs …02.
            review.Require(row.ID % 100 == 1 || review.Has<CDatasetActor_skillData>(row.ID - 1), row, "ID",
                $"add row {row.ID - 1}");
            review.Require(row.Skill == row.ID, row, "Skill",
                "repeat the row's key; the ultimate's button finds its skill by that");

            // An evolution stage names what leads to it, and a skill's level what leads on.
            var isEvolution = row.ID / 100 % 10 == EvolutionType;
            // The hundreds digit of the key is the type: 1001402 / 100 % 10 is 4, an evolution
            // stage, which needs a cost even when it is the last. Another skill needs one only if
            // a next level exists, so its last level may go without.
            var isPaidFor = isEvolution || review.Has<CDatasetActor_skillData>(row.ID + 1);
            review.Require(!row.CostItem.IsEmpty || !isPaidFor, row, "CostItem",
                "name what this step costs; without that its button stays off");
        }
    }

    public static void EvolutionsExist(Review review)
    {
        foreach (var actor in review.All<CDatasetActorData>())
        {
            var stages = actor.EvolutionSkill;
            review.Require(stages.Count <= GlobalDefine.MaxActorEvo, actor, "EvolutionSkill",
                $"name at most {GlobalDefine.MaxActorEvo}");
            foreach (var (index, id) in stages.Index())
            {
                // The list counts from 0 and the stages from 1, so the second entry has to be the
                // skill key of stage 2.
                var wanted = SkillId(actor, (eSkillType)EvolutionType, index + 1);
                review.Require(id == wanted, actor, "EvolutionSkill", $"stage {index + 1} is {wanted}");
                review.RequireRow<CDatasetActor_skillData>(wanted, "it holds the cost of an evolution stage");
                // These rows have the bare stage number as their key, so all keepers share them.
                review.RequireRow<CDatasetActor_lv_evolutionData>(index + 1, "it holds the bonus of an evolution stage");
            }
        }
    }

    /// <summary>The amounts are typed into the texts, so a change of balance can leave them behind.</summary>
    public static void SkillTextsTellTheAmount(Review review)
    {
        foreach (var skill in review.All<CDatasetSkillData>().Where(skill => skill.Value1 != 0))
        {
            // With no behavior Value1 is the amount itself. Otherwise it is the id of a bullet,
            // and the amount is that bullet's attack. A missing bullet gives null, and the skill
            // is passed over.
            var amount = skill.Behavior == 0 ? skill.Value1 : review.Find<CDatasetBulletData>((int)skill.Value1)?.BulletAttack;
            if (amount is null || TextRules.English(review, skill.Description) is not { } text) continue;
            // The space before the amount keeps 20% from being found inside 120%; the one put
            // before the text lets the amount be its first word.
            review.Require($" {text}".Contains($" {amount}%"), skill, "Description",
                $"the skill gives {amount}%; say so in {skill.Description}");
        }
    }

    private static int SkillId(CDatasetActorData actor, eSkillType type, int level) =>
        (int)GlobalDefine.ToActorSkillId((uint)actor.ID, type, (uint)level);
}
