namespace LanternDrift.Client;

/// <summary>Only a clip plays.</summary>
public enum eAudioEventSourceType : ushort { Clip, AudioObject, LocalKey, TableKey }

/// <summary>A clip of an <see cref="AudioEvent"/>, with the player that it has borrowed.</summary>
public sealed class AudioEventSource
{
    [Bound] public eAudioEventSourceType SourceType;
    [Bound] public uint Key;

    private AudioObject? _audioObject;

    [Bound] public AudioClipData ClipData { get; set => field = value ?? field; } = new();

    [Bound] public AudioObject? Template { get; private set; }

    /// <summary>Borrowed on first use. None without a clip or a manager.</summary>
    public AudioObject? CurrentAudioObject
    {
        get
        {
            if (_audioObject.IsNull() && SourceType == eAudioEventSourceType.Clip && ClipData.Clip is not null)
                _audioObject = AudioManager.Instance?.GetAudioObject(ClipData.Clip, ClipData.PlayConfig);
            return _audioObject;
        }
    }

    public void RecycleAudioObject()
    {
        AudioManager.Instance?.RecycleAudioObject(_audioObject);
        _audioObject = null;
    }
}
