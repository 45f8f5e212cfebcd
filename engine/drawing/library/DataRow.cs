/*
 * Turns the text of a data file into rows of tokens and hands each token out as a checked value.
 * Reading uses a row up: whatever an accessor finds leaves the shared word list, so a second
 * request for the same field finds it missing, and whatever is left at the end counts as unknown.
 * Callers therefore ask for everything first and call Done last. Bad input ends in an error that
 * carries the file and line.
 */
using System.Globalization;

namespace LanternDrift.Engine.Drawing;

/// <summary>
/// One line of a data file: a kind, then words and fields, as in <c>ball at=0,.4,0 size=.7,.7,.7 color=pale shines</c>.
/// Whoever reads it asks for what it knows; <see cref="Done"/> then complains about what nobody asked for.
/// </summary>
internal sealed class DataRow
{
    private const int MostCount = 1000;

    private readonly string _file;
    private readonly int _line;
    private readonly List<string> _words;
    /// <summary>
    /// Looked up only when a colour is asked for, so a row sees names that were added after it was
    /// made.
    /// </summary>
    private readonly IReadOnlyDictionary<string, Vector3>? _palette;

    private DataRow(string file, int line, string[] words, IReadOnlyDictionary<string, Vector3>? palette)
    {
        _file = file;
        _line = line;
        Kind = words[0];
        _words = [.. words[1..]];
        _palette = palette;
    }

    public string Kind { get; }

    public static IEnumerable<DataRow> Read(string file, string text, IReadOnlyDictionary<string, Vector3>? palette = null) =>
        text.Split('\n')
            .Select(line => line.Split('#')[0].Split([' ', '\t', '\r'], StringSplitOptions.RemoveEmptyEntries))
            .Index()
            .Where(line => line.Item.Length > 0)
            .Select(line => new DataRow(file, line.Index + 1, line.Item, palette));

    /// <summary>
    /// Returned, not thrown, so callers can throw it inside an expression or just log it.
    /// </summary>
    public ContentException Error(string reason) => new(_file, _line, reason);

    /// <summary>The next plain word, such as a name.</summary>
    public string Word() => Take(_words.FindIndex(word => !word.Contains('='))) ?? throw Error($"'{Kind}' needs a name");

    /// <summary>
    /// A flag is a plain word too, so Word would take it if it stood before the name.
    /// </summary>
    public bool Has(string word) => _words.Remove(word);

    /// <summary>
    /// Null if the field is missing, but empty for a bare "key=". A repeated field stays behind for
    /// Done to report.
    /// </summary>
    public string? Text(string key)
    {
        var start = key + "=";
        return Take(_words.FindIndex(word => word.StartsWith(start, StringComparison.Ordinal)))?[start.Length..];
    }

    /// <summary>
    /// Enum.TryParse also accepts numbers, even undefined ones, hence the test for a letter.
    /// </summary>
    public T Choice<T>(string word) where T : struct, Enum =>
        char.IsLetter(word[0]) && Enum.TryParse(word, true, out T choice)
            ? choice
            : throw Error($"'{word}' is none of {string.Join(", ", Enum.GetNames<T>()).ToLowerInvariant()}");

    /// <summary>What a name stands for; <paramref name="what"/> tells the author where to look.</summary>
    public T Find<T>(IReadOnlyDictionary<string, T> known, string what, string name) =>
        known.TryGetValue(name, out var found) ? found : throw Error($"there is no {what} '{name}'");

    /// <summary>Numbers parted by commas or colons; null where the field is missing.</summary>
    public float[]? Numbers(string key) => Text(key)?.Split(',', ':').Select(value => Parse(key, value)).ToArray();

    public float[] Numbers(string key, int count) =>
        Numbers(key) is { } numbers && numbers.Length == count ? numbers : throw Error($"'{key}' needs {count} numbers");

    public float Number(string key, float otherwise) => Text(key) is { } value ? Parse(key, value) : otherwise;

    /// <summary>
    /// The default has to lie within the limits too, as it is checked like a given value.
    /// </summary>
    public float Number(string key, float otherwise, float least, float most)
    {
        var number = Number(key, otherwise);
        if (number < least || number > most) throw Error($"'{key}' has to lie between {least} and {most}");

        return number;
    }

    /// <summary>
    /// The limits are checked before the cast cuts off decimals: 2.9 gives 2, but 0.9 fails when
    /// the least is 1.
    /// </summary>
    public int Count(string key, int otherwise, int least = 1) => (int)Number(key, otherwise, least, MostCount);

    public Vector3 Vector(string key, Vector3 otherwise = default) => Numbers(key) switch
    {
        null => otherwise,
        [var x, var y] => new(x, y, 0),
        [var x, var y, var z] => new(x, y, z),
        _ => throw Error($"'{key}' needs two or three numbers"),
    };

    public Vector2[] Points(string key, int least) =>
        Numbers(key) is { } numbers && numbers.Length % 2 == 0 && numbers.Length >= 2 * least
            ? [.. numbers.Chunk(2).Select(pair => new Vector2(pair))]
            : throw Error($"'{key}' needs at least {least} pairs of numbers");

    /// <summary>From one value to another: <c>size=.4:.9</c>, or a single value for both.</summary>
    public Vector2 Range(string key, float otherwise) => Numbers(key) is { } ends ? new(ends[0], ends[^1]) : new(otherwise);

    public Vector3 Colour(string key, Vector3 otherwise) => Text(key) is { } name ? Colour(name) : otherwise;

    /// <summary>
    /// The palette goes first, so a name made of six hex digits can still be redefined there.
    /// </summary>
    public Vector3 Colour(string name)
    {
        if (_palette is not null && _palette.TryGetValue(name, out var colour)) return colour;

        if (name.Length != "RRGGBB".Length || !int.TryParse(name, NumberStyles.HexNumber, null, out var rgb))
            throw Error($"'{name}' is neither a colour name nor six hex digits");

        // Each cast keeps the lowest eight bits: FFDDB8 gives 255, 221, 184, or about 1, 0.87,
        // 0.72.
        return new Vector3((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb) / byte.MaxValue;
    }

    /// <summary>Light in linear space: <c>sun=FFDDB8,.52</c> is a colour and its strength.</summary>
    public Vector3 Light(string key, Vector3? otherwise = null)
    {
        if (Text(key)?.Split(',') is not { } parts) return otherwise ?? throw Error($"'{key}' is missing");
        var colour = Colour(parts[0]);
        // Squaring approximates the step from sRGB to linear: green DD becomes 0.75, and 0.39 at
        // strength .52.
        return colour * colour * (parts.Length > 1 ? Parse(key, parts[1]) : 1);
    }

    public void Done()
    {
        if (_words.Count > 0) throw Error($"'{Kind}' knows no '{_words[0]}'");
    }

    /// <summary>
    /// Accepts the -1 of a failed FindIndex and passes it on as null.
    /// </summary>
    private string? Take(int index)
    {
        if (index < 0) return null;
        var word = _words[index];
        _words.RemoveAt(index);
        return word;
    }

    /// <summary>
    /// TryParse lets NaN and infinity through; refusing them here keeps range checks meaningful,
    /// since NaN would pass both comparisons.
    /// </summary>
    private float Parse(string key, string value) =>
        float.TryParse(value, NumberStyles.Float, null, out var number) && float.IsFinite(number)
            ? number
            : throw Error($"'{value}' in '{key}' is no number");
}
