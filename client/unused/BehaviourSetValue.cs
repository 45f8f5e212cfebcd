/*
 * Writes configured values into the animator on entering or leaving a state. Both events go
 * through Apply, which passes over entries meant for the other moment and picks the setter by the
 * entry's type.
 */
namespace LanternDrift.Client;

/// <summary>Sets parameters of the animator when its state is entered or left.</summary>
public sealed class BehaviourSetValue : StateBehaviour
{
    [Bound] private List<ValueData> _valueDatas = [];

    private int[]? _hashs;

    public enum TriggerType { StateEnter, StateExit }

    public enum ValueType { Int, Float, Bool }

    protected override void OnStateEnter(Animator animator, AnimatorState state) => Apply(animator, TriggerType.StateEnter);

    protected override void OnStateExit(Animator animator, AnimatorState state) => Apply(animator, TriggerType.StateExit);

    private void Apply(Animator animator, TriggerType moment)
    {
        // Ids are looked up once, at the first event, and matched to entries by index, so the list
        // must keep its order, length and names afterwards.
        _hashs ??= [.. _valueDatas.Select(data => data.valueName == "" ? 0 : Animator.Id(data.valueName))];
        for (var i = 0; i < _valueDatas.Count; i++)
        {
            var data = _valueDatas[i];
            if (data.triggerType != moment) continue;

            // The cast drops the fraction: 2.9 is set as 2. For a Bool, any value but 0 means
            // true.
            if (data.valueType == ValueType.Int) animator.SetInt(_hashs[i], (int)data.value);
            else if (data.valueType == ValueType.Float) animator.SetFloat(_hashs[i], data.value);
            else animator.SetBool(_hashs[i], data.value != 0);
        }
    }

    public sealed class ValueData
    {
        [Bound] public TriggerType triggerType;
        [Bound] public ValueType valueType;
        [Bound] public string valueName = "";
        [Bound] public float value;
    }
}
