/*
 * Checks that texts exist, agree between languages and use placeholders that can be filled.
 * Interface and Spoken name the tables of the two families, and their placeholder rules differ.
 * LanguagesAgree compares the languages within a family, FixedTextsExist starts from the keys that
 * the code asks for, and NamedTextsExist from the keys in data columns and screen attributes.
 * English and Missing also serve the rules for scripts, and English and ArgumentsOf those for
 * tasks.
 */
using System.Text.RegularExpressions;

namespace LanternDrift.Workshop;

/// <summary>The texts. English leads: the other two languages are held against it.</summary>
internal static partial class TextRules
{
    /// <summary>
    /// English must stay first in both arrays: LanguagesAgree compares with index 0,
    /// ChineseIsSetAsChinese skips it, and NamedTextsExist looks spoken keys up in it.
    /// </summary>
    public static readonly string[] Interface = ["text_english", "text_chinesesimplified", "text_chinesetraditional"];
    public static readonly string[] Spoken = ["text_d_english", "text_d_chinesesimplified", "text_d_chinesetraditional"];

    private static readonly string[] _interfaceKeys =
    [
        "actor: Name Description", "skill: Name Description NextDescription", "weapon: Name", "arsenal: Name Description",
        "mob: Name", "world_block: Name Description", "stage: Name Description", "stage_section: Name ClearDescription",
        "dialogue: Speaker", "item: Name Description Source", "gacha_config: Name Subtitle Description Bouns",
        "task: Name Description", "task_main: Name Description", "unlock: Name", "activity: Name",
    ];

    private static readonly string[] _spokenKeys = ["dialogue: Dialog", "guidance: Content"];

    public static string? English(Review review, string key) => review.Tables.Find<CDatasetText_englishData>(key)?.Contents.Text;

    /// <summary>How many arguments a text needs: its highest placeholder.</summary>
    public static int ArgumentsOf(string text) =>
        Placeholder().Matches(text).Select(match => match.Groups[1].Success ? int.Parse(match.Groups[1].Value) : 1)
            .DefaultIfEmpty().Max();

    public static string Missing(string key) =>
        $"there is no text \"{key}\"; add it with ./text {key} ENGLISH SIMPLIFIED TRADITIONAL";

    public static void LanguagesAgree(Review review)
    {
        foreach (var languages in new[] { Interface, Spoken })
        {
            var texts = languages.Select(name => review.Cells($"{name}: Contents").ToDictionary(cell => cell.Key)).ToArray();
            // The keys of all languages together, so that a key which only a translation has is
            // reported as missing in English too.
            foreach (var key in texts.SelectMany(language => language.Keys).Distinct())
            {
                foreach (var (name, language) in languages.Zip(texts))
                {
                    // An empty text counts as missing. There may be no cell to point at, so the
                    // finding is given by file and key. Placeholders are compared only where
                    // English has the key.
                    if (!language.TryGetValue(key, out var cell) || cell.Count == 0)
                        review.Report(name + ".json", key, "Contents",
                            "this language lacks the text; ./text sets all three at once");
                    else if (texts[0].TryGetValue(key, out var english) && PlaceholdersOf(cell) != PlaceholdersOf(english))
                        review.Require(false, cell, $"use the placeholders of the English text: {PlaceholdersOf(english)}");
                }
            }
        }
    }

    public static void PlaceholdersAreWellFormed(Review review)
    {
        foreach (var cell in Interface.SelectMany(name => review.Cells($"{name}: Contents")))
            review.Require(!StrayInInterface().IsMatch(cell.Text), cell,
                "placeholders of the interface read [%S1], [%S2] and so on");
        foreach (var cell in Spoken.SelectMany(name => review.Cells($"{name}: Contents")))
        {
            // The allowed {0} is taken out first, and any brace that remains is an error: "{0}
            // {1}" leaves "{1}" behind.
            review.Require(cell.Text.Replace("{0}", "").AsSpan().IndexOfAny('{', '}') < 0 && !cell.Text.Contains("[%"), cell,
                "the only placeholder here is {0}, the player's name; remove other braces");
        }
    }

