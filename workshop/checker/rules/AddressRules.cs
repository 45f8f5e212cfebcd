/*
 * Collects in Uses the addresses that the list, the tables and a few special rows name, and holds
 * them against the catalog and the templates. AddressesExist asks whether the file is there,
 * TemplatesHoldWhatIsNeeded whether the template has the names looked for in it. ModelsExist does
 * the same for figures, places and effects named in markup. Unnamed turns the question round and
 * looks for files that nothing names.
 */
namespace LanternDrift.Workshop;

/// <summary>The assets that code and tables name. lists/addresses.txt says which they are and what they must hold.</summary>
internal static class AddressRules
{
    private const string ListFile = "workshop/checker/lists/addresses.txt";

    /// <summary>
    /// One naming of an address. File, Key and Field say where to mend it; Needs are the words that
    /// its template must contain, and may be empty.
    /// </summary>
    private sealed record Use(string Address, string File, string Key, string Field, string[] Needs);

    public static void CatalogIsReadable(Review review)
    {
        // Cuts at the first colon that a space follows, so "a.svg:3: no path" becomes the place
        // "a.svg:3" and the reason "no path". A line without such a colon serves as both.
        foreach (var problem in review.Files.Problems.Select(line => line.Split(": ", 2)))
            review.Report(problem[0], "", "", problem[^1]);
    }

    public static void AddressesExist(Review review)
    {
        // A weapon's picture stands in twenty rows, and one drawing mends them all.
        foreach (var use in Uses(review).DistinctBy(use => use.Address).Where(use => !review.Files.Exists(use.Address)))
        {
            review.Report(use.File, use.Key, use.Field,
                $"there is no content/{use.Address}; {WaysToAdd(use.Address)}, or mend the address");
        }
    }

    public static void TemplatesHoldWhatIsNeeded(Review review)
    {
        // Remembers what has been reported, so a template shared by twenty rows is told once for
        // each name it lacks, at the first row that uses it.
        HashSet<(string Address, string Name)> told = [];
        foreach (var use in Uses(review))
        {
            foreach (var lacking in Lacking(review, use).Where(lacking => told.Add((use.Address, lacking))))
                review.Report(use.File, use.Key, use.Field, $"the game looks for \"{lacking}\" in {use.Address}; add it there");
        }
    }

    /// <summary>A value with "$" only passes on what another template names.</summary>
    public static void ModelsExist(Review review)
    {
        var models = review.Files.Models;
        foreach (var (attribute, name, origin) in review.Files.Attributes.Where(value => !value.Text.Contains('$')))
        {
            // A "model" may be a figure or a place, "plays" must be an effect, and other
            // attributes pass unchecked.
            var exists = attribute switch
            {
                "model" => models.Figures.ContainsKey(name) || models.Places.ContainsKey(name),
                "plays" => models.Effects.ContainsKey(name),
                _ => true,
            };
            if (exists) continue;

            review.Report($"{origin.File}:{origin.Line}", "", attribute,
                $"no file in AddressableBundle/World describes \"{name}\"");
        }
    }

    /// <summary>
    /// Downloaded files that no table, template or list names. No fault by itself: code may put an address together.
    /// </summary>
    public static IReadOnlyList<string> Unnamed(Review review)
    {
        var catalog = review.Files.Catalog;
        // Addresses that the catalog doesn't know become null here, which does no harm: Except
        // only takes away files that match.
        var named = Uses(review).Select(use => use.Address)
            .Concat(review.Files.Attributes.SelectMany(value => value.Text.Split(' ', ',')))
            .Select(address => catalog.Find(address)?.File);
        var downloaded = catalog.Entries.Select(entry => entry.File).Where(file => file.Label is not ("" or "table"));
        // Except also drops repeats, so a drawing with many addresses is listed once. Ordinal
        // order keeps the output the same on every machine.
        return [.. downloaded.Except(named).Select(file => file!.Path).Order(StringComparer.Ordinal)];
    }

    private static string WaysToAdd(string address) => Path.GetExtension(address) == ".png"
        ? $"draw {Path.GetFileNameWithoutExtension(address)}.svg, name a part of a drawing in an .addresses file"
        : "add the file";

    /// <summary>
    /// A missing or unreadable template lacks nothing here, as ElementsOf gives null for it;
    /// AddressesExist tells of the missing ones.
    /// </summary>
    private static IEnumerable<string> Lacking(Review review, Use use) =>
        use.Needs.Length > 0 && review.Files.ElementsOf(use.Address) is { } elements
            ? use.Needs.Except(ContentFiles.WordsOf(elements))
            : [];

    private static IEnumerable<Use> Uses(Review review)
    {
        foreach (var words in Review.List("addresses.txt"))
        {
            // A first word ending in a colon names a table, the second its column, and the rest
            // are needs: "table: Field A B" asks for A and B in each address of that column.
            // Without the colon the first word is itself an address. Cells with "" or "0" name
            // nothing and are skipped.
            if (!words[0].EndsWith(':')) yield return new Use(words[0], ListFile, "", "", words[1..]);
            else foreach (var cell in review.Cells($"{words[0]} {words[1]}").Where(cell => cell.Text is not ("" or "0")))
                yield return new Use(cell.Text, cell.File, cell.Key, cell.Field.Name, words[2..]);
        }

        foreach (var scene in review.All<CDatasetStage_sceneData>())
        {
            // The list is read in pairs, and the first of each pair is the address.
            foreach (var prop in scene.TriggerObjs.Chunk(2))
                yield return new Use(prop[0], "stage_scene.json", $"{scene.ID}", "TriggerObjs", ["State", "Fire"]);
        }

        // Bullets that give experience need this word in their model besides what the list asks
        // for.
        foreach (var orb in review.All<CDatasetBulletData>().Where(bullet => bullet.BattleEXP > 0))
            yield return new Use(orb.Model, "bullet.json", $"{orb.ID}", "Model", ["FXFlyToPlayer"]);

        // The currency bar shows the small twin of an icon.
        foreach (var currency in review.All<CDatasetItemData>().Where(item => AttributeIds.Contains(item.ID)))
            yield return new Use(currency.Icon.Text.Replace("/IC_", "/ICS_"), "item.json", $"{currency.ID}", "Icon", []);
    }
}
