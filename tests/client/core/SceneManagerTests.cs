namespace LanternDrift.Tests;

public sealed class SceneManagerTests : IDisposable
{
    private readonly CoreRun _run = new(
        ("a.scene", "<scene/>"), ("b.scene", "<scene/>"), (SceneManager.FirstScene, "<scene/>"),
        (MainSystem._LobbyScenePath, "<scene/>"));

    private readonly List<string> _calls = [];

    public SceneManagerTests()
    {
        LoadFileManager._IsDownloadFinish = true;
        Switcher.AddLoadSceneBeginListener(() => _calls.Add("begin"));
        Switcher.AddLoadSceneCompleteListener(() => _calls.Add("complete"));
    }

    private static SceneManager Switcher => SceneManager.Instance!;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void One_switch_runs_at_a_time_and_the_same_scene_loads_only_by_force()
    {
        Switcher.AddSceneProgressListener(progress => _calls.Add($"{progress}"));
        Switcher.LoadScene("a.scene", onFinish: () => _calls.Add(Scenes.ActiveName));
        Switcher.LoadScene("b.scene", onFinish: () => _calls.Add("dropped"));
        _run.Step(2);
        Switcher.LoadScene("a.scene", onFinish: () => _calls.Add("dropped"));
        _run.Step(2);
        Switcher.LoadScene("a.scene", forceEnter: true);
        _run.Step(2);
        Assert.Equal("0 begin complete a 0 begin complete", string.Join(' ', _calls));
    }

    [Fact]
    public void A_failed_switch_claims_no_success_and_can_be_tried_again()
    {
        _run.ExpectError("Load scene failed unknown.scene");
        for (var i = 0; i < 2; i++)
        {
            Switcher.LoadScene("unknown.scene", onFinish: () => _calls.Add("finish"));
            _run.Step();
        }

        Assert.Equal("begin complete begin complete", string.Join(' ', _calls));
    }

    [Fact]
    public void A_battle_that_fails_to_open_leaves_the_player_in_a_fresh_lobby()
    {
        _run.ExpectError("Load scene failed");
        Switcher.LoadScene(MainSystem._LobbyScenePath);
        _run.Step();
        var ofOldLobby = new SceneObject();
        Switcher.LoadScene("unknown.scene");
        _run.Step(3);
        Assert.Equal((true, "LobbyWorld_Empty", false), (ofOldLobby.IsDestroyed, Scenes.ActiveName, Switcher.IsLoading));
    }

    [Fact]
    public void A_listener_that_throws_does_not_stop_the_switch()
    {
        _run.ExpectError("broken");
        Switcher.AddLoadSceneBeginListener(() => throw new InvalidOperationException("broken"));
        Switcher.LoadScene("a.scene");
        _run.Step();
        Assert.Equal(("a", false), (Scenes.ActiveName, Switcher.IsLoading));
    }

    [Fact]
    public void A_return_to_the_login_waits_for_the_running_switch_and_arrives_with_the_gate_closed()
    {
        Switcher.LoadScene("a.scene", onFinish: () => LoadFileManager._IsDownloadFinish = true);
        DownloadManager._Instance.ResetStatus();
        Switcher.LoadScene(MainSystem._LoginScenePath);
        _run.Step(3);
        Assert.Equal(("Login", false), (Scenes.ActiveName, LoadFileManager._IsDownloadFinish));
    }
}
