/*
 * Plays a set of tracks on sound sources and fades them. PlayCover chooses tracks by the play
 * mode, and PlayTrack sets up and starts the source of each; NextTrack steps through _playList,
 * which holds track indices. Pause, Stop and UnPause act on the sources of all tracks, at once or
 * through the FadeToVolume routine. Starting a track records its volume in _fullVolumes, from
 * which UnPause undoes a fade. After Data gets other tracks, Reset must run to supply their
 * sources.
 */
using System.Collections;

namespace LanternDrift.Client;

/// <summary>A player: plays its tracks by its play mode through sources on its own object, with fades in scaled time.</summary>
public sealed class AudioObject : Component
{
    private readonly Random _random = new();
    private readonly List<int> _playList = [];

    /// <summary>What each source was started with, before any fade.</summary>
    private readonly Dictionary<SoundSource, float> _fullVolumes = [];

    private AudioClipData? _coverClipData;
    private int _curPlayListIndex = -1;

    [Bound] public AudioObjectData Data { get; private set; } = new();

    public int CurTrack { get; private set; } = -1;

    /// <summary>True from the call on, also while it still fades out.</summary>
    public bool IsPaused { get; private set; }

    private bool CanPlay => IsRunning && !Data.Mute;

    private List<AudioClipData> Tracks => Data.ClipDatas;

    private IEnumerable<SoundSource> Sources => Tracks.Select(track => track.Source).OfType<SoundSource>().Distinct();

    public void Play(float fadeInSeconds = 0) => PlayCover(null, fadeInSeconds);

    /// <summary>Plays by the play mode. The cover's clip and configuration stand in for the track's, for this call.</summary>
    public void PlayCover(AudioClipData? coverClipData, float fadeInSeconds = 0)
    {
        if (!CanPlay) return;
        // A fade-out still running would lower the new sound and then stop or pause it.
        StopAllRoutines();
        _coverClipData = coverClipData;
        // This mode picks once and then repeats: from -1 the first step lands on track 0, and
        // later calls leave CurTrack alone.
        if (Data.PlayMode == eAudioObjPlayMode.Play && CurTrack < 0) NextTrack();
        var started = Data.PlayMode switch
        {
            eAudioObjPlayMode.Play => PlayTrack(CurTrack),
            eAudioObjPlayMode.PlayNext or eAudioObjPlayMode.PlayRandom => PlayNext(),
            eAudioObjPlayMode.PlaySimultaneously => PlaySimultaneously(),
            _ => false,
        };
        _coverClipData = null;

        if (!started) return;
        IsPaused = false;
        FadeIn(fadeInSeconds);
    }

    public bool PlayNext()
    {
        if (!CanPlay) return false;
        NextTrack();
        return PlayTrack(CurTrack);
    }

    public bool PlaySimultaneously()
    {
        var started = false;
        for (var i = 0; i < Tracks.Count; i++)
            started |= PlayTrack(i);

        return started;
    }

    public bool PlayTrack(int trackIndex)
    {
        if (!CanPlay) return false;
        if (Tracks.ElementAtOrDefault(trackIndex) is not { } track) return false;

        var sourceTrack = Data.IsSingleAudioSource ? Tracks[0] : track;
        if (sourceTrack.Source is not { } source) return false;

        source.Enabled = true;
        var config = _coverClipData?.PlayConfig ?? track.PlayConfig;
        // A cover brings its own loop count; otherwise the count comes from Data, not from the
        // track's configuration.
        var loops = _coverClipData?.PlayConfig.LoopCount ?? Data.LoopCount;
        var clip = _coverClipData?.Clip ?? track.Clip;
        if (clip is null) return false;
        // Only SFX at exactly 0 are left out. Other groups start even at 0, so raising the music
        // volume finds the piece running.
        if (config.OutputGroupType == eMixerGroupType.SFX && AudioManager.GetVolume(eMixerGroupType.SFX) == 0) return false;

        SetupAudioSource(source, clip, config, loops);
        if (loops == 1 && config is { PlayOneShot: true, Delay: 0 })
        {
            source.PlayOneShot(clip);
        }
        else
        {
            source.Stop();
            source.Play(config.DrawDelay());
        }

        return true;
    }

    /// <summary>Among several tracks none follows itself, not even across a new shuffle.</summary>
    public void NextTrack()
    {
        if (_playList.Count != Tracks.Count) FillPlayList();
        if (_playList.Count == 0) return;

        // Wrapping to 0 reshuffles in random mode, which may put the last track first. With
        // CurTrack 2 and a new order of 2, 0, 1, the loop skips index 0 and takes track 0. It ends
        // because the entries differ; a single track passes at once.
        do
        {
            _curPlayListIndex = (_curPlayListIndex + 1) % _playList.Count;
            if (_curPlayListIndex == 0 && Data.PlayMode == eAudioObjPlayMode.PlayRandom) ShufflePlayList();
        } while (_playList.Count > 1 && _playList[_curPlayListIndex] == CurTrack);

        CurTrack = _playList[_curPlayListIndex];
    }

