namespace LanternDrift.Client;

public enum eAudioEventType : ushort { None, OnStart, OnEnable, OnDisable, OnButtonClick = 30, OnPointerDown }

public enum eAudioCommandType : ushort { None, Play, Pause, UnPause, Stop, ChangeGlobalAudioConfig }

/// <summary>One thing that an <see cref="AudioEvent"/> does.</summary>
public sealed class AudioCommand
{
    [Bound] public eAudioCommandType CommandType = eAudioCommandType.Play;
    [Bound] public int[] IntParams = [0];

    /// <summary>The first is the <see cref="AudioConfig"/> that a change of configuration changes to.</summary>
    [Bound] public EngineObject?[]? ObjectParams;

    private Action<AudioCommand>? _callBack;

    public void Execute() => _callBack?.Invoke(this);

    public void AddListener(Action<AudioCommand>? listener) => _callBack += listener;

    public void RemoveListener(Action<AudioCommand>? listener) => _callBack -= listener;

    public void ClearCallback() => _callBack = null;
}

/// <summary>The commands of one moment.</summary>
public sealed class AudioEventItem
{
    [Bound] public eAudioEventType EventType = eAudioEventType.OnEnable;
    [Bound] public List<AudioCommand> Commands = [new()];

    public void Execute() => Commands.ForEach(static command => command.Execute());
}
