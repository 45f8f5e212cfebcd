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
    [Bound] public int MinLoopCount = 1, MaxLoopCount = 10;

    [Bound] public bool RandomDelay, RandomVolume, RandomPitch;
    [Bound] public float Delay, MinDelay, MaxDelay = 1;
    [Bound] public float Volume = 1, MinVolume = 0.4f, MaxVolume = 1;
    [Bound] public float Pitch = 1, MinPitch = 0.8f, MaxPitch = 1.2f;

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
        (OutputGroupType, PlayOneShot) = (config.OutputGroupType, config.PlayOneShot);
        (Volume, RandomVolume, MinVolume, MaxVolume) = (config.Volume, config.RandomVolume, config.MinVolume, config.MaxVolume);
        (Pitch, RandomPitch, MinPitch, MaxPitch) = (config.Pitch, config.RandomPitch, config.MinPitch, config.MaxPitch);
    }

    internal float DrawDelay() => RandomDelay ? Between(MinDelay, MaxDelay) : Delay;

    internal float DrawVolume() => RandomVolume ? Between(MinVolume, MaxVolume) : Volume;

    internal float DrawPitch() => RandomPitch ? Between(MinPitch, MaxPitch) : Pitch;

    private static float Between(float least, float most) => float.Lerp(least, most, Random.Shared.NextSingle());
}
