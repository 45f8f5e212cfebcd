using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>The machine's sound card. While one is open the mixer is heard.</summary>
public sealed class Speakers : ISoundDevice, IDisposable
{
    /// <summary>Shorter clips are decoded once and kept; longer ones and loops while they play.</summary>
    private const float LongestKeptSeconds = 8;

    /// <summary>
    /// Two of these are queued. Streams are fed once a frame, and this carries music over a frame that loads a screen.
    /// </summary>
    private const int StreamBufferSamples = 16384;

    private readonly Dictionary<string, Sound> _decoded = [];

    private Speakers() { }

    /// <summary>Null without a sound card.</summary>
    public static Speakers? Open()
    {
        if (!OperatingSystem.IsLinux() || LinuxHasSound())
        {
            HushAlsa();
            RaylibLog.WhileOpening(Raylib.InitAudioDevice);
        }

        if (!Raylib.IsAudioDeviceReady())
        {
            Log.Warn("No sound card: the game stays silent.");
            return null;
        }

        Raylib.SetAudioStreamBufferSizeDefault(StreamBufferSamples);
        var speakers = new Speakers();
        Mixer.Connect(speakers);
        return speakers;
    }

    public void Dispose()
    {
        Mixer.Connect(null);
        foreach (var sound in _decoded.Values)
            Raylib.UnloadSound(sound);

        // Closing waits for the sound server to play out, and for ever if that has gone.
        var closing = new Thread(Raylib.CloseAudioDevice) { IsBackground = true };
        closing.Start();
        if (!closing.Join(TimeSpan.FromSeconds(1))) Log.Warn("The sound card doesn't answer, and is left as it is.");
    }

    ISoundChannel? ISoundDevice.Open(SoundClip clip, bool loop)
    {
        ISoundChannel? channel = loop || clip.Seconds > LongestKeptSeconds ? StreamChannel.Open(clip, loop) : OpenKept(clip);
        if (channel is null) Log.Warn($"{clip} can't be decoded.");
        return channel;
    }

    // For each device that it fails to open, ALSA would print a page of complaints past the log.
    private static unsafe void HushAlsa()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out var alsa)) return;
        if (NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, int>)setHandler)(&Ignore);

        [UnmanagedCallersOnly]
        static void Ignore() { }
    }

    // Asking a machine that has nothing would only slow down the start.
    private static bool LinuxHasSound() =>
        Directory.Exists("/dev/snd")
        || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
        || (Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } run && Directory.Exists(Path.Combine(run, "pulse")));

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
            Feed();
        }

        public abstract void Dispose();

        protected abstract void SetSound(float gain, float pitch);

        protected abstract void Start();

        protected abstract void Pause();

        protected abstract void Resume();

        protected virtual void Feed() { }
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

    private sealed unsafe class StreamChannel(Music music, GCHandle bytes) : Channel
    {
        public static StreamChannel? Open(SoundClip clip, bool loop)
        {
            // The decoder keeps reading from this address for as long as the stream lives.
            var bytes = GCHandle.Alloc(clip.Bytes, GCHandleType.Pinned);
            fixed (byte* kind = ".ogg\0"u8)
            {
                var music = Raylib.LoadMusicStreamFromMemory((sbyte*)kind, (byte*)bytes.AddrOfPinnedObject(), clip.Bytes.Length);
                if (Raylib.IsMusicValid(music)) return new StreamChannel(music with { Looping = loop }, bytes);
            }

            bytes.Free();
            return null;
        }

        public override void Dispose()
        {
            Raylib.UnloadMusicStream(music);
            bytes.Free();
        }

        protected override void SetSound(float gain, float pitch)
        {
            Raylib.SetMusicVolume(music, gain);
            Raylib.SetMusicPitch(music, pitch);
        }

        protected override void Start() => Raylib.PlayMusicStream(music);

        protected override void Pause() => Raylib.PauseMusicStream(music);

        protected override void Resume() => Raylib.ResumeMusicStream(music);

        protected override void Feed() => Raylib.UpdateMusicStream(music);
    }
}
