/*
 * Maps addresses to files, or to parts of files, for lookup and for exchange as text. FromFolder
 * builds the table from a folder in three steps: it reads the label rules, adds the files, then
 * adds the further names from the address lists, which can only point to entries that exist
 * already. ToString writes the table as tab-separated lines, and Parse checks such lines strictly
 * before it accepts them. Several entries may share one CatalogFile, and with it one hash.
 */
using System.Security.Cryptography;
using System.Text;

namespace LanternDrift.Engine;

/// <summary>A file of the content. One without a label is built in and never downloaded.</summary>
public sealed class CatalogFile(string path, string label, long size, Lazy<string> sha256)
{
    public string Path { get; } = path;
    public string Label { get; } = label;
    public long Size { get; } = size;

    /// <summary>In lower-case hex. Worked out on first use for a folder: a start without downloads never asks.</summary>
    public string Sha256 => sha256.Value;

    /// <summary>
    /// Lower case matters: ContentCache compares this text exactly with the catalog's hash and uses
    /// the hash as a file name.
    /// </summary>
    public static string Sha256Of(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));
}

/// <summary>An address with the file, or the part of a file, that it names.</summary>
public sealed record CatalogEntry(string Address, CatalogFile File, string Fragment = "");

/// <summary>Every address there is. A folder is its own catalog; a content server has the same as a text.</summary>
public sealed class Catalog
{
    public const string FileName = "catalog.tsv";

    private const string LabelsFile = "labels.txt";
    private const string AddressList = ".addresses";

    private readonly Dictionary<string, CatalogEntry> _entries = [];

    /// <summary>
    /// Of several entries with the same address the first stays. Parse passes a lazy sequence, so
    /// its errors are thrown from this loop, before a catalog is handed out.
    /// </summary>
    internal Catalog(IEnumerable<CatalogEntry> entries)
    {
        foreach (var entry in entries)
            _entries.TryAdd(entry.Address, entry);
    }

    public IReadOnlyCollection<CatalogEntry> Entries => _entries.Values;

    /// <summary>
    /// Upper and lower case count, and an unknown address gives null.
    /// </summary>
    public CatalogEntry? Find(string address) => _entries.GetValueOrDefault(address);

    /// <summary>The files of a download group.</summary>
    public IEnumerable<CatalogFile> FilesOf(string label) =>
        Entries.Select(entry => entry.File).Where(file => file.Label == label).DistinctBy(file => file.Path);

    /// <summary>Lists a content folder. A broken line in its lists is logged and skipped.</summary>
    public static Catalog FromFolder(string folder)
    {
        var labels = ReadLabels(Path.Combine(folder, LabelsFile));
        var catalog = new Catalog([]);
        var lists = new List<string>();
        // By default hidden and system files would be passed over; 0 lists them too.
        var everyFile = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = 0 };
        var files = new DirectoryInfo(folder).GetFiles("*", everyFile);
        // A fixed order lets the same address list win each time two of them claim one address.
        foreach (var info in files.OrderBy(info => info.FullName, StringComparer.Ordinal))
        {
            var path = Path.GetRelativePath(folder, info.FullName).Replace('\\', '/');
            if (path.EndsWith(AddressList, StringComparison.Ordinal))
            {
                lists.Add(path);
            }
            else if (path != FileName && !path.EndsWith(".md", StringComparison.Ordinal))
            {
                // The first rule that fits wins, so a narrow start such as "music/intro" must
                // stand above "music/". Without a fitting rule the label is empty, which means
                // built in.
                var label = labels.Find(rule => path.StartsWith(rule.Start, StringComparison.Ordinal)).Label ?? "";
                var sha256 = new Lazy<string>(() => CatalogFile.Sha256Of(File.ReadAllBytes(info.FullName)));
                catalog.AddFile(new CatalogFile(path, label, info.Length, sha256));
            }
        }

        // The lists wait until all files are entered, because a name may point to a file that
        // sorts after its list.
        foreach (var list in lists)
            catalog.AddNames(list, File.ReadAllText(Path.Combine(folder, list)));

