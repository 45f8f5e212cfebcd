namespace LanternDrift.Engine;

/// <summary>Plays one clip, and any number of one-shots over it. Volume, pitch and group may change while it plays.</summary>
public sealed class SoundSource : Component
{
    private readonly List<Playback> _playbacks = [];
    private Playback? _main;

    [Bound] public SoundClip? Clip { get; set; }

    /// <summary>Plays whenever the source is enabled.</summary>
    [Bound] public bool PlayOnEnable { get; set; }

    [Bound] public bool Loop { get; set; }

    [Bound] public float Volume { get; set; } = 1;

    [Bound] public float Pitch { get; set; } = 1;

    /// <summary>When too much sounds at once, the highest number gives way first.</summary>
    [Bound] public int Priority { get; set; } = 128;

    [Bound] public SoundGroup Group { get; set; }

    /// <summary>True also while it waits for its delay, and while only one-shots ring; false while paused.</summary>
    public bool IsPlaying => _playbacks.Exists(static playback => !playback.HasEnded && !playback.IsPaused);

    /// <summary>Plays <see cref="Clip"/> from its start.</summary>
    public void Play(float delaySeconds = 0)
    {
        _main?.End();
        _main = Clip is null ? null : Start(Clip, Loop, delaySeconds);
    }

    public void PlayOneShot(SoundClip clip) => Start(clip, loop: false, delay: 0);

    public void Stop()
    {
        foreach (var playback in _playbacks)
            playback.End();
    }

    public void Pause()
    {
        foreach (var playback in _playbacks)
            playback.IsPaused = true;
    }

    public void UnPause()
    {
        foreach (var playback in _playbacks)
            playback.IsPaused = false;
    }

    protected override void OnEnable()
    {
        if (PlayOnEnable) Play();
    }

    protected override void OnDisable() => Stop();

    private Playback? Start(SoundClip clip, bool loop, float delay)
    {
        if (!Enabled || !SceneObject.IsActiveInHierarchy) return null;
        var playback = new Playback(this, clip, loop, delay);
        _playbacks.RemoveAll(static each => each.HasEnded);
        _playbacks.Add(playback);
        Mixer.Start(playback);
        return playback;
    }
}
