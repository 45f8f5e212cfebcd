using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>Raylib's one sound device, which can be told from a dead one.</summary>
internal sealed unsafe class SoundCard
{
    /// <summary>A sound server that hangs would otherwise keep the game from ever showing its window.</summary>
    private static readonly TimeSpan _openingPatience = TimeSpan.FromSeconds(1);

    private static readonly TimeSpan _closingStep = TimeSpan.FromMilliseconds(100);
    private const int MostClosingSteps = 10;

    /// <summary>Where Raylib finds no sound system at all, it plays to nobody and calls that a success.</summary>
    private const string NoSystem = "Null";

    /// <summary>Null unless a card is taking longer to open than the game has waited.</summary>
    private static Thread? _opening;

    /// <summary>Silence that is played without end: a card that takes no more of it has died.</summary>
    private readonly AudioStream _silence;

    private Thread? _closing;

    private SoundCard()
    {
        _silence = Raylib.LoadAudioStream(sampleRate: 44100, sampleSize: 16, channels: 1);
        Raylib.PlayAudioStream(_silence);
    }

    /// <summary>Null without a sound card, and while it doesn't answer. Whoever wants one has to ask again later.</summary>
    public static SoundCard? Open()
    {
        if (LinuxSound.IsMissing || !FinishOpening()) return null;
        if (!Raylib.IsAudioDeviceReady()) return null;
        if (!RaylibLog.SoundSystem.EndsWith(NoSystem, StringComparison.Ordinal)) return new SoundCard();

        Raylib.CloseAudioDevice();
        return null;
    }

    /// <summary>Whether it has played anything since the last time that it had.</summary>
    public bool TakesSound()
    {
        if (_closing is not null || !Raylib.IsAudioStreamProcessed(_silence)) return false;

        // Raylib fills up the rest of the buffer with silence.
        short sample = 0;
        Raylib.UpdateAudioStream(_silence, &sample, 1);
        return true;
    }

    /// <returns>False while it doesn't answer. Whoever wants another card has to ask again later.</returns>
    public bool Close()
    {
        if (_closing is not null) return !_closing.IsAlive;

        Raylib.UnloadAudioStream(_silence);

        // Closing waits for the sound server to play out, and for ever if that has gone.
        _closing = new Thread(Raylib.CloseAudioDevice) { IsBackground = true };
        _closing.Start();
        for (var step = 0; step < MostClosingSteps; step++)
        {
            if (_closing.Join(_closingStep)) return true;
            LinuxSound.WakeThreads();
        }

        return false;
    }

    private static bool FinishOpening()
    {
        // Windows binds some calls to the thread that made the first one. Only Linux has been seen to hang here.
        if (!OperatingSystem.IsLinux())
        {
            RaylibLog.WhileOpening(Raylib.InitAudioDevice);
            return true;
        }

        var patience = TimeSpan.Zero;
        if (_opening is null)
        {
            LinuxSound.Prepare();
            _opening = new Thread(static () => RaylibLog.WhileOpening(Raylib.InitAudioDevice)) { IsBackground = true };
            _opening.Start();
            patience = _openingPatience;
        }

        if (!_opening.Join(patience)) return false;

        _opening = null;
        return true;
    }
}
