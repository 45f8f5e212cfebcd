/*
 * Checks that the game's tables are there and hold the rows it asks for by a fixed number.
 * Problems met while reading the tables are passed on first, then missing tables are reported,
 * then missing rows. FixedRowsExist gathers its ids from the game's own enums and constants as
 * well as from literals, and hands each row of var_int to CheckVariable, which judges its value.
 * All findings go into the Review that is passed in; the class keeps nothing between calls.
 */
namespace LanternDrift.Workshop;

/// <summary>The files themselves, and the rows that the game's code asks for by number.</summary>
internal static class FileRules
{
    /// <summary>
    /// Split at single spaces, so each piece but the last has to end with one; without it two names
    /// would run together into a table that doesn't exist.
    /// </summary>
    private const string TableNames =
        "activity activity_rank_reward actor actor_lv actor_lv_evolution actor_rank actor_skill arsenal attributes behavior " +
        "box buff building building_lv bullet dialogue drop drop_group gacha_config guidance item level level_battle mob " +
        "mob_lv player_default res_image res_prefab skill stage stage_actor stage_default stage_map stage_node stage_scene " +
        "stage_section stage_wave stage_wave_group task task_main temp_scene trigger unlock var_float var_int version weapon " +
        "weapon_lv weapon_rank world_block";

    private const int SecondsPerEnergy = 300;

    public static void RowsAreReadable(Review review)
    {
        foreach (var (file, key, field, reason) in review.Tables.Problems)
            review.Report(file, key, field, reason);
    }

    public static void TablesExist(Review review)
    {
        foreach (var name in TableNames.Split(' ').Concat(TextRules.Interface).Concat(TextRules.Spoken))
        {
            // Only a missing table counts, so an empty one passes. The report has no key or field
            // because there is no row to point at.
            if (review.TableNamed(name) is null)
                review.Report(name + ".json", "", "", "the game loads this file; add it, if only as []");
        }
    }

    public static void FixedRowsExist(Review review)
    {
        // An id that stands in both sources is asked for twice, which changes nothing about what
        // is required.
        foreach (var id in Enum.GetValues<eVarIntKey>().Select(static key => (int)key).Concat(VariableIds.All))
            review.RequireRow<CDatasetVar_intData>(id, "the game reads this variable");
        foreach (var variable in review.All<CDatasetVar_intData>())
            CheckVariable(review, variable);

        // Kept in a list because it serves twice: the rows have to exist, and their UseValue is
        // checked below.
        int[] experienceItems = [.. GlobalDefine.ActorExpItems.Concat(GlobalDefine.WeaponExpItems).Select(id => (int)id)];
        foreach (var id in AttributeIds.All.Concat(experienceItems))
            review.RequireRow<CDatasetItemData>(id, "the screens show this item");
        // The pattern wants exactly two numbers: [100, 0] passes, while [100], [0, 5] and [100, 0,
        // 0] are reported.
        foreach (var item in review.All<CDatasetItemData>().Where(item => experienceItems.Contains(item.ID)))
            review.Require(item.UseValue is [> 0, >= 0], item, "UseValue", "write [experience, gold]");

        review.RequireRow<CDatasetVersionData>(1, "the settings screen shows it");
        review.RequireRow<CDatasetVersionData>((int)eVersionKey.ClientHotNo,
            "without it every ping sends the player to the title");
        review.RequireRow<CDatasetRes_prefabData>(1004, "it plays when a keeper becomes the leader");
        review.RequireRow<CDatasetActorData>((int)GlobalDefine.ActorIdRoza, "the announcements advertise this keeper");
        review.RequireRow<CDatasetWorld_blockData>(MapRules.Story, "the lobby asks for the story before it opens");
        review.RequireRow<CDatasetWorld_blockData>(MapRules.HardStory, "the lobby asks for the hard story before it opens");
        review.RequireRow<CDatasetStage_actorData>(1, "it is the beginners' story battle");
        // A row that exists has its TypeVar checked; a missing one is only reported as missing, as
        // there is no field to look at.
        if (review.Find<CDatasetStage_sectionData>(10101) is { } first)
            review.Require(first.TypeVar is [> 0, ..], first, "TypeVar",
                "name an opening dialogue; the battle tutorial waits for it");
        else
            review.RequireRow<CDatasetStage_sectionData>(10101, "it is the first battle");
    }

    private static void CheckVariable(Review review, CDatasetVar_intData variable)
    {
        // Each case gives whether the value holds and what to say if not. Row 0 fails whatever its
        // value, and ids without a case pass.
        var (holds, reason) = variable.ID switch
        {
            0 => (false, "remove this row: screens ask for variable 0 where something has no cost"),
            (int)eVarIntKey.POWER_INCREASE_TIME =>
                (variable.Value == SecondsPerEnergy, $"keep {SecondsPerEnergy}: the client uses it before tables load"),
            VariableIds.SectionBeforeGuide1 or VariableIds.SectionBeforeGuide2 =>
                (review.Has<CDatasetStage_sectionData>(variable.Value), "name a section; a tutorial follows it"),
            (int)eVarIntKey.Task_Daily_ItemID or (int)eVarIntKey.Task_Weekly_ItemID =>
                (review.Has<CDatasetItemData>(variable.Value), "name the merit item"),
            _ => (true, ""),
        };
        review.Require(holds, variable, "Value", reason);
    }
}
