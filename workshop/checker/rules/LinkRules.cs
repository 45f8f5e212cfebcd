/*
 * Checks columns of many tables by lists of text instead of code for each table. An entry such as
 * "drop: Item Count" names a table and its columns, and Review.Cells turns it into one cell for
 * each row and column. ReferencesResolve looks up the ids in the cells, ParallelListsMatch
 * compares the lengths of lists within a row, and NeededFieldsAreFilled asks for at least one
 * entry. A new column is covered by adding it to the right list; the methods stay as they are.
 * Other rules lean on this and pass over ids that lead nowhere.
 */
namespace LanternDrift.Workshop;

/// <summary>
/// What holds for many columns alike: ids name rows, lists that go together are equally long, nothing is left out.
/// </summary>
internal static class LinkRules
{
    /// <summary>
    /// Target is the table that has to hold the ids, and Columns are the places that name them. A
    /// table may point at itself, as mob does with EndSummon or stage with UnlockStage. A column
    /// missing from here isn't checked, even if another rule follows its ids.
    /// </summary>
    private static readonly (string Target, string[] Columns)[] _references =
    [
        ("activity", ["activity_rank_reward: Group"]),
        ("actor", ["stage: Actor", "stage_actor: ActorReplace", "temp_scene: Actor"]),
        ("arsenal", ["weapon: Arsenal", "arsenal: CombineArsenal"]),
        ("attributes", ["actor: Attributes", "mob: Attributes"]),
        ("behavior", ["skill: Behavior", "mob: Behavior EnterBehavior", "actor: EnterBehavior"]),
        ("buff", ["skill: Buff", "bullet: HitBuffID", "mob: BornBuff"]),
        ("bullet", ["mob: EverBullets", "skill: EverBullets", "level_battle: DropBullet"]),
        ("drop", ["drop_group: Drop RandomDropID"]),
        ("drop_group", ["stage: ClearReward LoopDrop", "stage_section: Drop DropFail", "gacha_config: Drop", "task: RewardDrop"]),
        ("item",
        [
            "actor: EvolutionItem", "actor_rank: CostItem", "actor_skill: CostItem", "weapon_rank: CostItem",
            "weapon: TransformItem", "drop: Item", "drop_group: ShowItem", "level: RewardItem", "task: RewardItem",
            "task_main: RewardItem", "stage: CostItem",
            "gacha_config: CostType1 CostType2 GuaranteeItemId GuaranteeItemId_small KeyItem",
            "activity_rank_reward: RewardItem1 RewardItem2 RewardItem3 RewardItem4",
        ]),
        ("mob", ["stage_wave: Mob1 Mob2 Mob3 Mob4 Mob5", "mob: EndSummon", "temp_scene: Mob"]),
        ("res_prefab",
        [
            "bullet: HitFX HitFollowFX", "buff: FX",
            "dialogue: LeftEffect LeftEmoji MiddleEffect MiddleEmoji RightEffect RightEmoji",
        ]),
        ("skill", ["arsenal: SkillID", "actor_skill: Skill", "actor: EvolutionSkill", "weapon: EvolutionSkill"]),
        ("stage", ["world_block: Stage UnlockStage", "stage: UnlockStage", "stage_actor: StageID", "activity: Subtype"]),
        ("stage_scene", ["stage_section: Scene"]),
        ("stage_section", ["stage_node: Section", "stage_actor: SectionID"]),
        ("stage_wave", ["stage_wave_group: Wave"]),
        ("stage_wave_group", ["stage_section: DefaultWaveGroup", "stage_wave_group: NextWaveGroup"]),
        ("task_main", ["stage: UnlockTask", "world_block: UnlockTask"]),
        ("trigger", ["stage_scene: TriggerIDs"]),
        ("unlock", ["item: AccessUnlock", "task: Unlock AccessUnlock", "task_main: Unlock AccessUnlock"]),
        ("weapon",
        [
            "actor: DefaultWeapon SubWeapon", "arsenal: CombineWeapon", "stage_default: WeaponDefault WeaponAdditional",
            "stage_actor: Weapon",
        ]),
        ("world_block", ["world_block: UnlockBlock"]),
    ];

