/*
 * Turns table rows into a BattlePlan, the complete description from which a battle is built. Stage
 * and Story both look up their rows, let Section make the common part, and then replace the squad
 * in a copy: Stage from the server's reply, Story from the story row. Test skips Section and fills
 * in only a wave, the born points and a starter, leaving the rest at the plan's defaults. Nothing
 * is kept between calls except the rulebook.
 */
using Msg;

namespace GameCenterPlugin;

/// <summary>Plans the three kinds of battle. Where the deciding row is missing there is a log line and no plan.</summary>
internal sealed class Planner(Rulebook rules)
{
    /// <summary>
    /// The stride of ActorSkill, which lists ultimate, battle skill and passive level seat after
    /// seat: seat 2 reads entries 6, 7 and 8.
    /// </summary>
    private const int SkillsOfAKeeper = 3;

    /// <param name="reply">The server's last start reply. It counts only if it is about this section.</param>
    public BattlePlan? Stage(int stageId, int sectionId, int sceneId, Stage_Start_SC? reply)
    {
        if (rules.Row<CDatasetStageData>(stageId) is not { } stage) return null;
        if (rules.Row<CDatasetStage_sectionData>(sectionId) is not { } section) return null;

        var plan = Section(stage, section, sceneId);
        // A reply about another section would bring the wrong squad. Without a matching one the
        // plan keeps the stage's own actor as starter, an empty roster and an experience factor of
        // 1.
        if (reply is null || reply.StageId != stageId || reply.SectionId != sectionId) return plan;

        KeeperSheet[] roster = [.. reply.ActorFixData.Select((actor, seat) => SheetOf(actor, seat, reply))];
        // ExpTune is a percentage, so 150 gives 1.5. The whole squad may join, but only its first
        // keeper enters unasked; an empty squad falls back to the stage's actor.
        return plan with
        {
            ExpFactor = section.ExpTune * 0.01f,
            Roster = roster,
            Starters = roster is [var first, ..] ? [first.ActorId] : plan.Starters,
        };
    }

    /// <summary>A battle of the story, whose squad the table gives.</summary>
    public BattlePlan? Story(int storyId)
    {
        if (rules.Row<CDatasetStage_actorData>(storyId) is not { } story) return null;
        if (rules.Row<CDatasetStageData>(story.StageID) is not { } stage) return null;
        if (rules.Row<CDatasetStage_sectionData>(story.SectionID) is not { } section) return null;

        // Unlike in Stage, every keeper of the row is a starter, and the experience factor stays
        // 1.
        return Section(stage, section, section.Scene.ElementAtOrDefault(0)) with
        {
            Roster = [.. story.ActorReplace.Select((_, seat) => SheetOf(story, seat))],
            Starters = [.. story.ActorReplace],
        };
    }

    /// <summary>A developer's test scene: one keeper against a single wave.</summary>
    public BattlePlan? Test(int testSceneId)
    {
        if (rules.Row<CDatasetTemp_sceneData>(testSceneId) is not { } scene) return null;

        // Ids without a creature rule drop out here, and a BornCount below 1 still brings one
        // creature.
        var packs = scene.Mob.Select(rules.Creature).OfType<CreatureRule>()
            .Select(creature => new Pack(creature, Math.Max(1, scene.BornCount), 0, Formation.AtOnce));
        return new BattlePlan
        {
            FirstGroup = new WaveGroupRule { Waves = [new WaveRule([.. packs], [.. scene.BornID])] },
            BornPoints = Points(scene.BornPoint),
            Starters = [scene.Actor],
        };
    }

