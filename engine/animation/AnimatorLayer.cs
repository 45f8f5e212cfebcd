using System.Reflection;

namespace LanternDrift.Engine;

/// <summary>Where one layer of one animator stands.</summary>
internal sealed class AnimatorLayer(Animator animator, AnimationLayer layer)
{
    private int _state;
    private bool _entered;

    /// <summary>Since the state was entered. Some loop for days, after which a float would lose the frames' seconds.</summary>
    private double _time;

    private float _fade;
    private int _eventsPassed;

    /// <summary>Counts the changes of state, since every listener may cause one.</summary>
    private int _visit;

    /// <summary>What each track's member was when the fade began.</summary>
    private object?[]? _fadeFrom;

    public AnimationState Current => layer.States[_state];

    public void Begin()
    {
        if (!_entered) Enter(_state, fade: 0);
    }

    public void Reset()
    {
        _state = 0;
        _entered = false;
        _visit++;
    }

    public void Play(int stateId)
    {
        var index = Array.FindIndex(layer.States, state => state.Info.Id == stateId);
        if (index >= 0) Enter(index, fade: 0);
    }

    public void Advance(float seconds)
    {
        if (TryChange(ended: false)) return;

        var state = Current;
        var visit = _visit;
        var wasAtRest = !state.Loops && _time >= Math.Max(state.Info.Length, _fade);
        _time += seconds;
        Apply(onlyDriven: wasAtRest);

        while (visit == _visit && IsEventDue(state))
        {
            var due = state.Events[_eventsPassed++ % state.Events.Length];
            var target = animator.Targets[due.Target];
            if (!target.IsDestroyed) due.Method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, due.Arguments, null);
        }

        if (visit == _visit && _time >= state.Info.Length) TryChange(ended: true);
    }

    private bool IsEventDue(AnimationState state)
    {
        if (state.Events.Length == 0) return false;
        var (round, index) = Math.DivRem(_eventsPassed, state.Events.Length);
        return (round == 0 || state.Loops) && (double)round * state.Info.Length + state.Events[index].Time <= _time;
    }

    private bool TryChange(bool ended)
    {
        foreach (var change in layer.FromAnyState)
        {
            // A value that stays set must not restart its state in every frame, nor let a later line take over; a trigger
            // restarts it.
            if (!change.Holds(animator.Values)) continue;
            if (change.To != _state || change.HasTrigger) return Take(change);
            break;
        }

        foreach (var change in Current.Changes)
        {
            if ((ended || !change.AtEnd) && change.Holds(animator.Values)) return Take(change);
        }

        return false;
    }

    private bool Take(StateChange change)
    {
        foreach (var test in change.Tests)
        {
            if (test.IsTrigger) animator.Values[test.Parameter] = 0;
        }

        Enter(change.To, change.Fade);
        return true;
    }

    private void Enter(int index, float fade)
    {
        var left = _entered ? Current : null;
        _state = index;
        _entered = true;
        _time = 0;
        _fade = fade;
        _eventsPassed = 0;
        var state = Current;
        var visit = ++_visit;
        if (fade > 0)
        {
            _fadeFrom ??= new object?[layer.States.Max(each => each.Tracks.Length)];
            for (var i = 0; i < state.Tracks.Length; i++)
                state.Tracks[i].Remember(animator, ref _fadeFrom[i]);
        }

        Apply(onlyDriven: false);
        if (left is not null) animator.Report(left, entered: false);
        if (visit == _visit) animator.Report(state, entered: true);
    }

    // A state that has come to rest writes nothing more, so code may set its members again, and a still screen stays still.
    private void Apply(bool onlyDriven)
    {
        var state = Current;
        var length = Current.Info.Length;
        var time = (float)(state.Loops ? _time % length : Math.Min(_time, length));
        for (var i = 0; i < state.Tracks.Length; i++)
        {
            if (onlyDriven && state.Tracks[i].Driver < 0) continue;
            if (_time < _fade) state.Tracks[i].Apply(animator, time, _fadeFrom![i], (float)_time / _fade);
            else state.Tracks[i].Apply(animator, time, null, 1);
        }
    }
}
