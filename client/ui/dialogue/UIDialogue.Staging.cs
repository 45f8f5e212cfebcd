namespace LanternDrift.Client;

// What surrounds the words: background, screen effect, music and portraits.
public sealed partial class UIDialogue
{
    private const float MusicFadeOutSeconds = 0.5f;
    private const float MusicFadeInSeconds = 1;

    private static readonly Color _silentTint = new(0.5f, 0.5f, 0.5f);

    [Bound] private WidgetGroup _viewBG = null!;
    [Bound] private Image _rawImagebBG = null!;
    [Bound] private SceneObject _viewEffect = null!;
    [Bound] private WidgetGroup _viewActors = null!;

    /// <summary>Left, middle, right.</summary>
    [Bound] private List<DialogueActorImage> _actorImages = [];

    private string _curBackgroundPath = "";
    private string _curEffectPath = "";
    private string _curMusicPath = "";

    public SceneObject? CurDialogueEffect { get; private set; }

    public AudioObject? CurrentBGM { get; private set; }

    private IEnumerable<DialogueActorImage> FilledSlots => _actorImages.Where(static slot => slot.HasValue);

    public void ShowBG() => _viewBG.Show();

    public void HideBG() => _viewBG.Hide();

    private void ResetStaging()
    {
        _curBackgroundPath = "";
        _viewActors.Show();
        _actorImages.ForEach(static slot => slot.Reset());
        DestroyEffect();
    }

    private void ReturnToGameMusic()
    {
        DestroyMusic();
        AudioManager.UnPauseBGM(forceAutoPlay: false, fadeIn: 0);
    }

    private void UpdateBackground(CDatasetDialogueData row)
    {
        if (ContainsFlag(eDialogueFlag.HideBG))
        {
            HideBG();
            return;
        }

        ShowBG();
        if (row.Background == _curBackgroundPath || DialoguePieces.IdIn(row.Background) is not { } id) return;
        if (GameDataManager.GetData<CDatasetRes_imageData>(id) is not { Path.IsEmpty: false } image) return;

        _curBackgroundPath = row.Background;
        UITools.SetRawImage(_rawImagebBG, image.Path);
    }

    private void UpdateEffect(CDatasetDialogueData row)
    {
        var id = DialoguePieces.IdIn(row.Effect) ?? 0;
        if (id == 0)
        {
            DestroyEffect();
            return;
        }

        if (DialoguePieces.AddressOf(id) is not { } address) return;

        var place = DialoguePieces.VectorOf(row.EffectLocation, Vector3.Zero);
        if (address == _curEffectPath && CurDialogueEffect.IsNotNull())
        {
            PlaceEffect(CurDialogueEffect, place);
            return;
        }

        _curEffectPath = address;
        UITools.LoadPiece(address, _viewEffect, () => _curEffectPath, effect => PlaceEffect(effect, place));
    }

    private void PlaceEffect(SceneObject? effect, Vector3 place)
    {
        if (effect is null) return;

        CurDialogueEffect = DialoguePieces.Replace(CurDialogueEffect, effect);
        effect.LocalPosition = place;
        UpdateFXs();
    }

    private void DestroyEffect()
    {
        _curEffectPath = "";
        CurDialogueEffect = DialoguePieces.Replace(CurDialogueEffect, null);
    }

    private void UpdateMusic(CDatasetDialogueData row)
    {
        var pausesGameMusic = row.BGMMove.ElementAtOrDefault(0) == 1;
        var returnsToGameMusic = row.BGMMove.ElementAtOrDefault(1) == 1;
        if (returnsToGameMusic)
        {
            _curMusicPath = "";
            CurrentBGM?.Stop(MusicFadeOutSeconds);
            AudioManager.PlayBGM(MusicFadeInSeconds);
            return;
        }

        if (pausesGameMusic) AudioManager.PauseBGM(MusicFadeOutSeconds);
        if (row.BGM.Text is "" or "0" || row.BGM.Text == PreDialogueData.BGM.Text) return;

        _curMusicPath = row.BGM;
        UITools.LoadPiece(_curMusicPath, SceneObject, () => _curMusicPath, PlayMusic);
    }

    private void PlayMusic(SceneObject? arrived)
    {
        if (arrived?.Get<AudioObject>() is not { } music) return;

        DestroyMusic();
        CurrentBGM = music;
        music.Play();
        AudioManager.PauseBGM(fadeOut: 0);
    }

    private void DestroyMusic()
    {
        if (CurrentBGM.IsNotNull())
        {
            CurrentBGM.Stop();
            CurrentBGM.SceneObject.Destroy();
        }

        CurrentBGM = null;
    }

    private void UpdatePortraits(CDatasetDialogueData row)
    {
        foreach (var (index, slot) in _actorImages.Index())
        {
            var location = (int)eAlignType.Left + index;
            var speaks = HasBit(_curSpeakerLocationMask, location);
            if (speaks) slot.SceneObject.MoveToLast();
            slot.UpdateData(row, location, speaks ? Color.White : _silentTint);
        }
    }

    private void FinishPortraitTransitions()
    {
        foreach (var slot in FilledSlots)
        {
            slot.PlayStartTransition(forceToEnd: true);
            slot.PlayEndTransition(forceToEnd: true);
        }
    }
}
