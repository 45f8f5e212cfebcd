/*
 * Checks the life of the managers under LogicManager (start, update, reset, request) and the order
 * in which LogicDataMgr visits its records. Test managers derive from Noting, which writes each
 * step with its priority into the static _calls. The tests advance time through NetRun and compare
 * that list.
 */
using System.Collections;

namespace LanternDrift.Tests;

// The managers are generic so that no other test's search finds them.
public sealed class LogicManagerTests : IDisposable
{
    /// <summary>
    /// Static because the managers are reached through their own Instance and hold no reference to
    /// the test. The constructor therefore has to clear it, or entries of an earlier test would
    /// remain.
    /// </summary>
    private static readonly List<string> _calls = [];

    private readonly NetRun _run = new();
    private readonly LogicManager _registry;

    public LogicManagerTests()
    {
        _calls.Clear();
        _registry = new SceneObject().Add<LogicManager>();
        // Ends the routines that adding the component has set going, so that a test's own call of
        // Initial is the start being watched.
        _registry.StopAllRoutines();
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Managers_start_by_priority_one_a_frame_or_after_their_routine()
    {
        // Given out of order. 1001 starts inside Initial, 0 a frame later, and -1000 after the
        // routine of 0 has ended. NoInstance and the open generic First<> are passed over without
        // an error.
        _registry.Initial([typeof(Last<int>), typeof(First<int>), typeof(NoInstance<int>), typeof(Slow<int>), typeof(First<>)]);
        Assert.Equal(["init 1001"], _calls);

        _run.Step();
        Assert.Equal(["init 1001", "init 0"], _calls);

        // Slow waits one second, so after 0.9 nothing new has started and after 1.1 Last has. Last
        // is updated meanwhile, although its Init has not run yet.
        _run.StepSeconds(0.9f);
        Assert.Equal(2, _calls.Count);
        Assert.True(Last<int>.Instance.Updates > 50);

        _run.StepSeconds(0.2f);
        Assert.Equal(["init 1001", "init 0", "init -1000"], _calls);
    }

    [Fact]
    public void A_failing_manager_does_not_keep_the_later_ones_from_their_turn()
    {
        _run.ExpectError("broken");
        // Touches the instance before Initial. The registry must use this same object, or the flag
        // would have no effect.
        First<int>.Instance.IsBroken = true;
        _registry.Initial([typeof(Last<int>), typeof(First<int>)]);
        _run.Step();

        _registry.ResetLogicData();
        _registry.RequestNetMsg();

        Assert.Equal(["init 1001", "init -1000", "reset 1001", "reset -1000", "request 1001", "request -1000"], _calls);
    }

    [Fact]
    public void The_next_run_has_new_managers()
    {
        var manager = First<int>.Instance;
        Assert.Same(manager, First<int>.Instance);

        _run.Restart();

        Assert.NotSame(manager, First<int>.Instance);
    }

    [Fact]
    public void A_new_record_is_visited_where_the_removed_one_was_until_the_callback_says_stop()
    {
        var store = new LogicDataMgr<int, string>();
        foreach (var id in new[] { 3, 2, 1 })
            store.Add(id, $"old {id}");

        // Frees the middle place of 3, 2, 1. Id 9 takes it, and adding 3 again replaces the record
        // in place, so the visit runs "replaced", "new" and ends there: true means stop, and "old
        // 1" is not reached.
        store.Del(2);
        store.Add(9, "new");
        store.Add(3, "replaced");

        store.LoopAll(record =>
        {
            _calls.Add(record);
            return record == "new";
        });

        Assert.Equal(["replaced", "new"], _calls);
        Assert.Null(store.Get(2));
    }

    /// <summary>
    /// T is the deriving class itself, which gives each manager type an Instance of its own in
    /// LogicBase.
    /// </summary>
    private abstract class Noting<T>(int priority) : LogicBase<T> where T : Noting<T>, new()
    {
        public bool IsBroken { get; set; }

        public int Updates { get; private set; }

        public override int InitPriority() => priority;

        public override IEnumerator? Init()
        {
            Note("init");
            return base.Init();
        }

        public override void Update() => Updates++;

        public override void ResetData() => Note("reset");

        public override void RequestNetMsg() => Note("request");

        /// <summary>
        /// Adds the entry before it throws, so the steps of a broken manager still show in the
        /// expected list.
        /// </summary>
        private void Note(string step)
        {
            _calls.Add($"{step} {priority}");
            if (IsBroken) throw new InvalidOperationException("broken");
        }
    }

    private sealed class First<T>() : Noting<First<T>>(1001);

    private sealed class Last<T>() : Noting<Last<T>>(-1000);

    private sealed class Slow<T>() : Noting<Slow<T>>(0)
    {
        /// <summary>
        /// An iterator: its body, with the "init" note from the base, does not run at the call but
        /// when the routine is first advanced.
        /// </summary>
        public override IEnumerator Init()
        {
            base.Init();
            yield return Wait.Seconds(1);
        }
    }

    private sealed class NoInstance<T> : ILogicBase;
}
