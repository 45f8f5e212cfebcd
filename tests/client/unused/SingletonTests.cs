/*
 * Tries three singleton bases, each through a small private component that fixes its two switches:
 * whether it survives a scene change and whether a repeat is destroyed. Each test reads the static
 * Inst, then adds repeats or destroys the holder, and reads Inst again. The CoreRun is made anew
 * for each test and disposed after it, as the components need a running engine.
 */
namespace LanternDrift.Tests;

public sealed class SingletonTests : IDisposable
{
    private readonly CoreRun _run = new();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_repeat_is_destroyed_unwoken_and_a_lost_instance_is_made_anew()
    {
        var first = Made.Inst;
        var repeat = new SceneObject().Add<Made>();
        _run.Step();
        // The repeat is gone after one step and its onAwake never ran, while the first keeps its
        // place.
        Assert.Equal((true, true, false, true), (first.Woke, first.SceneObject.SurvivesScenes, repeat.Woke, repeat.IsDestroyed));
        Assert.Same(first, Made.Inst);

        first.SceneObject.DestroyNow();
        Assert.False(Made.HadInstance);
        // Reading Inst after the loss makes a new object, named after the component's full type
        // name.
        Assert.Equal((false, typeof(Made).FullName), (Made.Inst.IsDestroyed, Made.Inst.SceneObject.Name));
    }

    [Fact]
    public void The_searching_kind_makes_nothing_and_finds_a_repeat_that_stayed()
    {
        Assert.Null(Found.Inst);
        var first = new SceneObject().Add<Found>();
        var repeat = new SceneObject().Add<Found>();
        Assert.Same(first, Found.Inst);
        first.SceneObject.DestroyNow();
        // Found keeps repeats, so the second component is still there to be found once the first
        // is destroyed.
        Assert.Same(repeat, Found.Inst);
    }

    [Fact]
    public void A_maker_that_registers_nothing_is_reported()
    {
        // Announced before Inst is read, because that read logs the error.
        _run.ExpectError($"自動建立 {typeof(Asked).FullName} 單例物件失敗！");
        Assert.Null(Asked.Inst);
    }

    private sealed class Made : MonoSingletonA<Made>
    {
        public bool Woke { get; private set; }
        protected override bool dontDestroyOnLoad => true;
        protected override bool destroyWhenRepeated => true;

        protected override void onAwake() => Woke = true;
    }

    private sealed class Found : MonoSingletonB<Found>
    {
        protected override bool dontDestroyOnLoad => false;
        protected override bool destroyWhenRepeated => false;
    }

    private sealed class Asked : MonoSingletonC<Asked>
    {
        protected override bool dontDestroyOnLoad => false;
        protected override bool destroyWhenRepeated => false;

        private static Asked GetInstByMonoSingletonC() => new SceneObject { Active = false }.Add<Asked>();
    }
}
