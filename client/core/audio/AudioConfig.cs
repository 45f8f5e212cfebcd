namespace LanternDrift.Client;

public enum eMixerGroupType : ushort { None, Master, SFX, Music, Ambient, Voice }

/// <summary>A piece's place in <see cref="AudioConfig.BackgroundMusicList"/>.</summary>
public enum eBGMType : ushort { None, Loading, Lobby, Battle, Danger }

/// <summary>The mixer's groups and the music. It stands alone in a template, which others name by its address.</summary>
public sealed class AudioConfig : Component
{
    /// <summary>Whether the group volumes reach the engine's mixer.</summary>
    [Bound] public bool MasterMixer = true;

    [Bound] public SoundGroup SfxMixerGroup = SoundGroup.SFX;
    [Bound] public SoundGroup MusicMixerGroup = SoundGroup.Music;
    [Bound] public SoundGroup AmbientMixerGroup = SoundGroup.Ambient;
    [Bound] public SoundGroup VoiceMixerGroup = SoundGroup.Voice;

    /// <summary>The most idle players that are kept; at least 1.</summary>
    [Bound] public int AudioObjMaxSize = 200;

    [Bound] public List<SoundClip> PreloadAudioClips = [];
    [Bound] public List<AudioObject?> BackgroundMusicList = [];

    public SoundGroup GroupOf(eMixerGroupType type) => type switch
    {
        eMixerGroupType.SFX => SfxMixerGroup,
        eMixerGroupType.Music => MusicMixerGroup,
        eMixerGroupType.Ambient => AmbientMixerGroup,
        eMixerGroupType.Voice => VoiceMixerGroup,
        _ => SoundGroup.None,
    };
}
