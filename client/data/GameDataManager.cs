using System.Collections;

namespace LanternDrift.Client;

/// <summary>
/// The client's way to the configuration tables. The battle library parses and keeps them: this manager hands it the files
/// and asks it for one row at a time.
/// </summary>
[MonoSingleton(1000)]
public sealed partial class GameDataManager : NativeComponent
{
    private const string InterfaceTexts = "text_";
    private const string DialogueTexts = "text_d_";
    private const int ChineseSimplified = 40;
    private const int ChineseTraditional = 41;

    private static GameDataManager? _instance;
    private static bool _loaded;

    private Action? _onLoadFinish;

    /// <summary>The files that the last finished loading run could not get whole. Their tables lack some rows or all.</summary>
    public static IReadOnlyList<string> MissingFiles { get; private set; } = [];

    public static bool IsLoaded() => _loaded;

    /// <summary>Starts a loading run. The tables must have been downloaded.</summary>
    public static void Initial()
    {
        if (_instance.IsNotNull()) _instance.StartRoutine(_instance.LoadData());
    }

    /// <summary>From now on callbacks wait for the next run. The tables stay readable meanwhile.</summary>
    public static void ResetLoaded() => _loaded = false;

    /// <summary>Runs the action once when the tables are loaded; at once if they are.</summary>
    public static void AddLoadFinishEvent(Action? action)
    {
        if (_loaded) action?.Invoke();
        else if (_instance.IsNotNull()) _instance._onLoadFinish += action;
    }

    /// <summary>The files of the interface texts and of the dialogue texts.</summary>
    public static string[] GetLanguageFileName(int eLanguage)
    {
        var language = eLanguage switch
        {
            ChineseSimplified => "chinesesimplified",
            ChineseTraditional => "chinesetraditional",
            _ => "english",
        };
        return [InterfaceTexts + language, DialogueTexts + language];
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _instance = this;
        _NativeUpdate = false;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_instance == this) _instance = null;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetRun()
    {
        _loaded = false;
        MissingFiles = [];
        _forgetIndices?.Invoke();
    }

    private IEnumerator LoadData()
    {
        while (!Native.IsLoaded())
            yield return Wait.EndOfFrame;

        var counter = 0;
        List<string> missing = [];
        foreach (var (file, className) in FilesToLoad())
        {
            counter++;
            var load = Assets.Load<PlainFile>($"AddressableBundle/GameData/{file}.json");
            load.WhenDone(() =>
            {
                counter--;
                if (!HandOver(load.Result?.Text, className)) missing.Add(file);
                load.Release();
            });
        }

        while (counter > 0)
            yield return Wait.EndOfFrame;

        Finish(missing);
    }

    /// <returns>Whether the table is whole. The library only logs what it can't parse, and the start must stop there.</returns>
    private bool HandOver(string? text, string className)
    {
        if (text is null) return false;

        SetupTable.Do(this, Native.ToNString(className), Native.ToNString(text));
        return TableReader.IsWhole(text);
    }

    private IEnumerable<(string File, string ClassName)> FilesToLoad()
    {
        var info = GetTableInfo.DoOut(this);
        if (info.v0.GetArray<NString>() is not { } files || info.v1.GetArray<NString>() is not { } classes) yield break;

        ClientOptions.Instance.Read();
        var texts = GetLanguageFileName((int)ClientOptions.Instance._Language);
        foreach (var (file, className) in files.Zip(classes, (file, className) => (file._String, className._String)))
        {
            // Whatever the language, its texts are read through the same two record types.
            if (file == texts[0]) yield return (file, nameof(CDatasetText_chinesetraditionalData));
            else if (file == texts[1]) yield return (file, nameof(CDatasetText_d_chinesetraditionalData));
            else if (!file.StartsWith(InterfaceTexts, StringComparison.Ordinal)) yield return (file, className);
        }
    }

    private void Finish(List<string> missing)
    {
        if (missing.Count > 0) Log.Warn($"These tables could not be loaded: {string.Join(", ", missing)}");
        _loaded = true;
        MissingFiles = missing;

        // Every text on screen waits here, and so does the download: one that fails must not leave the others waiting.
        var waiting = _onLoadFinish;
        _onLoadFinish = null;
        foreach (var callback in Delegate.EnumerateInvocationList(waiting))
            Log.Guarded(callback);

        SetupTableFinish.Do(this);
        Log.Info("Load All Table Finish !");
    }

    private sealed class GetTableInfo : TNativeCacheFunction<GameDataManager, GetTableInfo, NArray, NArray>;

    private sealed class SetupTable : TNativeCacheFunction<GameDataManager, SetupTable, NString, NString>;

    private sealed class SetupTableFinish : TNativeCacheFunction<GameDataManager, SetupTableFinish>;
}
