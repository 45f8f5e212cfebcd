namespace LanternDrift.Client;

/// <summary>One track of a player. Its parts can be replaced, but not taken away.</summary>
public sealed class AudioClipData
{
    [Bound] public SoundClip? Clip { get; set => field = value ?? field; }

    /// <summary>Templates leave it out: the player supplies its own.</summary>
    [Bound] public SoundSource? Source { get; set => field = value.IsNull() ? field : value; }

    [Bound] public AudioPlayConfig PlayConfig { get; set => field = value ?? field; } = new();

    public AudioClipData Clone() => new() { Clip = Clip, Source = Source, PlayConfig = PlayConfig.Clone() };
}
