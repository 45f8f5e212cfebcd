namespace LanternDrift.Tests;

public sealed class LogTests
{
    [Fact]
    public void A_line_that_comes_with_every_frame_does_not_fill_the_disk()
    {
        var repeated = new RepeatedLines();
        var admitted = Enumerable.Range(0, 1000).Count(_ => repeated.Admits("The sail is torn"));

        Assert.InRange(admitted, 1, 100);
        Assert.True(repeated.Admits("The sail is mended"));
    }
}
