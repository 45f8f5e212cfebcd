/*
 * Checks that each tutorial group asked for exists, runs to its end and points at controls that
 * its screen has. _screens ties a screen's number to its template, and _asked extends it with
 * further groups; AskedGroupsExist uses its keys, ControlsExist its templates. StepsEnd follows
 * the Next links within each group. TaskRules shares _screens through IsScreen, so a new entry
 * there also becomes a valid target for tasks that open a screen.
 */
using System.Text.RegularExpressions;

namespace LanternDrift.Workshop;

/// <summary>Tutorials. A group that is asked for and doesn't reach its end comes back every time.</summary>
internal static partial class TutorialRules
{
    private const int LastGroup = 127;
    private const string Lobby = "UILobbyMain/UILobbyMain";
    private const string Battle = "UIBattle/UIBattle";
    /// <summary>
    /// Two templates, parted by a blank. ControlsExist splits at blanks and puts each name into a
    /// prefab address, so a name itself must not contain one.
    /// </summary>
    private const string World = "UIWorld/UIWorld UIWorld/WorldBG/WorldBG_02";
    private const string StageMap = "UISection/UISection";

    /// <summary>A screen asks for the group of its own number when it comes on top.</summary>
    private static readonly Dictionary<int, string> _screens = new()
    {
        [1] = World, [2] = "UIActorList/UIActorList", [3] = "UITeam/UITeamActor", [4] = "UIWeapon/UIWeapon",
        [5] = "UIRecycle/UIRecycle", [6] = "UIRank/UIRank", [7] = "UIGacha/UIGacha", [8] = Lobby, [13] = "UIActor/UIActor",
        [14] = "UIActorLvUp/UIActorLvUp", [16] = StageMap, [17] = "UITask/UITask",
    };

    /// <summary>The groups that the code asks for, with the templates that they play on.</summary>
    private static readonly Dictionary<int, string> _asked = new(_screens)
    {
        [9] = Battle, [10] = Battle, [11] = Battle, [15] = World, [18] = Lobby, [19] = Battle, [20] = Battle, [21] = StageMap,
        [22] = World, [23] = Battle, [26] = Battle,
    };

    public static bool IsScreen(int number) => _screens.ContainsKey(number);

    public static void AskedGroupsExist(Review review)
    {
        var groups = review.All<CDatasetGuidanceData>().Select(step => step.Group).ToHashSet();
        // Only groups without any step are left here; whether the steps lead to an end is up to
        // StepsEnd.
        foreach (var group in _asked.Keys.Except(groups))
            review.Report("guidance.json", "", "Group", $"the game asks for group {group}; give it at least one step");
        foreach (var section in review.All<CDatasetStage_sectionData>().Where(section => section.BackLobby != 0))
            review.Require(groups.Contains(section.BackLobby), section, "BackLobby", "name a group of guidance.json");
    }

    public static void StepsEnd(Review review)
    {
        foreach (var steps in review.All<CDatasetGuidanceData>().GroupBy(step => step.Group))
        {
            // The first row of a group is its entry, so the order of rows matters: a step placed
            // before it becomes the new start, and the old ones must then be reachable from there.
            var first = steps.First();
            var reached = Following(first);
            review.Require(steps.Key is >= 1 and <= LastGroup, first, "Group",
                $"a player's progress has room for 1 to {LastGroup}");
            foreach (var step in steps)
            {
                review.Require(step.Next == 0 || steps.Any(next => next.ID == step.Next), step, "Next",
                    "name a step of the same group, or 0");
                // Rests on Reach leaving out the start unless a path returns to it. In 1, 2, 3 and
                // back to 2, steps 2 and 3 are reported, but not 1, which only leads into the
                // circle.
                review.Require(!Following(step).Contains(step.ID), step, "Next", "the steps go in a circle; end them with 0");
                // The first step is allowed by its id, since no other step needs to lead to it.
                review.Require(step.ID == first.ID || reached.Contains(step.ID), step, "ID",
                    $"it is never shown; the group starts with its first row in the file, {first.ID}");
            }
        }

        // A last step and a missing row both give 0, and 0 gives 0 again, so the walk comes to
        // rest there.
        HashSet<int> Following(CDatasetGuidanceData step) =>
            MapRules.Reach(step.ID, id => [review.Find<CDatasetGuidanceData>(id)?.Next ?? 0]);
    }

    public static void ControlsExist(Review review)
    {
        foreach (var cell in review.Cells("guidance: FocusObjectName ClickButton").Where(cell => cell.Count > 0))
        {
            // These names carry a number set while the game runs, so no template is searched for
            // them. "StageButton_12" needs row 12 of stage; "WeaponItem2" has no kind, therefore
            // no table, and passes.
            if (NamedAtRunTime().Match(cell.Text) is { Success: true, Groups: var parts })
            {
                var table = TableBehind(parts["kind"].Value);
                review.Require(table is null || review.Has(table, int.Parse(parts["id"].Value)), cell,
                    $"{table}.json has no such row");
                continue;
            }

            // The remaining groups come from a section, for the lobby, or from a trigger in battle.
            var group = cell["Group"].Number;
            // The fixed list goes first. A group outside it belongs to the lobby if some section
            // names it in BackLobby, otherwise to the battle.
            var screen = _asked.GetValueOrDefault(group)
                ?? (review.All<CDatasetStage_sectionData>().Any(section => section.BackLobby == group) ? Lobby : Battle);
            var addresses = screen.Split(' ').Select(name => $"AddressableBundle/UI/{name}.prefab").ToArray();
            var templates = addresses.Select(review.Files.ElementsOf).ToArray();
            // If the elements of even one template can't be had, the control might be in that one,
            // so no finding is made.
            if (templates.Contains(null)) continue;

            var named = templates.SelectMany(template => template!).Where(element => element["name"] == cell.Text);
            // Several objects may share the name; one with a UIGuideItem in any of the templates
            // is enough.
            review.Require(named.Any(element => review.Files.Carries(element, "UIGuideItem")), cell,
                $"{addresses[0]} needs an object \"{cell.Text}\" with a UIGuideItem; add it, or name another here");
        }
    }

    /// <summary>Where the number in such a control's name comes from.</summary>
    private static string? TableBehind(string kind) => kind switch
    {
        "StageButton" => "stage",
        "NodeButton" or "NodeItem" => "stage_node",
        "PoolButton" => "gacha_config",
        _ => null,
    };

    /// <summary>
    /// At most nine digits, so that int.Parse can't overflow on the id.
    /// </summary>
    [GeneratedRegex(
        @"^(SelectActorButton\d|WeaponItem[1-3]|(?<kind>StageButton|NodeButton|NodeItem|PoolButton)_(?<id>\d{1,9}))$")]
    private static partial Regex NamedAtRunTime();
}
