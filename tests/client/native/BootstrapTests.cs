/*
 * Checks how NativeManager orders and creates the managers, and how the battle library's log lines
 * reach the client's log. The order is tested on bare types, without a run. The other tests need a
 * BridgeRun, whose constructor does the first bootstrap and whose disposal ends the library.
 */
namespace LanternDrift.Tests;

public sealed class BootstrapTests
{
    [Fact]
    public void Managers_come_by_priority_and_equal_ones_in_their_fixed_order()
    {
        // NetManager is the nested class below. Heir merely derives from a marked class and string
        // has no mark, so both drop out; Early leads with its 5.
        Type[] found = [typeof(Unlisted), typeof(NetManager), typeof(Heir), typeof(MathManager), typeof(string), typeof(Early)];

        Assert.Equal(
            [typeof(Early), typeof(MathManager), typeof(NetManager), typeof(Unlisted)], NativeManager.InOrderOfCreation(found));
    }

    [Fact]
    public void The_games_own_managers_come_in_the_order_that_they_count_on() => Assert.Equal(
        [
            "ProtoMsgManager", "TestProtoMsg", "GameDataManager", "DelayAction", "AudioManager", "UIManager", "SDKManager",
            "LocalNotification", "HotfixManager", "MathManager", "LogicManager", "TimerManager", "SceneManager", "NetManager",
        ],
        NativeManager.InOrderOfCreation(typeof(Native).Assembly.GetTypes()).Select(type => type.Name));

    [Fact]
    public void A_second_bootstrap_adds_nothing_and_quitting_ends_the_library()
    {
        using (new BridgeRun())
        {
            // BridgeRun has already made this same call, so the host must still hold one of each
            // component.
            NativeManager.Initial(typeof(GameDataManager));

            var host = Assert.Single(Scenes.Roots);
            Assert.Equal([typeof(NativeManager), typeof(GameDataManager)], host.Components.Select(part => part.GetType()));
            Assert.True(host.SurvivesScenes);
        }

        Assert.False(Native.IsLoaded());
    }

    [Theory]
    [InlineData(-1, LogLevel.Info)]
    [InlineData(1, LogLevel.Warn)]
    [InlineData(3, LogLevel.Error)]
    public void The_librarys_log_lines_keep_their_level(int level, LogLevel logged)
    {
        using var run = new BridgeRun();
        // Only the error has to be announced before it is logged.
        if (logged == LogLevel.Error) run.ExpectError("[NativeDebug]x");

        Native.DebugCallback("x", level);

        Assert.Contains((logged, "[NativeDebug]x"), run.LogLines);
    }

    [MonoSingleton(5)]
    private class Early;

    private sealed class Heir : Early;

    [MonoSingleton]
    private sealed class NetManager;

    [MonoSingleton]
    private sealed class Unlisted;
}
