/*
 * Checks the frame cap derived from the monitor's refresh rate, and that a cap set by the game is
 * left alone afterwards.
 */
namespace LanternDrift.Tests;

public sealed class FrameRateTests : IDisposable
{
    private const int ChosenCap = 30;

    private readonly TestRun _run = new(typeof(Probe).Assembly);

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// A cap just above the refresh rate lets the monitor set the pace. Low or unknown rates and
    /// llvmpipe, a software renderer, get 60.
    /// </summary>
    [Theory]
    [InlineData("A graphics card", 144, 150, 160)]
    [InlineData("A graphics card", 75, 78, 85)]
    [InlineData("A graphics card", 60, 62, 67)]
    [InlineData("A graphics card", 0, 60, 60)]
    [InlineData("A graphics card", 30, 60, 60)]
    [InlineData("llvmpipe (256 bits)", 144, 60, 60)]
    public void The_cap_leaves_the_pace_to_the_monitor_unless_the_game_has_chosen_one(
        string graphics, int refreshRate, int least, int most)
    {
        Device.GraphicsName = graphics;
        Application.FollowMonitor(refreshRate);
        Assert.InRange(Application.TargetFrameRate, least, most);

        Application.TargetFrameRate = ChosenCap;
        // Another rate than before, so the call can't pass as a mere repeat.
        Application.FollowMonitor(refreshRate + 1);
        Assert.Equal(ChosenCap, Application.TargetFrameRate);
    }
}
