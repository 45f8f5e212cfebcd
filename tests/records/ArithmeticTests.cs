/*
 * Checks the evaluator's precedence, grouping from the left, functions and variables, and its
 * refusal of broken text.
 */
namespace LanternDrift.Tests;

public sealed class ArithmeticTests
{
    [Theory]
    [InlineData("1 + 2 * 3", 7)]
    [InlineData("8 / 4 / 2 - 3 - 1", -3)]
    [InlineData(" -(A + 1.5) * -B ", 5)]
    [InlineData("Pow(B, C) + Min(A, Max(B, C))", 9)]
    public void Expressions_follow_the_usual_rules(string text, float value) =>
        Assert.Equal(value, Arithmetic.Evaluate(text, a: 1, b: 2, c: 3));

    [Fact]
    public void Broken_expressions_are_refused()
    {
        // The 100,000 open brackets must end in a FormatException too, not in a stack overflow,
        // which would kill the test process.
        string[] broken = ["", "1 +", "(1", "1 2", "D", "NaN", "Pow(1)", "1..2", new('(', 100_000)];

        Assert.All(broken, text => Assert.Throws<FormatException>(() => Arithmetic.Evaluate(text)));
    }
}
