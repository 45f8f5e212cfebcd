namespace LanternDrift.Tests;

/// <summary>A run with the panel manager and no network, in which templates can name the tests' own components.</summary>
public sealed class UIRun : TestRun
{
    private const string CanvasAddress = "AddressableBundle/Default/UICanvas.prefab";

    private readonly TempFolder? _content;

    private UIRun(TempFolder? content, params Type[] moreManagers) : base(typeof(UIManager).Assembly, options => options with
    {
        Assemblies = [.. options.Assemblies, typeof(UIRun).Assembly],
        ContentFolder = content?.Path ?? options.ContentFolder,
    })
    {
        _content = content;
        NativeManager.Initial([typeof(DelayAction), typeof(AudioManager), typeof(UIManager), .. moreManagers]);
        LoadFileManager._IsDownloadFinish = true;
    }

    public SceneObject Canvas => UIManager.GetCanvas()!.SceneObject;

    /// <summary>The game's own content, with its tables, the root object and the canvas.</summary>
    public static UIRun WithGameContent(int language = ClientOptions.English)
    {
        var run = new UIRun(null, typeof(GameDataManager));
        Preferences.Set("ClientOption_Language", language);
        run.LoadTables();
        MainSystem.Initial();
        run.StepUntil(() => UIManager.GetCanvas() is not null);
        return run;
    }

    /// <summary>Nothing but these files and the canvas, which is still loading.</summary>
    public static UIRun WithFiles(params (string Path, string Text)[] files)
    {
        var canvas = (CanvasAddress, File.ReadAllText(Path.Combine(Folders.FindContent(), CanvasAddress)));
        var run = new UIRun(TempFolder.WithContent([canvas, .. files]), typeof(GameDataManager));
        UIManager.LoadCanvas();
        return run;
    }

    public void LoadTables()
    {
        GameDataManager.Initial();
        StepUntil(GameDataManager.IsLoaded);
    }

    /// <summary>Puts a template on the canvas, and lets it start.</summary>
    public SceneObject Show(string template)
    {
        StepUntil(() => UIManager.GetCanvas() is not null);
        var shown = Template.Parse(template).Instantiate(Canvas);
        Step();
        return shown;
    }

    /// <summary>Lets what was asked for arrive and come to rest.</summary>
    public void Settle() => StepSeconds(0.3f);

    public override void Dispose()
    {
        try
        {
            base.Dispose();
        }
        finally
        {
            _content?.Dispose();
        }
    }
}