        return catalog;
    }

    /// <summary>Reads what <see cref="ToString"/> wrote. It comes from outside, so one bad line refuses all of it.</summary>
    public static Catalog Parse(string text) => new(TextLines.Of(text).Select(line =>
    {
        // Fragment and label may be empty, but their tabs must be there.
        if (line.Text.Split('\t') is not [var address, var path, var fragment, var label, var sizeText, var sha256])
            throw new ContentException(FileName, line.Number, "a line holds address, file, fragment, label, size and SHA-256");
        // Empty steps cover a leading, trailing or doubled slash. "/a", "a//b", "../a" and "c:/a"
        // are all refused.
        if (path.Split('/').Any(step => step is "" or "." or "..") || path.AsSpan().ContainsAny('\\', ':'))
            throw new ContentException(FileName, line.Number, $"\"{path}\" is no path inside the content");
        if (!long.TryParse(sizeText, out var size) || size < 0)
            throw new ContentException(FileName, line.Number, $"\"{sizeText}\" is no size");
        // Upper-case digits are refused, as they would never equal what Sha256Of returns.
        if (sha256.Length != 64 || !sha256.All(char.IsAsciiHexDigitLower))
            throw new ContentException(FileName, line.Number, $"\"{sha256}\" is no SHA-256");

        return new CatalogEntry(address, new CatalogFile(path, label, size, new Lazy<string>(sha256)), fragment);
    }));

    /// <summary>
    /// The sorting gives equal catalogs equal texts. For a catalog made from a folder this reads
    /// every file whose hash hasn't been asked for yet.
    /// </summary>
    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var (address, file, fragment) in Entries.OrderBy(entry => entry.Address, StringComparer.Ordinal))
            text.AppendJoin('\t', address, file.Path, fragment, file.Label, file.Size, file.Sha256).Append('\n');
        return text.ToString();
    }

    /// <summary>
    /// The rules keep the order of their lines, since the first match decides. Without the file
    /// there are none, and everything counts as built in.
    /// </summary>
    private static List<(string Label, string Start)> ReadLabels(string path)
    {
        var rules = new List<(string, string)>();
        foreach (var (number, line) in TextLines.Of(File.Exists(path) ? File.ReadAllText(path) : ""))
        {
            if (TextLines.Words(line) is [var label, var start]) rules.Add((label, start));
            else Log.Error($"{LabelsFile}:{number}: a line holds a label and the start of a path");
        }

        return rules;
    }

    /// <summary>
    /// A file always holds its own path as an address. An SVG also answers to the same name with
    /// ".png", but a real PNG of that name wins, whichever of the two is added first.
    /// </summary>
    private void AddFile(CatalogFile file)
    {
        _entries[file.Path] = new CatalogEntry(file.Path, file);
        if (!file.Path.EndsWith(".svg", StringComparison.Ordinal)) return;
        var asPicture = Path.ChangeExtension(file.Path, ".png");
        _entries.TryAdd(asPicture, new CatalogEntry(asPicture, file));
    }

    private void AddNames(string list, string text)
    {
        // The slash is kept: "ui/menu.addresses" gives "ui/", and a list at the root gives an
        // empty text.
        var folder = list[..(list.LastIndexOf('/') + 1)];
        foreach (var (number, line) in TextLines.Of(text))
        {
            if (AddName(folder, line) is { } problem) Log.Error($"{list}:{number}: {problem}");
        }
    }

    /// <summary>
    /// Returns what is wrong with the line, or null once the name is entered.
    /// </summary>
    private string? AddName(string folder, string line)
    {
        if (TextLines.Words(line) is not [var name, var target]) return "a line holds an address and its target";
        var address = Resolve(folder, name);
        var parts = target.Split('#', 2);
        if (Find(Resolve(folder, parts[0])) is not { } whole) return $"there is no file {Resolve(folder, parts[0])}";

        // A target without "#" passes on its own fragment, so a second name for a crop still means
        // the crop. With "#", the new fragment replaces it.
        var entry = new CatalogEntry(address, whole.File, parts is [_, var fragment] ? fragment : whole.Fragment);
        return _entries.TryAdd(address, entry) ? null : $"the address {address} is taken";
    }

    /// <summary>
    /// A leading slash starts at the content's root, anything else at the list's folder: from
    /// "ui/icons/", "../logo.png" becomes "ui/logo.png". A ".." with no step left to remove stays
    /// in the result.
    /// </summary>
    private static string Resolve(string folder, string name)
    {
        var steps = new List<string>();
        foreach (var step in (name.StartsWith('/') ? name : folder + name).Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            if (step == ".." && steps.Count > 0) steps.RemoveAt(steps.Count - 1);
            else if (step != ".") steps.Add(step);
        }

        return string.Join('/', steps);
    }
}
