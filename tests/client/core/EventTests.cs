/*
 * Checks that the dispatcher keeps a listener once per key and that removal during a fire counts
 * from the next one; Hear records each call.
 */
namespace LanternDrift.Tests;

public sealed class EventTests
{
    private readonly List<string> _calls = [];

    [Fact]
    public void A_listener_added_twice_and_removed_once_runs_once_and_leaves_after_the_fire()
    {
        var events = new EventDispatcher<int>();
        events.AddListener(1, Hear);
        events.AddListener(1, Hear);
        events.RemoveListener(1, Hear);
        // Runs before Hear and removes it mid-fire, so Hear gets the first 2 but not the second.
        events.AddListener(2, _ => events.RemoveListener(2, Hear));
        events.AddListener(2, Hear);
        foreach (var key in new[] { 1, 2, 2, 3 })
            events.Fire(key, EventParam<int, string>.Set(key, "!"));

        Assert.Equal(["1!", "2!"], _calls);
    }

    private void Hear(EventParamBase para) => _calls.Add(para is EventParam<int, string> values ? values.v0 + values.v1 : "?");
}
