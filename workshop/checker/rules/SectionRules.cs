/*
 * Checks the rows for sections, scenes and story squads, each public method on its own and in no
 * needed order. SectionsCanBePlayed and TargetsFitTheirType first pick a tuple of verdict, field
 * and reason by the section's type, so that one Require serves all cases and names the field at
 * fault. ScenesAreComplete and StorySquadsAreComplete check flat lists whose lengths must fit
 * together.
 */
using System.Text.RegularExpressions;

namespace LanternDrift.Workshop;

/// <summary>Single battles: they can be started, and they can be won.</summary>
internal static partial class SectionRules
{
    public static void SectionsCanBePlayed(Review review)
    {
        foreach (var section in review.All<CDatasetStage_sectionData>())
        {
            review.Require(section.CostItem == AttributeIds.Energy, section, "CostItem",
                $"write {AttributeIds.Energy}; the map counts regained energy only");
            // An empty list passes here, since All holds for no elements. The switch below is
            // stricter for a dialogue, whose first entry must be above 0: [0, 5] can pass this
            // line and still fails there.
            review.Require(section.TypeVar.All(group => group == 0 || DialogueRules.HasGroup(review, group)), section, "TypeVar",
                "name groups of dialogue.json, or 0 for none");
            var (holds, field, reason) = (eSectionType)section.Type switch
            {
                eSectionType.Battle =>
                    (section.DefaultWaveGroup != 0, "DefaultWaveGroup", "name the wave group that the battle starts with"),
                eSectionType.Dialogue =>
                    (section.TypeVar is [> 0, ..], "TypeVar", "name the dialogue group that this section plays"),
                _ => (false, "Type", "write 0 for a battle or 1 for a dialogue"),
            };
            review.Require(holds, section, field, reason);
        }
    }

    public static void TargetsFitTheirType(Review review)
    {
        foreach (var section in review.All<CDatasetStage_sectionData>())
        {
            // A value of the wrong shape falls through to the second arm of its type, which
            // explains the form. For type 1, [0, 30] means any 30 mobs and skips the lookup in the
            // waves, while [12, 0] fails for its count. For type 2, [90] fails with a TimeLimit of
            // 60, but passes with 90 or with 0.
            var (holds, field, reason) = (section.ClearType, section.ClearVar) switch
            {
                (0, var values) => (values.IsEmpty, "ClearVar", "leave it out; type 0 is won by defeating every wave"),
                (1, [var mob, > 0]) =>
                    (mob == 0 || MobsOf(review, section).Contains(mob), "ClearVar", $"no wave here brings mob {mob}"),
                (1, _) => (false, "ClearVar", "write [mob or 0 for any, how many]"),
                (2, [> 0 and var seconds]) =>
                    (section.TimeLimit == 0 || section.TimeLimit >= seconds, "TimeLimit", $"allow {seconds} s"),
                (2, _) => (false, "ClearVar", "write [seconds to hold out]"),
                (3, _) => (!section.ClearDescription.IsEmpty, "ClearDescription", "name the text that tells the goal"),
                _ => (false, "ClearType", "choose 0 (all waves), 1 (defeat), 2 (hold out) or 3 (a trigger decides)"),
            };
            review.Require(holds, section, field, reason);
        }
    }

    public static void ScenesAreComplete(Review review)
    {
        foreach (var scene in review.All<CDatasetStage_sceneData>())
        {
            review.Require(scene.BornPoint.Count % 2 == 0, scene, "BornPoint", "write pairs of x and z");
            // Two triggers need six numbers, in the order of the ids.
            review.Require(scene.TriggerDatas.Count == 3 * scene.TriggerIDs.Count, scene, "TriggerDatas",
                "write x, z and radius for each trigger");
            // Chunk leaves a single element at the end of an odd list. That can't match the
            // pattern of two, so a missing partner is caught as well.
            review.Require(scene.TriggerObjs.Chunk(2).All(prop => prop is [_, var place] && PropPlace().IsMatch(place)), scene,
                "TriggerObjs",
                "write pairs of an address and \"place;turn;scale;width;depth;cell x;cell y;trigger;comparison;count\"");
        }
    }

    public static void StorySquadsAreComplete(Review review)
    {
        foreach (var squad in review.All<CDatasetStage_actorData>())
        {
            // The levels lie in one flat list, three for each entry of ActorReplace: four members
            // need twelve.
            review.Require(squad.ActorSkill.Count == 3 * squad.ActorReplace.Count, squad, "ActorSkill",
                "write three levels for each member: ultimate, battle skill, passive");
        }
    }

    private static IEnumerable<int> MobsOf(Review review, CDatasetStage_sectionData section) =>
        MobsInWave.AllOf(review, section).Select(mobs => mobs.Kind.ID);

    /// <summary>
    /// Three triples of decimals, five whole numbers without sign, a comparison from 0 to 4 and a
    /// count. "0,0,0;0,90,0;1,1,1;1;1;0;0;0;2;5" fits; a decimal such as ".5" doesn't, as a digit
    /// must come before the point.
    /// </summary>
    [GeneratedRegex(@"^(-?\d+(\.\d+)?(,-?\d+(\.\d+)?){2};){3}(\d+;){5}[0-4];\d+$")]
    private static partial Regex PropPlace();
}
