namespace LanternDrift.Client;

/// <summary>How one clip plays.</summary>
public sealed class AudioPlayConfig
{
    [Bound] public eMixerGroupType OutputGroupType = eMixerGroupType.SFX;

    /// <summary>Rings over what the source plays already, if it plays once and without delay.</summary>
    [Bound] public bool PlayOneShot = true;

    [Bound] public int Priority = 128;

    /// <summary>Counts for a cover entry: 0 loops until stopped, anything else plays once.</summary>
    [Bound] public int LoopCount = 1;

    [Bound] public bool RandomLoopCount;
    [Bound] public int MinLoopCount = 1;
    [Bound] public int MaxLoopCount = 10;

    [Bound] public bool RandomDelay;
    [Bound] public bool RandomVolume;
    [Bound] public bool RandomPitch;
    [Bound] public float Delay;
    [Bound] public float MinDelay;
    [Bound] public float MaxDelay = 1;
    [Bound] public float Volume = 1;
    [Bound] public float MinVolume = 0.4f;
    [Bound] public float MaxVolume = 1;
    [Bound] public float Pitch = 1;
    [Bound] public float MinPitch = 0.8f;
    [Bound] public float MaxPitch = 1.2f;

    /// <summary>A new configuration with what <see cref="SetConfig"/> takes over.</summary>
    public AudioPlayConfig Clone()
    {
        var clone = new AudioPlayConfig();
        clone.SetConfig(this);
        return clone;
    }

    /// <summary>Takes over group, volume and pitch. Priority, loops and delay stay.</summary>
    public void SetConfig(AudioPlayConfig? config)
    {
        if (config is null) return;
        OutputGroupType = config.OutputGroupType;
        PlayOneShot = config.PlayOneShot;
        Volume = config.Volume;
        RandomVolume = config.RandomVolume;
        MinVolume = config.MinVolume;
        MaxVolume = config.MaxVolume;
        Pitch = config.Pitch;
        RandomPitch = config.RandomPitch;
        MinPitch = config.MinPitch;
        MaxPitch = config.MaxPitch;
    }

    internal float DrawDelay() => RandomDelay ? Between(MinDelay, MaxDelay) : Delay;

    internal float DrawVolume() => RandomVolume ? Between(MinVolume, MaxVolume) : Volume;

    internal float DrawPitch() => RandomPitch ? Between(MinPitch, MaxPitch) : Pitch;

    private static float Between(float least, float most) => float.Lerp(least, most, Random.Shared.NextSingle());
}
