namespace LanternDrift.Tests;

public sealed class LoaderTests : IDisposable
{
    private readonly CoreRun _run = new(
        ("a.prefab", "<object/>"), ("b.prefab", "<object/>"), ("c.prefab", "<object/>"),
        ("hidden.prefab", """<object active="false"/>"""), ("s.scene", "<scene/>"), ("one", ""), ("two", ""));

    private readonly List<string> _arrived = [];

    public void Dispose() => _run.Dispose();

    [Fact]
    public void What_waited_behind_the_gate_loads_one_at_a_time_in_order()
    {
        Request("a");
        Request("b");
        Request("c", int.MaxValue);
        Assert.Equal("c||", Frames(3));

        LoadFileManager._IsDownloadFinish = true;
        Assert.Equal("a|b|", Frames(3));
    }

    [Fact]
    public void The_opened_gate_lets_a_scene_and_one_instance_through()
    {
        Request("a");
        Request("b");
        LoadFileManager.LoadScene("s.scene").Completed += _ => _arrived.Add("scene");
        LoadFileManager._IsDownloadFinish = true;
        Assert.Equal("scene a|b", Frames(2));
    }

    [Fact]
    public void A_load_that_ends_after_the_gate_has_closed_lets_nothing_through()
    {
        LoadFileManager._IsDownloadFinish = true;
        Request("a");
        LoadFileManager._IsDownloadFinish = false;
        Request("b");
        Assert.Equal("a||", Frames(3));
    }

    [Theory]
    [InlineData(1851, 0, 10, 0)]
    [InlineData(1850, 0, 3, 1)]
    [InlineData(4000, 1, 3, 1)]
    public void Memory_and_preference_choose_the_cap_and_the_textures(int megabytes, int forceLow, int cap, int textureLimit)
    {
        Device.MemoryMegabytes = megabytes;
        Preferences.Set("ForceLowTexture", forceLow);
        LoadFileManager._IsDownloadFinish = true;
        for (var i = 0; i < 12; i++)
            Request("a");

        _run.Step();
        Assert.Equal((cap, textureLimit), (_arrived.Count, Application.TextureLimit));
        _run.StepUntil(() => _arrived.Count == 12);
    }

    [Fact]
    public void At_the_cap_priority_decides_and_a_template_in_memory_passes()
    {
        Device.MemoryMegabytes = 1000;
        LoadFileManager._IsDownloadFinish = true;
        Request("a");
        Request("c", int.MinValue);
        Assert.Equal("a|c", Frames(2));

        for (var i = 0; i < 3; i++)
            LoadFileManager.Load<PlainFile>("one");

        Request("b");
        Request("hidden", priority: 5);
        Request("a");
        Assert.Equal("a|hidden b", Frames(2));
    }

    [Fact]
    public void Requests_that_start_no_load_hold_nobody_up()
    {
        _run.ExpectError("Type Only SceneObject or Component : a.prefab");
        var owner = new SceneObject();
        LoadFileManager.LoadAndInstantiate<EngineObject>("a.prefab").Completed += _ => _arrived.Add("wrong type");
        LoadFileManager.Load<PlainFile>("one", owner).Completed += _ => _arrived.Add("no owner");
        Request("b");
        LoadFileManager.LoadScene("s.scene");
        LoadFileManager.LoadScene("s.scene");
        owner.DestroyNow();

        LoadFileManager._IsDownloadFinish = true;
        Assert.Equal("b|", Frames(2));
    }

    [Fact]
    public void Requests_whose_owner_has_gone_cost_those_behind_them_no_frame()
    {
        Device.MemoryMegabytes = 1000;
        LoadFileManager._IsDownloadFinish = true;
        var owner = new SceneObject();
        for (var i = 0; i < 3; i++)
            Request("a");

        for (var i = 0; i < 20; i++)
            LoadFileManager.Load<PlainFile>("one", owner);

        for (var i = 0; i < 3; i++)
            Request("b");

        owner.DestroyNow();

        Assert.Equal("a a a|b b b", Frames(2));
    }

    [Fact]
    public void A_subscriber_that_throws_stops_neither_the_queue_nor_the_next_use_of_its_object()
    {
        _run.ExpectError("OnFinishEvent.Invoke callback error");
        _run.ExpectError("broken");
        var first = LoadFileManager.LoadAndInstantiate<SceneObject>("a.prefab");
        first.Completed += _ => throw new InvalidOperationException("broken");
        first.Completed += _ => _arrived.Add("skipped");
        Request("b");
        LoadFileManager._IsDownloadFinish = true;
        Assert.Equal("|b", Frames(2));

        Request("c");
        Request("c");
        Assert.Equal("c c", Frames(1));
    }

    [Fact]
    public void A_failed_instance_is_delivered_as_none_and_leaves_nothing()
    {
        var parent = new SceneObject();
        LoadFileManager._IsDownloadFinish = true;
        Request("unknown");
        LoadFileManager.LoadAndInstantiate<GameStart>("a.prefab").Completed += Note;
        LoadFileManager.LoadAndInstantiate<SceneObject>("b.prefab", parent).Completed += Note;
        parent.DestroyNow();

        Assert.Equal("none none none", Frames(1));
        Assert.DoesNotContain(Scenes.Roots, root => root.Name is "a" or "b");
        Assert.Equal(0, AutoAssetReleaseInstance.GetRefCount("a.prefab"));
    }

    [Fact]
    public void An_instance_is_uncounted_even_if_it_never_was_active()
    {
        LoadFileManager._IsDownloadFinish = true;
        Request("hidden");
        Request("hidden");
        _run.Step();
        Scenes.Roots.First(root => root.Name == "hidden").DestroyNow();
        Assert.Equal(1, AutoAssetReleaseInstance.GetRefCount("hidden.prefab"));
    }

    [Fact]
    public void An_owner_keeps_its_latest_asset_until_it_is_destroyed()
    {
        var owner = new SceneObject { Active = false };
        List<Probe> loaded = [];
        LoadFileManager._IsDownloadFinish = true;
        LoadFileManager.Load<Probe>("one", owner).Completed += probe => loaded.Add(probe!);
        LoadFileManager.Load<Probe>("two", owner).Completed += probe => loaded.Add(probe!);
        _run.Await(Assets.UnloadUnused());
        Assert.Equal([true, false], loaded.Select(probe => probe.IsUnloaded));

        LoadFileManager.Load<Probe>("two", owner).Completed += probe => loaded.Add(probe!);
        owner.DestroyNow();
        _run.Await(Assets.UnloadUnused());
        Assert.Equal([true, true], loaded.Select(probe => probe.IsUnloaded));
    }

    private void Request(string name, int priority = 0) =>
        LoadFileManager.LoadAndInstantiate<SceneObject>($"{name}.prefab", null, priority).Completed += Note;

    private void Note(EngineObject? result) => _arrived.Add(result?.ToString() ?? "none");

    /// <summary>What arrives in each of the next frames, between bars.</summary>
    private string Frames(int count) => string.Join('|', Enumerable.Range(0, count).Select(_ =>
    {
        _arrived.Clear();
        _run.Step();
        return string.Join(' ', _arrived);
    }));

    private sealed class Probe : IAsset<Probe>, IDisposable
    {
        public bool IsUnloaded { get; private set; }

        public static Probe Read(AssetFile file) => new();

        public void Dispose() => IsUnloaded = true;
    }
}
