/*
 * Runs the rules over one Review and gathers what they report as findings. Check first applies the
 * reading rules, and goes on to the long list only when those report nothing. A rule returns
 * nothing itself: it reports into the Review, whose Apply hands the problems back under the rule's
 * method name. The findings therefore come in the order of the lists.
 */
namespace LanternDrift.Workshop;

/// <summary>Something to mend, with the name of the rule that found it.</summary>
public sealed record Finding(string Rule, TableProblem Problem)
{
    /// <summary>
    /// Leaves out the rule's name; whoever wants it has to read Rule.
    /// </summary>
    public override string ToString() => Problem.ToString();
}

/// <summary>Holds a content folder against everything that the game, its battle and its server count on.</summary>
public static class Checker
{
    /// <summary>
    /// These decide whether the content can be judged at all. One finding here keeps the other
    /// rules from running.
    /// </summary>
    private static readonly Action<Review>[] _readingRules = [FileRules.RowsAreReadable, FileRules.TablesExist];

    private static readonly Action<Review>[] _rules =
    [
        FileRules.FixedRowsExist,
        LinkRules.ReferencesResolve, LinkRules.ParallelListsMatch, LinkRules.NeededFieldsAreFilled,
        TextRules.LanguagesAgree, TextRules.PlaceholdersAreWellFormed, TextRules.ChineseIsSetAsChinese,
        TextRules.FixedTextsExist, TextRules.NamedTextsExist,
        GrowthRules.KeysAreComposed, GrowthRules.LevelsRun, GrowthRules.RanksRise, GrowthRules.SkillsRun,
        GrowthRules.EvolutionsExist, GrowthRules.SkillTextsTellTheAmount,
        WeaponRules.KeepersAreArmed, WeaponRules.ArsenalsEnd, WeaponRules.MergesLeadOutside, WeaponRules.ScrapIsCopper,
        WeaponRules.StagesOfferSupports, WeaponRules.KindsAndElementsAreKnown,
        MapRules.StagesHaveOneBlock, MapRules.MapsLeadToAnEnd, MapRules.NodesMatchTheirMap,
        MapRules.StagesCostWhatTheirLegsCost, MapRules.StagesOpen,
        SectionRules.SectionsCanBePlayed, SectionRules.TargetsFitTheirType, SectionRules.ScenesAreComplete,
        SectionRules.StorySquadsAreComplete, ElementRules.HelpfulElementsHelpMost,
        ScriptRules.ScriptsAreUnderstood, AreaRules.AreasAreDrawnAtTheirRadius, AreaRules.BlowsShowFirst,
        RewardRules.ItemsTurnIntoSomething, RewardRules.KeepersAndWeaponsCanBeHad, RewardRules.CostsCanBeEarned,
        RewardRules.SourcesGiveTheItem, RewardRules.LotteriesCanBeDrawn, RewardRules.GroupsStandTogether,
        TaskRules.ConditionsCanBeMet, TaskRules.RedirectionsLeadSomewhere, TaskRules.FixedTasksKeepTheirPromise,
        TaskRules.ServerRowsResolve,
        DialogueRules.LinesFollowEachOther, DialogueRules.QuestionsHaveAnswers, DialogueRules.StagingResolves,
        TutorialRules.AskedGroupsExist, TutorialRules.StepsEnd, TutorialRules.ControlsExist,
        AddressRules.CatalogIsReadable, AddressRules.AddressesExist, AddressRules.ModelsExist,
        AddressRules.TemplatesHoldWhatIsNeeded,
    ];

    /// <summary>
    /// Names come from the methods themselves, so a lambda in either list would show up under a
    /// generated name.
    /// </summary>
    public static IEnumerable<string> RuleNames => _readingRules.Concat(_rules).Select(rule => rule.Method.Name);

    /// <summary>What can't be read is told alone: one lost comma would bury its own message under thousands of others.</summary>
    public static IReadOnlyList<Finding> Check(Review review)
    {
        // Spread into an array at once, so the reading rules have finished before the choice
        // below. With two unreadable rows the result is those two findings alone.
        Finding[] unreadable = [.. _readingRules.SelectMany(review.Apply)];
        return unreadable.Length > 0 ? unreadable : [.. _rules.SelectMany(review.Apply)];
    }

    /// <inheritdoc cref="AddressRules.Unnamed"/>
    public static IReadOnlyList<string> Unnamed(Review review) => AddressRules.Unnamed(review);
}
