namespace GameCenterPlugin;

/// <summary>What A, B and C stand for in a script: the three values of a skill.</summary>
internal readonly record struct ScriptValues(float A, float B, float C);

/// <summary>A command of a script with its arguments worked out, to be taken apart by a pattern.</summary>
internal sealed record Command(string Name, float[] Arguments)
{
    /// <summary>The argument of <c>Tip</c>, the one that is no number.</summary>
    public string? Text { get; private init; }

    /// <exception cref="FormatException">An argument comes to no number.</exception>
    public static Command Of(ScriptCommand command, ScriptValues values) => command is { Name: "Tip", Arguments: [var key] }
        ? new Command(command.Name, []) { Text = key }
        : new Command(command.Name, [.. command.Arguments.Select(argument => Evaluate(argument, values))]);

    private static float Evaluate(string argument, ScriptValues values)
    {
        if (Enum.IsDefined(typeof(UnitAttribute), argument)) return (int)Enum.Parse<UnitAttribute>(argument);

        var value = Arithmetic.Evaluate(argument, values.A, values.B, values.C);
        return float.IsFinite(value) ? value : throw new FormatException($"\"{argument}\" comes to no number.");
    }
}
