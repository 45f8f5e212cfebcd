namespace LanternDrift.Client;

public enum eAudioPosType : ushort { None, AtThisPosition, FollowThisObject }

/// <summary>
/// Lets a template sound without code: when its object starts, shows, hides, is pressed or clicked. All commands act on
/// the first source, which by default plays each time the object shows. No sound has a position.
/// </summary>
public sealed class AudioEvent : Component, IPointerHandler
{
    private readonly Dictionary<eAudioEventType, AudioEventItem> _eventDict = [];

    [Bound] private List<AudioEventSource> _sourceList = [new()];
    [Bound] private List<AudioEventItem> _eventList = [new()];
    private Button? _bindingBtn;
    private bool _isInited;

    [Bound] public eAudioPosType PosType { get; private set; }

    [Bound] public float SpatialBlend { get; private set; } = 1;

    public IReadOnlyList<AudioEventSource> EventSources => _sourceList;

    public int SourceCount => _sourceList.Count;

    public IReadOnlyDictionary<eAudioEventType, AudioEventItem> EventsDict => _eventDict;

    // A press that it has no use for must climb on, to the button around it.
    PointerEvent IPointerHandler.Handles => _eventDict.ContainsKey(eAudioEventType.OnPointerDown) ? PointerEvent.Press : 0;

    /// <summary>Binds the commands. Of two items for the same moment the first counts.</summary>
    public void Reset()
    {
        if (_eventList.Count == 0) return;
        _eventDict.Clear();
        foreach (var item in _eventList)
        {
            if (_eventDict.TryAdd(item.EventType, item)) item.Commands.ForEach(RegisterCommandEvent);
        }

        RegisterEngineEvents();
        _isInited = true;
    }

    public void ExecuteEvent(eAudioEventType type) => _eventDict.GetValueOrDefault(type)?.Execute();

    public void ExecuteEvent(int type) => ExecuteEvent((eAudioEventType)type);

    public AudioObject? GetAudioObject(int sourceIndex) => _sourceList.ElementAtOrDefault(sourceIndex)?.CurrentAudioObject;

    /// <summary>Has no effect: a source sounds through the commands only.</summary>
    public void Play(int sourceIndex) { }

    public void RecycleAllEventSources() => _sourceList.ForEach(static source => source.RecycleAudioObject());

    void IPointerHandler.OnPointer(PointerEvent kind, Pointer pointer) => ExecuteEvent(eAudioEventType.OnPointerDown);

    protected override void OnEnable()
    {
        if (!_isInited) Reset();
        ExecuteEvent(eAudioEventType.OnEnable);
    }

    protected override void OnStart() => ExecuteEvent(eAudioEventType.OnStart);

    protected override void OnDisable() => ExecuteEvent(eAudioEventType.OnDisable);

    protected override void OnDestroy()
    {
        UnregisterEngineEvents();
        RecycleAllEventSources();
    }

    private void RegisterEngineEvents()
    {
        UnregisterEngineEvents();
        _bindingBtn = SceneObject.Get<Button>();
        _bindingBtn?.Clicked += OnBtnClick;
    }

    private void UnregisterEngineEvents() => _bindingBtn?.Clicked -= OnBtnClick;

    private void OnBtnClick() => ExecuteEvent(eAudioEventType.OnButtonClick);

    private void RegisterCommandEvent(AudioCommand command)
    {
        command.ClearCallback();
        if (command is { CommandType: eAudioCommandType.ChangeGlobalAudioConfig, ObjectParams: [AudioConfig config, ..] })
            command.AddListener(_ => AudioManager.Instance?.Setup(config));

        Action<AudioObject>? act = command.CommandType switch
        {
            eAudioCommandType.Play => player => player.PlayCover(_sourceList[0].ClipData),
            eAudioCommandType.Pause => static player => player.Pause(),
            eAudioCommandType.UnPause => static player => player.UnPause(),
            eAudioCommandType.Stop => static player => player.Stop(),
            _ => null,
        };
        if (act is null || GetAudioObject(0) is not { } bound) return;
        command.AddListener(_ =>
        {
            if (bound.IsNotNull()) act(bound);
        });
    }
}
