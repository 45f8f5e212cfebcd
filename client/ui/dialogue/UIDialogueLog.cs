namespace LanternDrift.Client;

/// <summary>A cell of the dialogue's log.</summary>
public sealed class UIDialogueLog : Component
{
    [Bound] private Color _defaultDialogueColor = Color.White;
    [Bound] private Color _voiceOverDialogueColor = Color.White;
    [Bound] private SceneObject _viewActor = null!;
    [Bound] private Label _textActorName = null!;
    [Bound] private SceneObject _viewPlayer = null!;
    [Bound] private Label _textPlayerName = null!;
    [Bound] private Label _textDialogue = null!;
    [Bound] private SceneObject _viewActorIcon = null!;
    [Bound] private Image _rawImageActor = null!;

    /// <summary>For a speaker who is no keeper.</summary>
    [Bound] private Picture? _defaultActorTexture;

    public void SetData(DialogueLog line)
    {
        var speaker = line.SpeakerType;
        _textDialogue.Text = line.Dialogue;
        _textDialogue.Color = speaker == eSpeakerType.VoiceOver ? _voiceOverDialogueColor : _defaultDialogueColor;
        _viewPlayer.Active = speaker == eSpeakerType.Player;
        _viewActor.Active = speaker == eSpeakerType.Actor;
        _viewActorIcon.Active = speaker == eSpeakerType.Actor;

        if (speaker == eSpeakerType.Player) _textPlayerName.Text = line.SpeakerName;
        else if (speaker == eSpeakerType.Actor) ShowActor(line);
    }

    private void ShowActor(DialogueLog line)
    {
        _textActorName.Text = line.SpeakerName;
        _rawImageActor.Picture = _defaultActorTexture;
        UITools.SetRawImage(_rawImageActor, GameDataManager.GetData<CDatasetActorData>(line.ActorId)?.SmallIcon.Text);
    }
}