    /// <summary>Each list is as long as the first. One with a question mark may also be left out.</summary>
    private static readonly string[] _parallel =
    [
        "actor: SubWeapon SubWeaponRank", "actor_rank: CostItem CostCount", "actor_skill: CostItem CostCount",
        "weapon: TransformItem TransformCount", "weapon_rank: CostItem CostCount", "arsenal: CombineWeapon CombineArsenal",
        "bullet: HitBuffID HitBuffTime", "mob: BornBuff BornBuffTime", "box: Count Weights", "item: TransformItem TransformCount",
        "drop: Item Count Weights?", "drop_group: ShowItem ShowItemCount?", "drop_group: RandomDropID RandomWeights?",
        "level: RewardItem RewardCount", "task: RewardItem RewardCount", "task: ConditionValue ConditionCount",
        "task_main: RewardItem RewardCount",
        "stage_actor: ActorReplace ActorLV ActorRank ActorEVO Weapon WeaponLV WeaponRank WeaponEVO",
        .. Enumerable.Range(1, 5).Select(slot => $"stage_wave: Mob{slot} Count{slot} Format{slot}?"),
    ];

    /// <summary>
    /// Written like the references, with a table and its columns. What stands here has to be filled
    /// in every row, so a column that may rightly be empty, such as Mob2 of a wave, doesn't belong
    /// in it.
    /// </summary>
    private static readonly string[] _needed =
    [
        "actor: Name Description Icon SmallIcon Gacha Img Model Rarity Attributes EvolutionItem DefaultWeapon",
        "attributes: GrowingType Radius AttackBase HPMaxBase", "skill: Name Description Icon",
        "weapon: Name Icon Rarity Arsenal EXPTune", "arsenal: Name Description Icon Rarity SkillID",
        "mob: Name Model Attributes RandomMini RandomMax", "bullet: MovementScript", "box: Count", "building: Size1 Size2",
        "building_lv: Name Icon Prefab", "world_block: Name Stage", "stage_node: Section",
        "stage: Name Description Icon MapBg Map Node MobLV", "stage_section: Name Icon Scene ExpTune", "stage_scene: Scene",
        "stage_wave_group: Wave", "stage_wave: Mob1", "temp_scene: Scene", "item: Name Description Icon Rarity", "drop: Item",
        "gacha_config: Name Description Button Image CostCount1 CostCount2 Times", "task: Name ConditionCount",
        "task_main: Name ConditionCount", "unlock: Name", "activity: Name LastTime", "dialogue: Group Dialog", "guidance: Group",
        "res_image: Path", "res_prefab: Path",
    ];

    /// <summary>
    /// Reports each bad id by itself, so a list with two of them gives two findings on the same
    /// cell.
    /// </summary>
    public static void ReferencesResolve(Review review)
    {
        foreach (var (target, columns) in _references)
        {
            // The columns of one target may belong to several tables, and Cells takes them all at
            // once.
            foreach (var cell in review.Cells(columns))
            {
                // Goes through Ids and not Number, because a cell may hold a whole list.
                foreach (var id in cell.Ids)
                    review.Require(review.Has(target, id), cell, $"{target}.json has no row {id}; add it there, or name another");
            }
        }
    }

    public static void ParallelListsMatch(Review review)
    {
        // "drop: Item Count Weights?" becomes "drop:", "Item", "Count" and "Weights?". The first
        // word keeps its colon, the second is the list that sets the length, and the rest are
        // measured against it.
        foreach (var words in _parallel.Select(line => line.Split(' ')))
        {
            // Puts table and leading column together again, here "drop: Item", which is the form
            // that Cells reads. There is one cell for each row.
            foreach (var first in review.Cells($"{words[0]} {words[1]}"))
            {
                // The followers are compared with the leading list only, not with each other;
                // equal to the first means equal to all.
                foreach (var name in words[2..])
                {
                    // Takes the column of the same row. The question mark has to go first, as it
                    // isn't part of the column's name.
                    var other = first[name.TrimEnd('?')];
                    // With three entries in Item, Count needs three; Weights? passes with three or
                    // none, but not with two. When the leading list is empty, the others have to
                    // be empty too. The finding goes to the follower, not to the leading list.
                    review.Require(other.Count == first.Count || (other.Count == 0 && name.EndsWith('?')), other,
                        $"has {other.Count} entries; write one for each of the {first.Count} in {words[1]}");
                }
            }
        }
    }

    public static void NeededFieldsAreFilled(Review review)
    {
        // Count is the number of entries, so this asks whether something is written and not
        // whether it is right; ids are left to ReferencesResolve.
        foreach (var cell in review.Cells(_needed))
            review.Require(cell.Count > 0, cell, "fill this in");
    }
}
