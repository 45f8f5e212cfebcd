/*
 * Checks the memory layout of the table records, how their texts and lists behave when zeroed or
 * printed, and the arithmetic of composed ids. The layout test walks RecordType.All and compares
 * it with the agreed sizes, so a new table or field needs a new figure in Sizes.
 */
namespace LanternDrift.Tests;

public sealed class RecordTests
{
    // Rows are copied byte for byte across the battle library's boundary.
    private const string Sizes = """
        actor=424 actor_lv=36 actor_lv_evolution=20 actor_rank=136 actor_skill=72 attributes=224 skill=168 weapon=296
        weapon_lv=92 weapon_rank=144 arsenal=168 mob=248 mob_lv=28 bullet=336 level_battle=32 box=56 buff=168 ai=112
        behavior=136 battle=28 trigger=56 math_expression=32 scene_turngame=56 building=48 building_lv=296 soldier=96
        soldier_lv=128 world_block=232 stage=312 stage_map=40 stage_node=40 stage_section=296 stage_scene=152 stage_default=80
        stage_actor=232 stage_wave=432 stage_wave_group=96 temp_scene=224 world=112 item=264 drop=136 drop_group=224
        gacha_config=304 activity=248 activity_rank_reward=48 task=392 task_main=232 level=64 unlock=96 unlock_features=8
        unlock_type=4 player_default=16 text_chinesetraditional=48 text_d_chinesetraditional=48 text_chinesesimplified=48
        text_d_chinesesimplified=48 text_english=48 text_d_english=48 dialogue=840 guidance=144 res_image=40 res_prefab=32
        var_int=8 var_float=8 value_default=32 version=56 job=32 trait=32
        """;

    [Fact]
    public void Every_record_has_its_agreed_size_and_its_fields_lie_in_order_without_needless_gaps()
    {
        // Both sides are sorted, so only a missing, extra or differently sized table fails, not
        // another order.
        var sizes = Sizes.Split([' ', '\n']).Order();
        Assert.Equal(sizes, RecordType.All.Select(type => $"{type.TableName}={type.Size}").Order());

        foreach (var type in RecordType.All)
        {
            var end = 0;
            foreach (var field in type.Fields)
            {
                // Numbers take 4 bytes; the other kinds take 24 and start at a multiple of 8.
                var (width, alignment) = field.Kind is FieldKind.Int or FieldKind.Float ? (4, 4) : (24, 8);
                // Rounds the end of the previous field up to the alignment: after one number, end
                // is 4, and (4 + 7) / 8 * 8 puts a text at 8.
                Assert.Equal((end + alignment - 1) / alignment * alignment, field.Offset);
                end = field.Offset + width;
            }
        }
    }

    [Fact]
    public void A_zeroed_record_reads_as_empty_texts_and_lists()
    {
        // No constructor runs for a default struct, so the accessors themselves must turn zeroed
        // fields into empty values, never null.
        var scene = default(CDatasetStage_sceneData);

        Assert.Equal("", scene.Scene);
        Assert.Empty(scene.TriggerIDs);
        Assert.Equal("", $"{scene.BornPoint}{scene.TriggerObjs}");
        Assert.Throws<IndexOutOfRangeException>(() => scene.TriggerIDs[0]);
    }

    [Fact]
    public void Lists_print_with_commas()
    {
        Assert.Equal("3,-1", SVecI.Create([3, -1]).ToString());
        Assert.Equal("1.50,2.00", SVecF.Create([1.5f, 2]).ToString());
        // An empty text at the front leaves no comma, but one in the middle does, so a printed
        // list doesn't always show how many entries it has.
        Assert.Equal("a,b", SVecS.Create([new(""), new("a"), new("b")]).ToString());
        Assert.Equal("a,,b", SVecS.Create([new("a"), new(""), new("b")]).ToString());
    }

    [Fact]
    public void Composed_keys_are_built_and_taken_apart()
    {
        // The level takes four digits, 3 × 10000 + 150, and the rank takes two, 1001 × 100 + 3. In
        // the skill id the last three digits, 205, hold type and level.
        Assert.Equal(30150u, GlobalDefine.ToActorLvId(3, 150));
        Assert.Equal(100103u, GlobalDefine.ToActorRankId(1001, 3));
        Assert.Equal(1001205u, GlobalDefine.ToActorSkillId(1001, GlobalEnum.eSkillType.Ultimate, 5));

        // Splitting must give back exactly the parts that were joined above.
        GlobalDefine.FromActorRankId(100103, out var actor, out var rank);
        Assert.Equal((1001u, 3u), (actor, rank));
        GlobalDefine.FromActorSkillId(1001205, out actor, out var type, out var level);
        Assert.Equal((1001u, GlobalEnum.eSkillType.Ultimate, 5u), (actor, type, level));
    }
}
