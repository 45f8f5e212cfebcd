using static LanternDrift.Client.UIDialogue;

namespace LanternDrift.Client;

public enum e2DTransitionType { None, Show, FadeIn, SlideIn, Hide, FadeOut, SlideOut, Jump, Swing, Shake, KeepShake, StopShake }

// How the portrait comes, goes and gestures.
public sealed partial class DialogueActorImage
{
    private static readonly Passage _entering = new(HideStateHash, ShowTypeHash, ShowTriggerHash, ShowStateHash);
    private static readonly Passage _leaving = new(ShowStateHash, HideTypeHash, HideTriggerHash, HideStateHash);
    private static readonly Passage _gesture = new(ShowStateHash, BehaviourTypeHash, BehaviourTriggerHash, BehaviourStateHash);

    [Bound] public Animator? CurAnimator { get; set; }

    /// <summary>The state that the last transition heads for.</summary>
    public int CurTargetTransitionState { get; set; } = HideStateHash;

    private bool IsShaking => CurAnimator?.CurrentState().Id == KeepShakeHash;

    public void PlayStartTransition(bool forceToEnd) => PlayTransition(StartTransitionType, forceToEnd);

    public void PlayEndTransition(bool forceToEnd) => PlayTransition(EndTransitionType, forceToEnd);

    /// <param name="forceToEnd">Takes the last pose at once. A lasting shake has none.</param>
    public void PlayTransition(e2DTransitionType type, bool forceToEnd)
    {
        if (CurAnimator is not { } animator) return;

        switch (type)
        {
            case e2DTransitionType.Show or e2DTransitionType.FadeIn or e2DTransitionType.SlideIn:
                Play(animator, _entering, type, forceToEnd);
                break;
            case e2DTransitionType.Hide or e2DTransitionType.FadeOut or e2DTransitionType.SlideOut:
                Play(animator, _leaving, type, forceToEnd);
                break;
            case e2DTransitionType.Jump or e2DTransitionType.Swing or e2DTransitionType.Shake:
                Play(animator, _gesture, type, forceToEnd);
                break;

            // Begun anew, a running shake would slip past the stop of the next row.
            case e2DTransitionType.KeepShake when !IsShaking:
                animator.SetBool(KeepShakeHash, true);
                Play(animator, _gesture with { To = KeepShakeHash }, type, forceToEnd: false);
                break;
            case e2DTransitionType.StopShake when IsShaking:
                animator.SetBool(KeepShakeHash, false);
                CurTargetTransitionState = BehaviourStateHash;
                break;
        }
    }

    private void Play(Animator animator, Passage passage, e2DTransitionType type, bool forceToEnd)
    {
        // A trigger that the animator has not come to yet would undo this transition.
        animator.SetBool(ShowTriggerHash, false);
        animator.SetBool(HideTriggerHash, false);
        animator.SetBool(BehaviourTriggerHash, false);
        if (forceToEnd)
        {
            animator.Play(passage.To);
            return;
        }

        animator.Play(passage.From);
        animator.SetInt(passage.TypeParameter, (int)type);
        animator.SetTrigger(passage.Trigger);
        CurTargetTransitionState = passage.To;
    }

    /// <summary>
    /// A kind of transition, as ids of the animator: its first and last state, and the parameters that start it.
    /// </summary>
    private readonly record struct Passage(int From, int TypeParameter, int Trigger, int To);
}
