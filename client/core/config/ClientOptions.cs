/*
 * Holds the player's settings in one shared Instance, between storage and the systems that use
 * them. Read loads the stored values into the fields, Write stores the fields and saves, and
 * UpdateData hands them to the running systems. The three are independent: a changed volume is not
 * heard until UpdateData runs, and is not kept until Write runs.
 */
namespace LanternDrift.Client;

/// <summary>The player's settings. They are read once in a run, and written on pause and by the settings screen.</summary>
public sealed class ClientOptions
{
    public const int English = 10;
    public const int ChineseSimplified = 40;
    public const int ChineseTraditional = 41;

    private const string Prefix = "ClientOption_";

    /// <summary>The number of this run, counting those that got as far as <see cref="Write"/>.</summary>
    public int _PlayTimes;

    public MainSystem.eURP_LV _URP_LV = MainSystem.eURP_LV.eHigh;
    public eVibration _Vibration;
    public eAntialias _Antialias;
    public int _Language = English;
    public float _MusicVolume = 1;
    public float _SoundVolume = 1;
    public eJoystick _Joystick;

    private bool _read;

    /// <summary>
    /// Stored as numbers, as are the other enums here, so reordering members would change what
    /// stored settings mean. On is 0 and thus the initial value of the field.
    /// </summary>
    public enum eVibration { On, Off }

    public enum eAntialias { FXAA, Off }

    public enum eJoystick { Dynamic, Fixed }

    public static ClientOptions Instance { get; private set; } = new();

    public void Read()
    {
        if (_read) return;
        _read = true;
        var earlierRuns = Preferences.GetInt(Prefix + "PlayTimes");
        // A stored 4 makes this run 5, while a negative count of any size gives 2.
        _PlayTimes = earlierRuns < 0 ? 2 : earlierRuns + 1;
        _URP_LV = (MainSystem.eURP_LV)Preferences.GetInt(Prefix + "URP_LV", (int)_URP_LV);
        _Vibration = (eVibration)Preferences.GetInt(Prefix + "Vibration", (int)_Vibration);
        _Antialias = (eAntialias)Preferences.GetInt(Prefix + "Antialias", (int)_Antialias);
        _Language = Preferences.GetInt(Prefix + "Language", _Language);
        _Joystick = (eJoystick)Preferences.GetInt(Prefix + "Joystick", (int)_Joystick);
        _MusicVolume = Preferences.GetFloat(Prefix + "Music_Volume", 1);
        _SoundVolume = Preferences.GetFloat(Prefix + "Sound_Volume", 1);
    }

    public void Write()
    {
        Preferences.Set(Prefix + "PlayTimes", _PlayTimes);
        Preferences.Set(Prefix + "URP_LV", (int)_URP_LV);
        Preferences.Set(Prefix + "Vibration", (int)_Vibration);
        Preferences.Set(Prefix + "Antialias", (int)_Antialias);
        Preferences.Set(Prefix + "Language", _Language);
        Preferences.Set(Prefix + "Joystick", (int)_Joystick);
        Preferences.Set(Prefix + "Music_Volume", _MusicVolume);
        Preferences.Set(Prefix + "Sound_Volume", _SoundVolume);
        Preferences.Save();
    }

    /// <summary>Applies all but the language and the joystick, whose users read them here.</summary>
    public void UpdateData()
    {
        MainSystem.Instance?._URP_LV = _URP_LV;
        Vibration._Enable = _Vibration == eVibration.On;
        CameraController.UpdateAntialias();
        AudioManager.SetVolume(eMixerGroupType.Music, _MusicVolume);
        AudioManager.SetVolume(eMixerGroupType.SFX, _SoundVolume);
        // Ambient has no setting of its own and follows the music volume; voice follows the sound
        // volume in the same way.
        AudioManager.SetVolume(eMixerGroupType.Ambient, _MusicVolume);
        AudioManager.SetVolume(eMixerGroupType.Voice, _SoundVolume);
    }

    /// <summary>
    /// The new object has _read unset, so a later run in the same process reads the preferences
    /// again.
    /// </summary>
    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Instance = new();
}
