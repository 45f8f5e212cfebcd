namespace LanternDrift.Client;

// Fades and shakes of the whole picture. A row waits for the end of its move.
public sealed partial class UIDialogue
{
    // The states and parameters of a portrait's animator.
    public static readonly int ShowStateHash = Animator.Id("show_state");
    public static readonly int HideStateHash = Animator.Id("hide_state");
    public static readonly int BehaviourStateHash = Animator.Id("behaviour_state");
    public static readonly int ShowTriggerHash = Animator.Id("show_trigger");
    public static readonly int HideTriggerHash = Animator.Id("hide_trigger");
    public static readonly int BehaviourTriggerHash = Animator.Id("behaviour_trigger");
    public static readonly int ShowTypeHash = Animator.Id("show_type");
    public static readonly int HideTypeHash = Animator.Id("hide_type");
    public static readonly int BehaviourTypeHash = Animator.Id("behaviour_type");
    public static readonly int IndexHash = Animator.Id("index");
    public static readonly int KeepShakeHash = Animator.Id("keep_shake");

    // Each of these names a parameter of the panel's animator, and the state that it leads to.
    private static readonly int _dialogueFadeInHash = Animator.Id("DialogueFadeIn");
    private static readonly int _dialogueFadeOutHash = Animator.Id("DialogueFadeOut");
    private static readonly int _blackFadeInHash = Animator.Id("BlackFadeIn");
    private static readonly int _blackFadeOutHash = Animator.Id("BlackFadeOut");
    private static readonly int _whiteFadeInHash = Animator.Id("WhiteFadeIn");
    private static readonly int _whiteFadeOutHash = Animator.Id("WhiteFadeOut");
    private static readonly int _dialogueShakeHash = Animator.Id("DialogueShake");
    private static readonly int _dialogueKeepShakeHash = Animator.Id("DialogueKeepShake");

    /// <summary>While this holds, a picture that has faded out stays away.</summary>
    private static readonly int _rowIsOverHash = Animator.Id("RowIsOver");

    [Bound] private Animator? _dialogueAnimator;

    /// <summary>The state whose end is awaited; 0 for none.</summary>
    private int _curDialogueAnimationHash;

    public enum eDialogueMoveType
    {
        None, FadeIn, BlackFadeIn, WhiteFadeIn, FadeOut, BlackFadeOut, WhiteFadeOut, Shake, KeepShake, StopShake,
    }

    private bool HasAnimator => _dialogueAnimator is { IsRunning: true };

    public bool CheckNeedPlayStartTransition(eDialogueMoveType move) => move != eDialogueMoveType.None;

    public bool CheckNeedPlayEndTransition(eDialogueMoveType move) => move != eDialogueMoveType.None;

    private static int StateOf(eDialogueMoveType move) => move switch
    {
        eDialogueMoveType.FadeIn => _dialogueFadeInHash,
        eDialogueMoveType.BlackFadeIn => _blackFadeInHash,
        eDialogueMoveType.WhiteFadeIn => _whiteFadeInHash,
        eDialogueMoveType.FadeOut => _dialogueFadeOutHash,
        eDialogueMoveType.BlackFadeOut => _blackFadeOutHash,
        eDialogueMoveType.WhiteFadeOut => _whiteFadeOutHash,
        eDialogueMoveType.Shake or eDialogueMoveType.KeepShake => _dialogueShakeHash,
        eDialogueMoveType.StopShake => _dialogueKeepShakeHash,
        _ => 0,
    };

    private void ResetMoves()
    {
        _curDialogueAnimationHash = 0;
        _dialogueAnimator?.SetBool(_dialogueKeepShakeHash, false);
        ChangeDialogueState(eDialogueState.None);
    }

    private void PlayDialogueMoveEffect(eDialogueMoveType move)
    {
        if (_dialogueAnimator is not { } animator) return;

        _curDialogueAnimationHash = StateOf(move);
        if (move == eDialogueMoveType.KeepShake) animator.SetBool(_dialogueKeepShakeHash, true);

        if (move == eDialogueMoveType.StopShake) animator.SetBool(_dialogueKeepShakeHash, false);
        else animator.SetTrigger(_curDialogueAnimationHash);
    }

    private void OnStateExit(Animator animator, AnimatorState state, int layer)
    {
        if (animator == _dialogueAnimator && state.Id == _curDialogueAnimationHash) EndMove();
    }

    /// <summary>An unknown move never ends, nor does a shake that was never begun. They count as over.</summary>
    private void StopAwaitingLostMove()
    {
        if (_curDialogueState is not (eDialogueState.Start or eDialogueState.End)) return;
        if (_dialogueAnimator is not { } animator) return;

        var isTriggered = animator.GetBool(_curDialogueAnimationHash);
        if (!isTriggered && !animator.IsIn(_curDialogueAnimationHash)) EndMove();
    }

    private void EndMove()
    {
        _curDialogueAnimationHash = 0;
        if (_curDialogueState == eDialogueState.Start) ChangeDialogueState(eDialogueState.Text);
        else if (_curDialogueState == eDialogueState.End) ChangeDialogueState(eDialogueState.WaitForNext);
    }
}