    public static void ChineseIsSetAsChinese(Review review)
    {
        var chinese = Interface.Skip(1).Concat(Spoken.Skip(1));
        foreach (var cell in chinese.SelectMany(name => review.Cells($"{name}: Contents")))
            review.Require(!LatinSetting().IsMatch(cell.Text), cell, "Chinese takes no blanks, and marks of full width");
    }

    public static void FixedTextsExist(Review review)
    {
        foreach (var line in Review.List("fixed-texts.txt"))
        {
            // A line holds a number of arguments and then the keys that are filled with so many.
            // With 2 in front, a text may use [%S2] but not [%S3].
            var given = int.Parse(line[0]);
            foreach (var key in line[1..])
            {
                if (English(review, key) is not { } text)
                    review.Report("text_english.json", key, "", $"the code asks for it, but {Missing(key)}");
                else if (ArgumentsOf(text) > given)
                    review.Report("text_english.json", key, "Contents", $"the code fills only {given} placeholders");
            }
        }
    }

    public static void NamedTextsExist(Review review)
    {
        // Rows share their texts, and each missing one is told once.
        foreach (var cell in review.Cells(_interfaceKeys).Where(cell => cell.Count > 0).DistinctBy(cell => cell.Text))
            review.Require(English(review, cell.Text) is not null, cell, Missing(cell.Text));
        // Spoken texts live in another table than the one English reads. If that table is absent,
        // the comparison with null is false and the key is reported.
        foreach (var cell in review.Cells(_spokenKeys).Where(cell => cell.Count > 0).DistinctBy(cell => cell.Text))
            review.Require(review.TableNamed(Spoken[0])?.RowOf(cell.Text) >= 0, cell, Missing(cell.Text));
        // Attributes also hold ordinary text, so only values that look like a key as a whole are
        // checked: "ui_close" is, "Close" isn't.
        foreach (var (name, key, origin) in review.Files.Attributes.Where(value => ScreenKey().IsMatch(value.Text)))
        {
            if (English(review, key) is null) review.Report($"{origin.File}:{origin.Line}", "", name, Missing(key));
        }
    }

    /// <summary>
    /// Sorted and without repeats, because a translation may change the order or repeat an
    /// argument: "[%S2] [%S1] [%S2]" becomes "[%S1] [%S2]". A text without placeholders gives
    /// "none", which also reads well in the message.
    /// </summary>
    private static string PlaceholdersOf(Cell text) =>
        string.Join(' ', Placeholder().Matches(text.Text).Select(match => match.Value).Distinct().Order().DefaultIfEmpty("none"));

    /// <summary>
    /// Group 1 is the digit of the interface form. It stays empty for {0}, which ArgumentsOf counts
    /// as one argument. "[%S1] of [%S3]" needs three, as the highest digit counts.
    /// </summary>
    [GeneratedRegex(@"\[%S([1-9])\]|\{0\}")]
    private static partial Regex Placeholder();

    /// <summary>
    /// Finds "[%" without a digit from 1 to 9 and a closing bracket, as in [%S0] or [%S10], then
    /// %S1 without its opening bracket, and {0}, which belongs to spoken texts.
    /// </summary>
    [GeneratedRegex(@"\[%(?!S[1-9]\])|(?<!\[)%S\d|\{\d\}")]
    private static partial Regex StrayInInterface();

    /// <summary>A blank or a mark of half width beside a Chinese character.</summary>
    [GeneratedRegex(@"\p{IsCJKUnifiedIdeographs}[ ,.!?;:()""']|[ ,.!?;:()""']\p{IsCJKUnifiedIdeographs}")]
    private static partial Regex LatinSetting();

    [GeneratedRegex("^(ui|label|button)_[a-z0-9_]+$")]
    private static partial Regex ScreenKey();
}
