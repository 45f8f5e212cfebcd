namespace LanternDrift.Client;

// The background music. The piece before the present one is kept, so that a boss's theme can give way to it again.
public sealed partial class AudioManager
{
    public static AudioObject? CurrentBGM { get; private set; }

    public static AudioObject? PreviousBGM { get; private set; }

    public static int BgmTrackCount => Config?.BackgroundMusicList.Count ?? 0;

    public static void PlayBGM(eBGMType type, float fadeIn, float fadeOut) => PlayBGM((int)type, fadeIn, fadeOut);

    public static void PlayBGM(int trackIndex, float fadeIn, float fadeOut) =>
        PlayBGM(Config?.BackgroundMusicList.ElementAtOrDefault(trackIndex), fadeIn, fadeOut);

    public static void PlayBGM(AudioObject? template, float fadeIn, float fadeOut)
    {
        if (Instance?.GetAudioObject(template) is not { } player) return;
        Instance.RecycleAudioObject(PreviousBGM);
        ChangeMusic(player, fadeIn, fadeOut);
    }

    /// <summary>The present piece from its beginning.</summary>
    public static void PlayBGM(float fadeIn) => CurrentBGM?.Play(fadeIn);

    public static void PlayPreviousBGM(float fadeIn, float fadeOut)
    {
        if (PreviousBGM is not null) ChangeMusic(PreviousBGM, fadeIn, fadeOut);
    }

    public static void PauseBGM(float fadeOut) => CurrentBGM?.Pause(fadeOut);

    public static void UnPauseBGM(bool forceAutoPlay, float fadeIn) => CurrentBGM?.UnPause(forceAutoPlay, fadeIn);

    /// <summary>The piece stays the present one.</summary>
    public static void StopBGM(float fadeOut) => CurrentBGM?.Stop(fadeOut);

    private static void ChangeMusic(AudioObject next, float fadeIn, float fadeOut)
    {
        StopBGM(fadeOut);
        PreviousBGM = CurrentBGM;
        CurrentBGM = next;
        next.Play(fadeIn);
    }

    private static void ResumeMusic() => UnPauseBGM(forceAutoPlay: true, 0);
}
