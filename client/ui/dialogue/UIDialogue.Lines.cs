namespace LanternDrift.Client;

// Who speaks, what is said, and what the player may answer.
public sealed partial class UIDialogue
{
    private const float DecoAlpha = 0.04f;

    private readonly Queue<UIDialogueOption> _optionsPool = [];
    private readonly List<UIDialogueOption> _currentOptions = [];

    /// <summary>The orders of the one-time answers that were given.</summary>
    private readonly HashSet<int> _selectedOptions = [];

    [Bound] private WidgetGroup _viewSpeakerName = null!;
    [Bound] private SceneObject _imageActorSpeaker = null!;
    [Bound] private SceneObject _imagePlayerSpeaker = null!;
    [Bound] private Label _textSpeckerName = null!;

    [Bound] private WidgetGroup _viewDialogue = null!;
    [Bound] private Label _textDialogue = null!;
    [Bound] private Button _btnNext = null!;
    [Bound] private Image _imageDeco = null!;
    [Bound] private Image _imageNextIcon = null!;

    [Bound] private WidgetGroup _viewDialogueCenter = null!;
    [Bound] private Label _textDialogueCenter = null!;
    [Bound] private Button _btnNextCemter = null!;

    [Bound] private WidgetGroup _viewOptions = null!;
    [Bound] private UIDialogueOption _prefabOptionSource = null!;
    [Bound] private SceneObject _optionsPoolParent = null!;
    [Bound] private SceneObject _currentOptionsParent = null!;

    private bool _isOptionsShow;
    private bool _dialogueIsCenter;

    [Bound] public Color DefaultSpeakDecoColor { get; set; } = Color.White with { A = DecoAlpha };

    [Bound] public Color ActorSpeakDecoColor { get; set; } = Color.FromRgb(0xFEAB4B) with { A = DecoAlpha };

    [Bound] public Color ActorSpeakIconColor { get; set; } = Color.FromRgb(0xFEAB4B);

    [Bound] public Color ActorTextColor { get; set; } = Color.FromRgb(0xF4E9C5);

    [Bound] public Color PlayerSpeakDecoColor { get; set; } = Color.FromRgb(0x61AFD7) with { A = DecoAlpha };

    [Bound] public Color PlayerSpeakIconColor { get; set; } = Color.FromRgb(0x61AFD7);

    [Bound] public Color PlayerTextColor { get; set; } = Color.FromRgb(0xD8E9F6);

    /// <summary>The name stands in one place, whoever speaks; <c>None</c> hides it.</summary>
    public void SetSpeakerViewPos(eAlignType align) => _viewSpeakerName.SetVisible(align != eAlignType.None);

    /// <summary>A speaker's key such as "actor_101_name" holds the keeper's id.</summary>
    private static int ActorIdIn(string speaker) => DialoguePieces.IdIn(speaker.Split('_').ElementAtOrDefault(1)) ?? 0;

    private string TextOf(CDatasetDialogueData row) => UITools.GetDialogueLocalizeText(row.Dialog, _playerName);

    private void ResetLines()
    {
        HideOptions();
        _selectedOptions.Clear();
        _dialogueIsCenter = false;
        _textDialogue.Text = "";
        _textSpeckerName.Text = "";
        SetSpeakerViewPos(eAlignType.None);
        _viewDialogue.Show();
        _viewDialogueCenter.Hide();
    }

    private void UpdateSpeaker(CDatasetDialogueData row)
    {
        TintBox(DefaultSpeakDecoColor, Color.White, Color.White);
        string speaker = row.Speaker;
        if (CurrentType is eDialogueType.VoiceOver or eDialogueType.ScreenText)
        {
            SetSpeakerViewPos(eAlignType.None);
            _logs.Add(new DialogueLog(eSpeakerType.VoiceOver, 0, "", CurrentDialogue));
        }
        else if (_curSpeakerLocationMask == 0)
        {
            SetSpeakerViewPos(eAlignType.None);
        }
        else if (speaker == DefaultPlayerNameKey || speaker == "0" || speaker.Contains("{0}", StringComparison.Ordinal))
        {
            TintBox(PlayerSpeakDecoColor, PlayerSpeakIconColor, PlayerTextColor);
            Speak(new DialogueLog(eSpeakerType.Player, 0, _playerName, CurrentDialogue));
        }
        else if (speaker != "")
        {
            TintBox(ActorSpeakDecoColor, ActorSpeakIconColor, ActorTextColor);
            Speak(new DialogueLog(eSpeakerType.Actor, ActorIdIn(speaker), UITools.GetLocalizeText(speaker), CurrentDialogue));
        }
    }

    private void TintBox(Color deco, Color icon, Color text)
    {
        _imageDeco.Color = deco;
        _imageNextIcon.Color = icon;
        _textDialogue.Color = text;
    }

    private void Speak(DialogueLog line)
    {
        SetSpeakerViewPos(eAlignType.Left);
        _imageActorSpeaker.Active = line.SpeakerType == eSpeakerType.Actor;
        _imagePlayerSpeaker.Active = line.SpeakerType == eSpeakerType.Player;
        _textSpeckerName.Text = line.SpeakerName;
        _logs.Add(line);
    }

    private void UpdateText()
    {
        var inCenter = CurrentType == eDialogueType.ScreenText;
        _viewDialogueCenter.SetVisible(inCenter);
        if (inCenter)
        {
            _textDialogueCenter.Text = CurrentDialogue;
            _dialogueIsCenter = true;
        }

        var inBox = !ContainsFlag(eDialogueFlag.HideDialogue);
        _viewDialogue.SetVisible(inBox);
        if (inBox)
        {
            _textDialogue.Text = CurrentDialogue;
            _dialogueIsCenter = false;
        }
    }

    private void UpdateOptions()
    {
        HideOptions();
        if (CurrentType != eDialogueType.Question) return;

        for (var order = CurrentOrder + 1; _rows.TryGetValue(order, out var row); order++)
        {
            if (!IsAnswer(row) || _selectedOptions.Contains(order)) break;
            AddOption(row);
        }

        _isOptionsShow = _currentOptions.Count > 0;
        Present(_viewOptions, _isOptionsShow);

        // Only an answer goes on now, not a click on the line.
        _imageNextIcon.SetActive(!_isOptionsShow);
    }

    private void AddOption(CDatasetDialogueData answer)
    {
        if (!_optionsPool.TryDequeue(out var option)) option = _optionsPoolParent.AddCloneChild(_prefabOptionSource);

        _currentOptions.Add(option);
        option.Reset();
        option.SetOptionText(TextOf(answer));
        option.SetOnClickEvent(() => Choose(answer));
        option.SceneObject.SetParent(_currentOptionsParent);
    }

    private void HideOptions()
    {
        _isOptionsShow = false;
        Present(_viewOptions, false);
        _imageNextIcon.SetActive(true);
        foreach (var option in _currentOptions)
        {
            option.SceneObject.SetParent(_optionsPoolParent);
            _optionsPool.Enqueue(option);
        }

        _currentOptions.Clear();
    }

    private void Choose(CDatasetDialogueData answer)
    {
        if (!IsRowNoticed) return;

        // One that leads nowhere was not given: the jump warns, and the answers stay.
        if (_rows.ContainsKey(answer.NextDialog))
        {
            if (Has(answer, eDialogueFlag.OneTimeOption)) _selectedOptions.Add(answer.Order);
            _logs.Add(new DialogueLog(eSpeakerType.Player, 0, _playerName, TextOf(answer)));
        }

        JumpDialogue(answer.NextDialog);
    }
}
