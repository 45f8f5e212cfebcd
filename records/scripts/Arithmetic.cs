/*
 * Evaluates a formula straight from its text by recursive descent, without building a tree.
 * Evaluate starts Sum, which calls Product, which calls Factor, so the deeper level binds tighter:
 * 2 + 3 * 4 gives 14. They share _at, the next unread character, so the order of calls must follow
 * the order of the text.
 */
namespace LanternDrift.Records;

/// <summary>The arithmetic of scripts: numbers, + − * /, brackets, Pow, Min and Max, and the values A, B and C.</summary>
public ref struct Arithmetic(string text, float a, float b, float c)
{
    // Keeps a mistyped table from overflowing the stack, which nothing could catch.
    private const int DeepestNesting = 64;

    private int _at;
    private int _depth;

    /// <exception cref="FormatException">The text is no expression.</exception>
    public static float Evaluate(string text, float a = 0, float b = 0, float c = 0)
    {
        var expression = new Arithmetic(text, a, b, c);
        var value = expression.Sum();
        // Sum stops at the first sign it can't use, so a leftover such as the 3 in "2 3" is
        // refused here.
        return expression.Peek() == '\0' ? value : throw expression.Expected("an operator");
    }

    private float Sum()
    {
        var value = Product();
        while (true)
        {
            // Working on the running value groups from the left: 8 - 2 - 1 gives 6, then 5.
            if (Take('+')) value += Product();
            else if (Take('-')) value -= Product();
            else return value;
        }
    }

    private float Product()
    {
        var value = Factor();
        while (true)
        {
            if (Take('*')) value *= Factor();
            else if (Take('/')) value /= Factor();
            else return value;
        }
    }

    private float Factor()
    {
        // A leading minus counts as a level too, since it recurses just as a bracket does.
        if (++_depth > DeepestNesting) throw Expected("fewer brackets");
        var value = Take('-') ? -Factor() : Take('(') ? SumUpTo(')') : Word();
        _depth--;
        return value;
    }

    private float Word()
    {
        var start = _at;
        while (_at < text.Length && (char.IsAsciiLetterOrDigit(text[_at]) || text[_at] == '.'))
            _at++;

        var word = text.AsSpan(start.._at);
        switch (word)
        {
            case "A": return a;
            case "B": return b;
            case "C": return c;
            // C# evaluates arguments from left to right, so the part before the comma is read
            // first.
            case "Pow" when Take('('): return MathF.Pow(SumUpTo(','), SumUpTo(')'));
            case "Min" when Take('('): return MathF.Min(SumUpTo(','), SumUpTo(')'));
            case "Max" when Take('('): return MathF.Max(SumUpTo(','), SumUpTo(')'));
        }

        // TryParse also accepts words such as "NaN", which IsFinite turns away.
        if (float.TryParse(word, out var number) && float.IsFinite(number)) return number;
        // Goes back so that the message points at the word's first character.
        _at = start;
        throw Expected("a value");
    }

    private float SumUpTo(char end)
    {
        var value = Sum();
        return Take(end) ? value : throw Expected($"'{end}'");
    }

    private char Peek()
    {
        while (_at < text.Length && char.IsWhiteSpace(text[_at]))
            _at++;

        return _at < text.Length ? text[_at] : '\0';
    }

    private bool Take(char sign)
    {
        if (Peek() != sign) return false;
        _at++;
        return true;
    }

    private readonly FormatException Expected(string what) => new($"Expected {what} at character {_at + 1} of \"{text}\".");
}
