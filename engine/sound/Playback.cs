namespace LanternDrift.Engine;

/// <summary>What makes the sound heard.</summary>
internal interface ISoundDevice
{
    /// <summary>Null when the clip can't be decoded.</summary>
    ISoundChannel? Open(SoundClip clip, bool loop);
}

/// <summary>A clip on the device. It starts with its first update.</summary>
internal interface ISoundChannel : IDisposable
{
    void Update(float gain, float pitch, bool paused);
}

/// <summary>One playing of a clip, from its delay to its end.</summary>
internal sealed class Playback(SoundSource source, SoundClip clip, bool loop, float delay)
{
    private float _position = -delay;
    private bool _begun;
    private ISoundChannel? _channel;

    public SoundSource Source => source;

    public SoundClip Clip => clip;

    public bool Loops => loop;

    public bool IsPaused { get; set; }

    public bool HasEnded { get; private set; }

    public bool IsAudible => _position >= 0 && !HasEnded && !IsPaused && Gain > 0;

    private float Gain => Math.Clamp(source.Volume, 0, 1) * Mixer.Gain(source.Group);

    // The device first hears of it in the frame after the call that plays, since a fade sets its volume only after that call.
    public void Advance(float seconds)
    {
        if (HasEnded) return;
        if (!IsPaused) _position += _begun ? seconds * source.Pitch : seconds;
        if (!_begun && _position >= 0)
        {
            _begun = true;
            _position = 0;
            _channel = Mixer.Device?.Open(clip, loop);
        }

        if (!loop && _position >= clip.Seconds) End();
        else _channel?.Update(Gain, source.Pitch, IsPaused);
    }

    public void End()
    {
        HasEnded = true;
        Hush();
    }

    /// <summary>Leaves the device, and keeps time without it.</summary>
    public void Hush()
    {
        _channel?.Dispose();
        _channel = null;
    }
}
