/*
 * Checks how addresses resolve, how loaded assets are shared and released, and how prefabs and
 * scenes come to life, against a small content folder written for the class. The constructor
 * starts a TestRun on that folder, and the static Assets and Scenes then read from it. Loading
 * hands back an operation that is still open when the call returns; _run.Await steps the run until
 * it ends, so a test can act in between.
 */
namespace LanternDrift.Tests;

public sealed class AssetTests : IDisposable
{
    /// <summary>
    /// In the address list, names are relative to the list's own folder and a leading slash starts
    /// at the content root. The target of mast.png is itself an address: Art/ship.png stands for
    /// ship.svg.
    /// </summary>
    private readonly TempFolder _content = TempFolder.WithContent(
        ("Art/ship.svg", "ship"),
        ("Art/cuts.addresses", "# crops\nsail.png ship.svg#1,2,3,4\n/Top/mast.png ../Art/ship.png#mast"),
        ("Thing.prefab", """<object component="Probe"/>"""),
        ("One.scene", """<scene><object name="one" component="Probe"/></scene>"""),
        ("Two_night.scene", """<scene><object name="two" component="Probe"/></scene>"""));

    private readonly TestRun _run;

    public AssetTests() => _run = new(typeof(Probe).Assembly, options => options with { ContentFolder = _content.Path });

    public void Dispose()
    {
        _run.Dispose();
        _content.Dispose();
    }

    [Theory]
    [InlineData("Art/ship.png", "")]
    [InlineData("Art/sail.png", "1,2,3,4")]
    [InlineData("Top/mast.png", "mast")]
    public void An_address_names_a_file_or_a_part_of_one(string address, string fragment)
    {
        var file = Assets.Get<Counted>(address).File;
        Assert.Equal(("ship", fragment), (file.Text, file.Fragment));
    }

    [Theory]
    [InlineData("Art/../Art/ship.svg")]
    [InlineData("/etc/passwd")]
    [InlineData("art/ship.svg")]
    [InlineData("")]
    public void An_address_outside_the_catalog_is_refused_but_never_inside_the_call(string address)
    {
        // A bad address must not throw here. The error is there only once the operation has been
        // awaited, so callers have one place to look for failures.
        var load = Assets.Load<PlainFile>(address);
        Assert.False(load.IsDone);
        Assert.Contains("not in the catalog", _run.Await(load).Error);
    }

    [Fact]
    public void An_asset_is_shared_and_stays_until_its_last_use_is_released()
    {
        var first = Assets.Load<Counted>("Art/ship.png");
        var second = Assets.Load<Counted>("Art/ship.png");
        var asset = _run.Await(second).Result!;
        Assert.Same(asset, first.Result);

        first.Release();
        // Releasing the same load twice counts once. If it counted twice, the second load's use
        // would be gone and the asset disposed too early.
        first.Release();
        _run.Await(Assets.UnloadUnused());
        Assert.False(asset.Disposed);

        second.Release();
        _run.Await(Assets.UnloadUnused());
        Assert.True(asset.Disposed);
    }

    [Fact]
    public void An_instance_whose_parent_has_gone_stands_at_the_root()
    {
        var parent = new SceneObject();
        var load = Assets.Instantiate("Thing.prefab", parent, (Vector3.One, Quaternion.Identity));
        // The parent goes while the load is still open, so the instance has to be placed without
        // it and keeps the given position.
        parent.DestroyNow();
        var instance = _run.Await(load).Result!;
        Assert.Equal(("Thing", null, Vector3.One), (instance.Name, instance.Parent, instance.Position));
    }

    [Fact]
    public void A_scene_replaces_all_but_the_survivors_and_a_failed_one_replaces_nothing()
    {
        GameLoop.OpenFirstScene("One.scene");
        var survivor = new SceneObject { SurvivesScenes = true };
        Assert.False(_run.Await(Scenes.Load("Three.scene")).Succeeded);
        Assert.Equal("One", Scenes.ActiveName);
        Probe.Read();
        // Leaves a new object behind in every step of the old scene, even while it is being
        // destroyed; that last one must not reach the new scene.
        Scenes.Find<Probe>()!.During = step => _ = new SceneObject($"Left by {step}");

        Assert.True(_run.Await(Scenes.Load("Two_night.scene")).Succeeded);
        Assert.StartsWith("one.disable one.destroy two.create two.enable two.start", Probe.Read());
        Assert.Equal(("Two_night", false), (Scenes.ActiveName, survivor.IsDestroyed));
        Assert.DoesNotContain(Scenes.Roots, root => root.Name == "Left by destroy");
    }

    [Fact]
    public void A_broken_line_of_an_address_list_is_named_and_skipped()
    {
        _content.Write("Art/more.addresses", "a.png boat.svg\nb.png ship.svg\nship.png ship.svg#x");
        _run.ExpectError("Art/more.addresses:1: there is no file Art/boat.svg");
        _run.ExpectError("Art/more.addresses:3: the address Art/ship.png is taken");
        Assert.NotNull(Catalog.FromFolder(_content.Path).Find("Art/b.png"));
    }

    private sealed class Counted(AssetFile file) : IAsset<Counted>, IDisposable
    {
        public AssetFile File => file;

        public bool Disposed { get; private set; }

        public static Counted Read(AssetFile file) => new(file);

        public void Dispose() => Disposed = true;
    }
}