    private BattlePlan Section(in CDatasetStageData stage, in CDatasetStage_sectionData section, int sceneId)
    {
        // A missing scene does not cancel the battle; a default row stands in for it.
        var scene = rules.Row<CDatasetStage_sceneData>(sceneId) ?? default;
        // Already complete for a dialogue, which returns it as it is. A fight overrides the goal
        // and adds its rules.
        var plan = new BattlePlan
        {
            Goal = Goal.Talk,
            AllowsAutoPlay = section.NoneAuto == 0,
            BornPoints = Points(scene.BornPoint),
            Starters = [stage.Actor],
        };
        if (section.Type == (int)GlobalEnum.eSectionType.Dialogue) return plan;

        // Only 0 to 3 are taken from the table. A 4 would otherwise become Talk and win the fight
        // at once, so it ends up as AllWaves, as do negative numbers.
        var goal = section.ClearType is >= 0 and <= (int)Goal.Trigger ? (Goal)section.ClearType : Goal.AllWaves;
        // ClearVar shifts with the goal: under Kills, 7 and 30 mean thirty kills of creature 7,
        // while under the other goals the first entry is the amount. A TimeLimit of 0 or less
        // means no limit.
        return plan with
        {
            Goal = goal,
            GoalMob = goal == Goal.Kills ? section.ClearVar.ElementAtOrDefault(0) : 0,
            GoalAmount = section.ClearVar.ElementAtOrDefault(goal == Goal.Kills ? 1 : 0),
            TimeLimit = section.TimeLimit > 0 ? Ticks.Of(section.TimeLimit) : Ticks.Forever,
            FirstGroup = rules.WaveGroup(section.DefaultWaveGroup),
            MobLevel = stage.MobLV + section.LVTune,
            EnergyFactor = Percent.Tune(section.EnergyTune),
            DamagePerLevel = section.LVDMTune,
            Triggers = [.. TriggersOf(scene)],
            Props = [.. scene.TriggerObjs.Chunk(2).Select(PropOf).OfType<PropRule>()],
        };
    }

    private IEnumerable<PlacedTrigger> TriggersOf(CDatasetStage_sceneData scene)
    {
        // Three numbers for each trigger, matched by position in TriggerIDs: the trigger at index
        // 2 owns numbers 6 to 8. An id without a rule is skipped but still uses up its position,
        // so the later ones stay aligned.
        var circles = scene.TriggerDatas.Chunk(3).ToArray();
        foreach (var (index, id) in scene.TriggerIDs.Index())
        {
            if (rules.Trigger(id) is not { } rule) continue;

            // A missing or incomplete triple does not drop the trigger; it is placed at the origin
            // with radius 0.
            yield return circles.ElementAtOrDefault(index) is [var x, var z, var radius]
                ? new PlacedTrigger(rule, new Vector2(x, z), radius)
                : new PlacedTrigger(rule, Vector2.Zero, 0);
        }
    }

    /// <summary>
    /// Only the second string of a pair is read. A leftover single string gives null, which the
    /// caller filters out.
    /// </summary>
    private PropRule? PropOf(SStr[] addressAndText) => addressAndText is [_, var text] ? PropRule.Parse(text, rules) : null;

    /// <summary>
    /// An odd last number is dropped, because a Vector2 cannot be made from one value: five numbers
    /// give two points.
    /// </summary>
    private static Vector2[] Points(SVecF pairs) =>
        [.. pairs.Chunk(2).Where(pair => pair.Length == 2).Select(pair => new Vector2(pair))];

    private static KeeperSheet SheetOf(ActorObj actor, int seat, Stage_Start_SC reply)
    {
        // An actor whose weapon is not in the reply gets an empty WeaponObj, so the weapon fields
        // below can be read without null checks.
        var weapon = reply.WeaponFixData.FirstOrDefault(weapon => weapon.Guid == actor.WeaponGuid) ?? new WeaponObj();
        return new KeeperSheet((int)actor.Baseid)
        {
            Level = actor.Lv,
            Rank = actor.Rank,
            Evolution = actor.Skilllv,
            UltimateLevel = actor.UltimateLv,
            BattleSkillLevel = actor.BattleLv,
            PassiveLevel = actor.PassiveLv,
            WeaponId = (int)weapon.Baseid,
            WeaponLevel = weapon.Lv,
            WeaponRank = weapon.Rank,
            Energy = reply.Others.ElementAtOrDefault(seat),
        };
    }

    private static KeeperSheet SheetOf(in CDatasetStage_actorData story, int seat)
    {
        // A column shorter than the squad yields 0 for the missing seats instead of throwing.
        static uint At(SVecI column, int index) => (uint)column.ElementAtOrDefault(index);

        // Indexed directly, since the seat comes from enumerating this same column; the others may
        // be shorter and go through a default.
        return new KeeperSheet(story.ActorReplace[seat])
        {
            Level = At(story.ActorLV, seat),
            Rank = At(story.ActorRank, seat),
            Evolution = At(story.ActorEVO, seat),
            UltimateLevel = At(story.ActorSkill, seat * SkillsOfAKeeper),
            BattleSkillLevel = At(story.ActorSkill, seat * SkillsOfAKeeper + 1),
            PassiveLevel = At(story.ActorSkill, seat * SkillsOfAKeeper + 2),
            WeaponId = story.Weapon.ElementAtOrDefault(seat),
            WeaponLevel = At(story.WeaponLV, seat),
            WeaponRank = At(story.WeaponRank, seat),
        };
    }
}
