using LanternDrift.Client.Sdk;

namespace LanternDrift.Client;

// From row to row: by a tap, by auto-play and by skipping.
public sealed partial class UIDialogue
{
    /// <summary>So long after auto-play went on, a click still belongs to the line before.</summary>
    private const float SecondsToNotice = 0.5f;

    private eDialogueState _curDialogueState;
    private int _curFlagsMask;
    private int _curSpeakerLocationMask;
    private bool _isAutoPlay = true;
    private float _textStateCountdown;
    private float _nextStateCountdown;
    private double _wentOnAt = double.NegativeInfinity;

    public enum eDialogueType { Default, VoiceOver, Question, Options, ScreenText }

    public enum eDialogueFlag { None, NoSkip, HideDialogue, OneTimeOption, HideBG }

    /// <summary>A row plays its start move, shows its text, plays its end move, and pauses before the next.</summary>
    public enum eDialogueState { None, Start, Text, End, WaitForNext }

    /// <summary>The seconds that auto-play allows for reading one Chinese character.</summary>
    [Bound] public float WordWaitTime { get; set; } = 0.2f;

    /// <summary>The same for a letter, of which a line in English has three times as many.</summary>
    [Bound] public float LetterWaitTime { get; set; } = 0.07f;

    /// <summary>The seconds between two rows in auto-play.</summary>
    [Bound] public float NextDialogueWaitTime { get; set; } = 1;

    private static eDialogueType CurrentType => (eDialogueType)CurrentDialogueData.Type;

    private bool IsRowNoticed => Time.Now - _wentOnAt > SecondsToNotice;

    public bool ContainsFlag(eDialogueFlag flag) => HasBit(_curFlagsMask, (int)flag);

    public float GetTextWaitTime()
    {
        var isInLetters = ClientOptions.Instance._Language == ClientOptions.English;
        return CurrentDialogue.Length * (isInLetters ? LetterWaitTime : WordWaitTime);
    }

    /// <summary>Cuts the row short and starts the next one. While a move plays, nothing happens.</summary>
    public void NextDialogue()
    {
        if (_curDialogueState is eDialogueState.Start or eDialogueState.End) return;
        if (_curDialogueState != eDialogueState.WaitForNext)
        {
            FinishPortraitTransitions();
            ChangeDialogueState(eDialogueState.WaitForNext);
        }

        var order = CurrentDialogueData.NextDialog >= 1 ? CurrentDialogueData.NextDialog : CurrentOrder + 1;
        var goesOn = order <= _rows.Count && JumpDialogue(order);
        if (!goesOn) CloseDialogue();
    }

    /// <summary>Starts the row of this order. False when the group has none; the present row then stays.</summary>
    public bool JumpDialogue(int order)
    {
        if (!_rows.TryGetValue(order, out var row))
        {
            Log.Warn($"[UIDialogue] 查無對話資料 Group: {CurrentGroupIndex} , Order: {order}");
            _textDialogue.Text = "N/A...";
            return false;
        }

        CurrentOrder = order;
        PreDialogueData = CurrentDialogueData;
        CurrentDialogueData = row;
        CurrentDialogue = TextOf(row);
        _curFlagsMask = MaskOf(row.Flag);
        _curSpeakerLocationMask = MaskOf(row.SpeakerLocation);

        UpdateBackground(row);
        UpdateEffect(row);
        UpdateMusic(row);
        UpdateSpeaker(row);
        UpdateText();
        UpdateOptions();
        UpdatePortraits(row);
        UpdateSkipButton();
        ChangeDialogueState(eDialogueState.Start);
        return true;
    }

    /// <summary>Asks first, and then goes to the next row that nobody may miss, or to the end.</summary>
    public void Skip()
    {
        if (ContainsFlag(eDialogueFlag.NoSkip))
            Log.Info($"[UIDialog] 當前對話無法跳過 , Group: {CurrentGroupIndex} ,Order: {CurrentOrder}");
        else UIConfirm.Open(SkipAhead, null, UITools.GetLocalizeText("ui_dialogue_2"));
    }

    private static bool HasBit(int mask, int bit) => (mask & (1 << bit)) != 0;

    private static int MaskOf(SVecI bits) => bits.Aggregate(0, static (mask, bit) => mask | (1 << bit));

    private static bool Has(CDatasetDialogueData row, eDialogueFlag flag) => row.Flag.Contains((int)flag);

    private static bool IsAnswer(CDatasetDialogueData row) => (eDialogueType)row.Type == eDialogueType.Options;

    private static int? FindSkipStop()
    {
        for (var order = CurrentOrder + 1; order <= _rows.Count; order++)
        {
            if (!_rows.TryGetValue(order, out var row))
            {
                Log.Warn($"[UIDialog] 查無資料，直接關閉對話 , Group:{CurrentGroupIndex} , Order: {order}");
                return null;
            }

            if (Has(row, eDialogueFlag.NoSkip) && !IsAnswer(row)) return order;
        }

        return null;
    }

    private void OnClickNext()
    {
        if (IsRowNoticed) NextDialogue();
    }

    private void SkipAhead()
    {
        if (Live != this) return;

        if (FindSkipStop() is { } order)
        {
            JumpDialogue(order);
        }
        else
        {
            Analytics.StorySkip(CurrentGroupIndex);
            CloseDialogue();
        }
    }

    private void ChangeDialogueState(eDialogueState state)
    {
        _curDialogueState = state;
        _dialogueAnimator?.SetBool(_rowIsOverHash, state is eDialogueState.End or eDialogueState.WaitForNext);
        switch (state)
        {
            case eDialogueState.Start:
                BeginRow();
                break;
            case eDialogueState.Text:
                _textStateCountdown = GetTextWaitTime();
                break;
            case eDialogueState.End:
                EndRow();
                break;
            case eDialogueState.WaitForNext:
                _nextStateCountdown = NextDialogueWaitTime;
                break;
        }
    }

    private void BeginRow()
    {
        foreach (var slot in FilledSlots)
            slot.PlayStartTransition(forceToEnd: false);

        var move = (eDialogueMoveType)CurrentDialogueData.DialogMove.ElementAtOrDefault(0);
        if (CheckNeedPlayStartTransition(move) && HasAnimator) PlayDialogueMoveEffect(move);
        else ChangeDialogueState(eDialogueState.Text);
    }

    private void EndRow()
    {
        foreach (var slot in FilledSlots)
            slot.PlayEndTransition(forceToEnd: false);

        var move = (eDialogueMoveType)CurrentDialogueData.DialogMove.ElementAtOrDefault(1);
        if (CheckNeedPlayEndTransition(move) && HasAnimator) PlayDialogueMoveEffect(move);
        else ChangeDialogueState(eDialogueState.WaitForNext);
    }

    private void UpdateAutoPlay()
    {
        if (!_isAutoPlay || CurrentType is eDialogueType.Question or eDialogueType.Options) return;

        // The story doesn't run on behind the question whether to skip it.
        if (UIManager.IsOpen<UIConfirm>()) return;

        if (_curDialogueState == eDialogueState.WaitForNext)
        {
            _nextStateCountdown -= Time.Delta;
            if (_nextStateCountdown > 0) return;

            _wentOnAt = Time.Now;
            NextDialogue();
        }
        else if (_curDialogueState == eDialogueState.Text)
        {
            _textStateCountdown -= Time.Delta;
            if (_textStateCountdown <= 0) ChangeDialogueState(eDialogueState.End);
        }
    }
}