    public void ShufflePlayList() => _playList.Shuffle(_random);

    public void Pause(float fadeOutSeconds = 0)
    {
        IsPaused = true;
        FadeOut(fadeOutSeconds, static source => source.Pause());
    }

    public void Stop(float fadeOutSeconds = 0)
    {
        IsPaused = false;
        FadeOut(fadeOutSeconds, static source => source.Stop());
    }

    /// <param name="forceAutoPlay">Plays anew when there was nothing to resume.</param>
    public void UnPause(bool forceAutoPlay = false, float fadeInSeconds = 0)
    {
        IsPaused = false;
        // Cancels a fade-out before its end action can pause or stop the sources.
        StopAllRoutines();
        foreach (var source in Sources)
        {
            // A broken-off fade leaves the volume low, and FadeIn would take that as its full
            // level.
            source.Volume = _fullVolumes.GetValueOrDefault(source, source.Volume);
            source.UnPause();
        }

        // Play chooses by the play mode again, so in PlayNext mode this moves on to another track.
        if (forceAutoPlay && !Sources.Any(source => source.IsPlaying)) Play(fadeInSeconds);
        else FadeIn(fadeInSeconds);
    }

    public void Reset()
    {
        StopAllRoutines();
        ResetData();
        ResetAudioSource();
    }

    /// <summary>Ends what would never end by itself. The rest rings out, like the tap that closes a screen.</summary>
    internal void StopEndlessSounds()
    {
        foreach (var source in Sources.Where(source => source.Loop || IsPaused))
            source.Stop();
    }

    protected override void OnCreate() => Reset();

    protected override void OnEnable()
    {
        if (Data.PlayOnEnable) Play();
    }

    private void ResetData()
    {
        _coverClipData = null;
        IsPaused = false;
        FillPlayList();
    }

    private void FillPlayList()
    {
        _curPlayListIndex = -1;
        CurTrack = -1;
        _playList.Clear();
        _playList.AddRange(Enumerable.Range(0, Tracks.Count));
    }

    private void ResetAudioSource()
    {
        for (var i = 0; i < Tracks.Count; i++)
        {
            // When all tracks share one source, only the first needs it; those that other tracks
            // hold are switched off below.
            var needed = i == 0 || !Data.IsSingleAudioSource;
            if (needed) Tracks[i].Source ??= SpareSource();
            if (Tracks[i].Source is not { } source) continue;

            source.PlayOnEnable = false;
            source.Loop = false;
            source.Enabled = needed;
        }
    }

    /// <summary>
    /// Reuses components left from the player's earlier data. A source counts as taken once its
    /// track holds it, so with one old component and two new tracks the second track gets a new
    /// one.
    /// </summary>
    private SoundSource SpareSource() =>
        SceneObject.Components.OfType<SoundSource>().Except(Sources).FirstOrDefault() ?? SceneObject.Add<SoundSource>();

    private void SetupAudioSource(SoundSource source, SoundClip clip, AudioPlayConfig config, int loopCount)
    {
        source.Group = AudioManager.Config?.GroupOf(config.OutputGroupType) ?? SoundGroup.None;
        source.Clip = clip;
        source.Loop = loopCount == 0;
        source.Priority = config.Priority;
        source.Volume = config.DrawVolume();
        source.Pitch = config.DrawPitch();
        // Read back rather than drawn again, as a second draw might differ.
        _fullVolumes[source] = source.Volume;
    }

    private void FadeIn(float seconds)
    {
        if (seconds > 0) StartRoutine(FadeToVolume(0, 1, seconds, null));
    }

    private void FadeOut(float seconds, Action<SoundSource> end)
    {
        StopAllRoutines();
        if (seconds > 0) StartRoutine(FadeToVolume(1, 0, seconds, end));
        else Sources.ToList().ForEach(end);
    }

    private IEnumerator FadeToVolume(float from, float to, float duration, Action<SoundSource>? end)
    {
        // The present volumes count as level 1, so a fade-out that interrupts a fade-in starts
        // without a jump. For a source at 0.8 fading in over 2 seconds, 0.5 seconds give a level
        // of 0.25 and a volume of 0.2.
        var faded = Sources.Select(source => (source, source.Volume)).ToArray();
        var elapsed = 0f;
        while (elapsed < duration)
        {
            elapsed += Time.Delta;
            var level = float.Lerp(from, to, Math.Min(elapsed / duration, 1));
            foreach (var (source, volume) in faded)
                source.Volume = level * volume;

            yield return Wait.EndOfFrame;
        }

        // Reached only by a fade that ran its full time. After a fade-out the volumes stay at 0
        // until UnPause or a new start sets them.
        foreach (var (source, _) in faded)
            end?.Invoke(source);
    }
}
