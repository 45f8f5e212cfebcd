using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>
/// The machine's sound card. While one is open the mixer is heard. Where there is none it is looked for again and again:
/// headphones may be plugged in, and a sound server may come up after the game.
/// </summary>
public sealed class Speakers : ISoundDevice, IDisposable
{
    /// <summary>Shorter clips are decoded once and kept; longer ones and loops while they play.</summary>
    private const float LongestKeptSeconds = 8;

    /// <summary>
    /// How long a card may take no sound before it counts as dead. Each attempt to open it anew that fails doubles the wait
    /// for the next, since it costs up to a frame.
    /// </summary>
    private const float LeastPatienceSeconds = 3;

    private const float MostPatienceSeconds = 20;

    private readonly Dictionary<string, Sound> _decoded = [];
    private readonly StreamFeeder _feeder = new();
    private SoundCard? _card;
    private float _quietSeconds;
    private float _patienceSeconds = LeastPatienceSeconds;

    public Speakers()
    {
        if (!OpenCard()) Log.Warn("No sound card: the game stays silent until there is one.");
        GameLoop.BeforeDraw += Watch;
    }

    public void Dispose()
    {
        GameLoop.BeforeDraw -= Watch;
        Close();
        _feeder.Dispose();
    }

    ISoundChannel? ISoundDevice.Open(SoundClip clip, bool loop)
    {
        ISoundChannel? channel = loop || clip.Seconds > LongestKeptSeconds ? OpenStream(clip, loop) : OpenKept(clip);
        if (channel is null) Log.Warn($"{clip} can't be decoded.");
        return channel;
    }

    // A sound server that starts anew, or the loss of the last card, ends the sound without a word from Raylib.
    private void Watch()
    {
        if (_card?.TakesSound() is true)
        {
            _quietSeconds = 0;
            return;
        }

        // One long frame tells nothing about the card: the whole machine may have slept.
        _quietSeconds += MathF.Min(Time.UnscaledDelta, Time.LongestDelta);
        if (_quietSeconds < _patienceSeconds) return;

        _quietSeconds = 0;
        Reopen();
    }

    private void Reopen()
    {
        if (_card is not null) Log.Warn("The sound has broken off. The game opens the sound card anew.");
        _patienceSeconds = MathF.Min(2 * _patienceSeconds, MostPatienceSeconds);
        if (!Close()) return;

        if (OpenCard()) Log.Info("The sound card is open.");
    }

    private bool OpenCard()
    {
        _card = SoundCard.Open();
        if (_card is null) return false;

        _patienceSeconds = LeastPatienceSeconds;
        Mixer.Connect(this);
        return true;
    }

    private bool Close()
    {
        Mixer.Disconnect();
        foreach (var sound in _decoded.Values)
            Raylib.UnloadSound(sound);

        _decoded.Clear();
        if (_card?.Close() is false)
        {
            Log.Warn("The sound card doesn't answer.");
            return false;
        }

        _card = null;
        return true;
    }

    private KeptChannel? OpenKept(SoundClip clip)
    {
        if (!_decoded.TryGetValue(clip.Address, out var sound))
        {
            var wave = Raylib.LoadWaveFromMemory(".ogg", clip.Bytes);
            if (!Raylib.IsWaveValid(wave)) return null;

            sound = Raylib.LoadSoundFromWave(wave);
            _decoded[clip.Address] = sound;
            Raylib.UnloadWave(wave);
        }

        return new KeptChannel(Raylib.LoadSoundAlias(sound));
    }

    private unsafe StreamChannel? OpenStream(SoundClip clip, bool loop)
    {
        // The decoder keeps reading from this address for as long as the stream lives.
        var bytes = GCHandle.Alloc(clip.Bytes, GCHandleType.Pinned);
        fixed (byte* kind = ".ogg\0"u8)
        {
            var music = Raylib.LoadMusicStreamFromMemory((sbyte*)kind, (byte*)bytes.AddrOfPinnedObject(), clip.Bytes.Length);
            if (Raylib.IsMusicValid(music)) return new StreamChannel(music with { Looping = loop }, bytes, _feeder);
        }

        bytes.Free();
        return null;
    }

    /// <summary>A sound or a stream of Raylib's, which has to be told once when it starts, pauses and goes on.</summary>
    private abstract class Channel : ISoundChannel
    {
        /// <summary>Null until it has started.</summary>
        private bool? _isPaused;

        public void Update(float gain, float pitch, bool paused)
        {
            SetSound(gain, pitch);
            if (_isPaused is null) Start();
            if (paused) Pause();
            else if (_isPaused is true) Resume();

            _isPaused = paused;
        }

        public abstract void Dispose();

        protected abstract void SetSound(float gain, float pitch);

        protected abstract void Start();

        protected abstract void Pause();

        protected abstract void Resume();
    }

    private sealed class KeptChannel(Sound sound) : Channel
    {
        public override void Dispose() => Raylib.UnloadSoundAlias(sound);

        protected override void SetSound(float gain, float pitch)
        {
            Raylib.SetSoundVolume(sound, gain);
            Raylib.SetSoundPitch(sound, pitch);
        }

        protected override void Start() => Raylib.PlaySound(sound);

        protected override void Pause() => Raylib.PauseSound(sound);

        protected override void Resume() => Raylib.ResumeSound(sound);
    }

    private sealed class StreamChannel(Music music, GCHandle bytes, StreamFeeder feeder) : Channel
    {
        public override void Dispose()
        {
            feeder.Remove(music);
            bytes.Free();
        }

        protected override void SetSound(float gain, float pitch)
        {
            Raylib.SetMusicVolume(music, gain);
            Raylib.SetMusicPitch(music, pitch);
        }

        protected override void Start()
        {
            Raylib.PlayMusicStream(music);
            feeder.Add(music);
        }

        protected override void Pause() => Raylib.PauseMusicStream(music);

        protected override void Resume() => Raylib.ResumeMusicStream(music);
    }
}
