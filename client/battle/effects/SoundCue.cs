namespace LanternDrift.Client;

/// <summary>
/// Sounds when its object shows. However many such objects come in a second, a crowded fight stays clear: after a cue has
/// sounded, all cues with the same first clip rest for a moment. The sound rings out whatever becomes of the object.
/// </summary>
public sealed class SoundCue : Component
{
    /// <summary>By the first clip of a cue.</summary>
    private static readonly Dictionary<SoundClip, Voice> _voices = [];

    /// <summary>They take turns.</summary>
    [Bound] public SoundClip[] Clips { get; set; } = [];

    [Bound] public float Volume { get; set; } = 1;

    /// <summary>In seconds.</summary>
    [Bound] public float Rest { get; set; } = 0.1f;

    protected override void OnEnable()
    {
        if (Clips is not [var first, ..] || World.Instance is not { IsRunning: true } world) return;

        if (!_voices.TryGetValue(first, out var voice) || voice.Source.IsNull())
            _voices[first] = voice = new Voice(world.SceneObject.Add<SoundSource>());

        if (Time.Now < voice.RestsUntil) return;

        voice.RestsUntil = Time.Now + Rest;
        voice.Source.Group = AudioManager.Config?.GroupOf(eMixerGroupType.SFX) ?? SoundGroup.SFX;
        voice.Source.Volume = Volume;
        voice.Source.PlayOneShot(Clips[voice.Played++ % Clips.Length]);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _voices.Clear();

    private sealed record Voice(SoundSource Source)
    {
        public double RestsUntil { get; set; }

        public int Played { get; set; }
    }
}
