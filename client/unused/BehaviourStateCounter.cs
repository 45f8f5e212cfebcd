namespace LanternDrift.Client;

/// <summary>Lets whole-number parameters count how many of the states that carry it are running.</summary>
public sealed class BehaviourStateCounter : StateBehaviour
{
    /// <summary>The parameters' names.</summary>
    [Bound] private string[] _valueDatas = [];

    private int[]? _hashs;

    protected override void OnStateEnter(Animator animator, AnimatorState state) => Count(animator, 1);

    protected override void OnStateExit(Animator animator, AnimatorState state) => Count(animator, -1);

    private void Count(Animator animator, int change)
    {
        _hashs ??= Array.ConvertAll(_valueDatas, Animator.Id);
        foreach (var parameter in _hashs)
            animator.SetInt(parameter, animator.GetInt(parameter) + change);
    }
}
