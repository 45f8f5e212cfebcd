namespace LanternDrift.Records;

/// <summary>A command of a table's script, such as <c>Add(Attack, A * 2)</c>. Its arguments are still text.</summary>
public sealed record ScriptCommand(string Name, string[] Arguments)
{
    private const StringSplitOptions Tidy = StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries;

    /// <summary>Reads commands that are joined by ";".</summary>
    /// <exception cref="FormatException">One of them lacks its name or its brackets.</exception>
    public static ScriptCommand[] Parse(string script) => [.. script.Split(';', Tidy).Select(ParseOne)];

    public override string ToString() => $"{Name}({string.Join(", ", Arguments)})";

    private static ScriptCommand ParseOne(string text)
    {
        var open = text.IndexOf('(');
        if (open < 1 || text[^1] != ')') throw new FormatException($"Expected Name(arguments), not \"{text}\".");

        List<string> arguments = [];
        var start = open + 1;
        var depth = 0;
        for (var at = start; at < text.Length - 1; at++)
        {
            depth += text[at] switch { '(' => 1, ')' => -1, _ => 0 };
            if (text[at] != ',' || depth > 0) continue;
            arguments.Add(text[start..at].Trim());
            start = at + 1;
        }

        var last = text[start..^1].Trim();
        if (last != "" || arguments.Count > 0) arguments.Add(last);
        return new ScriptCommand(text[..open].Trim(), [.. arguments]);
    }
}
