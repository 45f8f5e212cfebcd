namespace LanternDrift.Engine;

public enum SoundGroup
{
    /// <summary>Passes by the mixer at full level.</summary>
    None,
    SFX,
    Music,
    Ambient,
    Voice,
}

/// <summary>
/// Everything that sounds. It keeps the time itself, so a game without a sound card behaves the same, only silently.
/// </summary>
public static class Mixer
{
    public const float SilentLevel = -80;

    private const int MostPlaybacks = 48;

    private static readonly float[] _levels = new float[Enum.GetValues<SoundGroup>().Length];
    private static readonly List<Playback> _playbacks = [];
    private static SoundSource? _oneOffs;

    /// <summary>Another device makes the sound from now on. What was playing has stopped, but for the loops of places.</summary>
    public static event Action? OutputChanged;

    /// <summary>The clips that are audible at this moment.</summary>
    public static IEnumerable<SoundClip> Sounding =>
        _playbacks.Where(playback => playback.IsAudible).Select(playback => playback.Clip);

    internal static ISoundDevice? Device { get; private set; }

    /// <summary>
    /// Sets a group's level in decibels by its parameter: "VolumeSFX", "VolumeMusic", "VolumeAmbient", "VolumeVoice".
    /// </summary>
    public static void SetLevel(string parameter, float decibels)
    {
        var group = Array.Find(Enum.GetValues<SoundGroup>(), group => parameter == $"Volume{group}");
        if (group == SoundGroup.None) Log.Warn($"The mixer has no parameter \"{parameter}\".");
        else _levels[(int)group] = Math.Clamp(decibels, SilentLevel, 0);
    }

    public static float GetLevel(SoundGroup group) => _levels[(int)group];

    /// <summary>
    /// Plays an effect to its end, whatever becomes of the one who asked: the tap of a button that closes its screen.
    /// </summary>
    public static void PlayOnce(SoundClip clip)
    {
        if (_oneOffs.IsNull()) _oneOffs = new SceneObject("Sounds") { SurvivesScenes = true }.Add<SoundSource>();
        _oneOffs.Group = SoundGroup.SFX;
        _oneOffs.PlayOneShot(clip);
    }

    internal static void Connect(ISoundDevice device)
    {
        var placesLoops = _playbacks
            .Where(static playback => playback is { Loops: true, HasEnded: false, Source.PlayOnEnable: true })
            .Select(static playback => playback.Source)
            .ToArray();
        foreach (var playback in _playbacks)
            playback.End();

        Device = device;
        foreach (var source in placesLoops)
            source.Play();

        Log.Guarded(OutputChanged);
    }

    /// <summary>What plays goes on unheard.</summary>
    internal static void Disconnect()
    {
        Device = null;
        foreach (var playback in _playbacks)
            playback.Hush();
    }

    internal static float Gain(SoundGroup group) => GetLevel(group) <= SilentLevel ? 0 : MathF.Pow(10, GetLevel(group) / 20);

    internal static void Start(Playback playback)
    {
        _playbacks.Add(playback);

        // Of those that matter least the oldest gives way. Music is older than any effect, but a loop would never come back.
        if (_playbacks.Count(each => !each.HasEnded) > MostPlaybacks)
            _playbacks.Where(each => !each.HasEnded).MaxBy(each => (each.Source.Priority, !each.Loops))!.End();
    }

    [RunHook(RunMoment.FrameStart)]
    private static void Advance()
    {
        foreach (var playback in _playbacks)
            playback.Advance(Time.UnscaledDelta);

        _playbacks.RemoveAll(static playback => playback.HasEnded);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        Disconnect();
        _playbacks.Clear();
        Array.Clear(_levels);
        OutputChanged = null;
    }
}
