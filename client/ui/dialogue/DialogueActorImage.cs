namespace LanternDrift.Client;

public enum eAlignType { None, Left, Middle, Right }

/// <summary>
/// One of the three places where somebody stands in a dialogue. It reads its own columns of each row, and owns the
/// portrait, emote and effect that they name. Of several loads for one of them, the latest counts.
/// </summary>
public sealed partial class DialogueActorImage : Component
{
    [Bound] private SceneObject _actorParent = null!;
    [Bound] private SceneObject _emojiParent = null!;

    private Vector3 _initPosition;
    private Vector3 _initScale = Vector3.One;
    private Color _initColor = Color.White;
    private string _lastLoadedResourcePath = "";
    private string _curEffectPath = "";
    private string _curEmojiPath = "";

    public SceneObject? ActorImage { get; private set; }

    public Graphic? ActorGraphic { get; private set; }

    public Puppet? ActorSkeletonGraphic => ActorGraphic as Puppet;

    public SceneObject? CurrentEffect { get; private set; }

    public SceneObject? CurrentEmoji { get; private set; }

    public void UpdateData(CDatasetDialogueData row, int location, Color color)
    {
        SetData(row, (eAlignType)location);
        LoadActorImage(color, _actorParent);
        LoadEmoji(_emojiParent);
        LoadEffect(_actorParent);
    }

    public void ChangeColor(Color color) => ActorGraphic?.Color = color;

    /// <summary>Back to the colour that the row gave.</summary>
    public void ResetColor() => ChangeColor(_initColor);

    /// <summary>For a new dialogue. Emote and effect go with its first row.</summary>
    public void Reset()
    {
        HasValue = false;
        CurTargetTransitionState = UIDialogue.ShowStateHash;
        CurAnimator?.Play(UIDialogue.ShowStateHash);
        DestroyActor();
    }

    public void DestroyActor()
    {
        _lastLoadedResourcePath = "";
        ActorImage = DialoguePieces.Replace(ActorImage, null);
        ActorGraphic = null;
    }

    protected override void OnCreate() => CurAnimator ??= SceneObject.Get<Animator>();

    /// <summary>Keeps, loads or removes an emote or an effect.</summary>
    /// <param name="path">The address last asked for; <paramref name="wanted"/> reads it later.</param>
    /// <param name="place">Gets the object to show, or null for none.</param>
    private void LoadAttachment(
        int id, SceneObject parent, SceneObject? present, ref string path, Func<string> wanted, Action<SceneObject?> place)
    {
        if (id == 0 || !HasValue)
        {
            path = "";
            place(null);
            return;
        }

        if (DialoguePieces.AddressOf(id) is not { } address) return;
        if (address == path && present.IsNotNull())
        {
            place(present);
            return;
        }

        path = address;
        UITools.LoadPiece(address, parent, wanted, arrived =>
        {
            if (arrived is not null) place(arrived);
        });
    }

    private void LoadEmoji(SceneObject parent) =>
        LoadAttachment(EmojiId, parent, CurrentEmoji, ref _curEmojiPath, () => _curEmojiPath, PlaceEmoji);

    private void LoadEffect(SceneObject parent) =>
        LoadAttachment(EffectId, parent, CurrentEffect, ref _curEffectPath, () => _curEffectPath, PlaceEffect);

    private void PlaceEmoji(SceneObject? emoji)
    {
        CurrentEmoji = DialoguePieces.Replace(CurrentEmoji, emoji);
        emoji?.LocalPosition = EmojiLocation;
    }

    private void PlaceEffect(SceneObject? effect)
    {
        CurrentEffect = DialoguePieces.Replace(CurrentEffect, effect);
        effect?.LocalPosition = EffectLocation;
        effect?.LocalScale = new Vector3(EffectZoom);
    }

    private void LoadActorImage(Color color, SceneObject parent)
    {
        if (!HasValue || ResourcePath == "")
        {
            DestroyActor();
            return;
        }

        _initColor = color;
        if (_lastLoadedResourcePath == ResourcePath && ActorImage.IsNotNull())
        {
            PlaceActor(ActorImage);
            return;
        }

        _lastLoadedResourcePath = ResourcePath;
        UITools.LoadPiece(ResourcePath, parent, () => _lastLoadedResourcePath, ReceiveActor);
    }

    private void ReceiveActor(SceneObject? portrait)
    {
        if (portrait is null) return;

        ActorImage = DialoguePieces.Replace(ActorImage, portrait);
        ActorGraphic = portrait.GetInChildren<Graphic>();
        _initPosition = portrait.LocalPosition;
        _initScale = portrait.LocalScale;

        // Behind an effect that came first.
        portrait.SiblingIndex = 0;
        PlaceActor(portrait);
    }

    private void PlaceActor(SceneObject portrait)
    {
        portrait.LocalPosition = _initPosition + Location;
        portrait.LocalScale = _initScale * Zoom;
        CurAnimator?.Speed = PlayTime;
        ResetColor();
    }
}
