/*
 * Pools AudioObject players and turns group volumes into mixer levels. A request, by template or
 * by clip, ends in TakePlayer, which pops an idle player or creates one and loads it with data;
 * RecycleAudioObject mutes it and puts it back. OnCreate must have run first, since it makes the
 * two parents. Volumes and Config are static and outlive the instance until the AfterQuit hook,
 * whereas the pool goes with it.
 */
namespace LanternDrift.Client;

/// <summary>Lends out players, so that a sound needs no new object, and keeps the volumes of the mixer's groups.</summary>
[MonoSingleton(1)]
public sealed partial class AudioManager : Component
{
    private const int UsualMaxIdle = 200;

    private static readonly Dictionary<eMixerGroupType, float> _volumeDict = [];

    private readonly Stack<AudioObject> _idlePlayers = [];
    private int _maxIdle = UsualMaxIdle;
    private int _createdCount;

    public static AudioManager? Instance { get; private set; }

    public static AudioConfig? Config { get; private set; }

    public static float MinVolumeDB { get; set; } = Mixer.SilentLevel;

    public static float MaxVolumeDB { get; set; }

    /// <summary>Holds the idle players.</summary>
    public SceneObject RecyclePoolParent { get; private set; } = null!;

    /// <summary>Holds the players in use.</summary>
    public SceneObject ActiveAudioObjParent { get; private set; } = null!;

    /// <summary>0 to 1, in even steps of decibels. Before there is a configuration it is only stored.</summary>
    public static void SetVolume(eMixerGroupType groupType, float volume)
    {
        _volumeDict[groupType] = volume;
        if (Config is not { MasterMixer: true }) return;
        if (groupType is eMixerGroupType.None or eMixerGroupType.Master) return;

        // The clamp guards only the mixer; the dictionary keeps the raw value. With bounds of -80
        // and 0, a volume of 0.25 gives -60.
        var level = float.Lerp(MinVolumeDB, MaxVolumeDB, Math.Clamp(volume, 0, 1));
        Mixer.SetLevel($"Volume{groupType}", level);
    }

    public static float GetVolume(eMixerGroupType groupType) => _volumeDict.GetValueOrDefault(groupType, 1);

    /// <summary>Starts the pool anew. Players in use stay, and may be recycled into it.</summary>
    public void Setup(AudioConfig? audioConfig)
    {
        Log.Info("[AudioMgr] Setup Start.");
        if (audioConfig.IsNull()) return;
        // Checked before anything changes, so a bad size leaves the old configuration and pool
        // whole.
        ArgumentOutOfRangeException.ThrowIfLessThan(audioConfig.AudioObjMaxSize, 1);

        Config = audioConfig;
        _maxIdle = audioConfig.AudioObjMaxSize;
        _createdCount = 0;
        while (_idlePlayers.TryPop(out var idle))
            idle.SceneObject.Destroy();
    }

    /// <summary>A player with the template's settings and tracks. Give it back with <see cref="RecycleAudioObject"/>.</summary>
    public AudioObject? GetAudioObject(AudioObject? template) => template.IsNull() ? null : TakePlayer(template.Data);

    public AudioObject GetAudioObject(SoundClip? clip, AudioPlayConfig? playConfig)
    {
        var data = new AudioObjectData { PlayOnEnable = false };
        data.ClipDatas[0].Clip = clip;
        data.ClipDatas[0].PlayConfig.SetConfig(playConfig);
        return TakePlayer(data);
    }

    public void RecycleAudioObject(AudioObject? audioObject)
    {
        if (audioObject.IsNull()) return;
        // A player pushed twice would be lent to two borrowers at once.
        if (_idlePlayers.Contains(audioObject)) throw new InvalidOperationException($"{audioObject} is recycled already.");

        // A muted player fails CanPlay, so a late Play from its former borrower starts nothing.
        audioObject.Data.Mute = true;
        audioObject.StopEndlessSounds();
        audioObject.SceneObject.SetParent(RecyclePoolParent);
        if (_idlePlayers.Count < _maxIdle) _idlePlayers.Push(audioObject);
        else audioObject.SceneObject.Destroy();
    }

    protected override void OnCreate()
    {
        if (Instance is not null)
        {
            // OnDestroy of this surplus manager returns early, because Instance is the first one.
            Destroy();
            return;
        }

        Instance = this;
        RecyclePoolParent = new SceneObject("AudioObjectPool", SceneObject);
        ActiveAudioObjParent = new SceneObject("ActiveAudioObject", SceneObject);
        Mixer.OutputChanged += ResumeMusic;
    }

    protected override void OnDestroy()
    {
        if (Instance != this) return;
        // The handler is static, so left in place it would outlive the manager and add up with the
        // next one's.
        Mixer.OutputChanged -= ResumeMusic;
        RecyclePoolParent.Destroy();
        ActiveAudioObjParent.Destroy();
        Instance = null;
        CurrentBGM = null;
        PreviousBGM = null;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _volumeDict.Clear();
        Config = null;
        MinVolumeDB = Mixer.SilentLevel;
        MaxVolumeDB = 0;
    }

    private AudioObject TakePlayer(AudioObjectData data)
    {
        AudioObject? player = null;
        // An idle player may have been destroyed meanwhile, so pops go on until a live one turns
        // up or the pool is empty.
        while (player.IsNull() && _idlePlayers.Count > 0)
            player = _idlePlayers.Pop();

        if (player.IsNull()) player = new SceneObject($"AudioObject_{_createdCount++}").Add<AudioObject>();

        player.SceneObject.SetParent(ActiveAudioObjParent);
        player.Data.SetData(data);
        // Reset has to follow SetData, as it builds the play list and the sources from the new
        // tracks.
        player.Reset();
        return player;
    }
}
