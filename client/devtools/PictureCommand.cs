using System.Text.Json;
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Draws a template or a scene into a file, in a run of its own that leaves the player's data alone.</summary>
internal sealed class PictureCommand
{
    private const float FrameSeconds = 1 / 30f;

    /// <summary>Time for pictures to load and for opening motions to come to rest.</summary>
    private const float SettleSeconds = 1.5f;

    /// <summary>By their words on a command line.</summary>
    public static readonly Dictionary<string, int> Languages = new() { ["en"] = 10, ["sc"] = 40, ["tc"] = 41 };

    private readonly string _address;
    private readonly string _file;
    private readonly (int Width, int Height) _size = (1920, 1080);
    private readonly int _language = Languages["en"];
    private readonly string? _player;

    public PictureCommand(string address, string file, string[] choices)
    {
        _address = address;
        _file = file;
        foreach (var choice in choices)
        {
            if (PlayChoices.ParseSize(choice) is { } size) _size = size;
            else if (Languages.TryGetValue(choice, out var language)) _language = language;
            else _player = CheckedPlayer(choice);
        }
    }

    private bool IsScene => _address.EndsWith(Scenes.Extension, StringComparison.Ordinal);

    /// <summary>Saves the game as it stands. Without a window only the interface is drawn.</summary>
    public static void Save(string file, Window? window)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            if (window is null) Painter.SavePng(file, StyleSheet.Current.ParseColor("night"));
            else window.SavePng(file);
            if (Painter.IsBlank(file)) Log.Error($"The picture {file} is empty.");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The picture {file} can't be saved: {exception.Message}");
        }
    }

    public void Run()
    {
        var home = Directory.CreateTempSubdirectory("lantern-drift-picture-");
        try
        {
            GameLoop.Begin(new RunOptions { Assemblies = [typeof(PictureCommand).Assembly], Home = home.FullName });
            Draw();
        }
        finally
        {
            home.Delete(recursive: true);
        }
    }

    // The server would refuse the login, and the picture wait a minute for the lobby.
    private static string CheckedPlayer(string file)
    {
        if (!File.Exists(file)) throw new UsageException($"\"{file}\" is no size, language or file.");

        try
        {
            JsonDocument.Parse(File.ReadAllText(file), new() { CommentHandling = JsonCommentHandling.Skip }).Dispose();
            return file;
        }
        catch (JsonException broken)
        {
            throw new ContentException(file, (int)(broken.LineNumber + 1 ?? 0), broken.Message);
        }
    }

    private void Draw()
    {
        if (!Assets.Exists(_address)) throw new ContentException(_address, "not in the catalog");

        Screen.Resize(_size.Width, _size.Height);
        Preferences.Set("ClientOption_Language", _language);
        using var server = LocalServices.Start(options => options with { FirstStateFile = _player });

        if (_player is null) StartWithoutLogin();
        else LogIn();
        Show();
        for (var end = Time.Now + SettleSeconds; Time.Now < end;)
            Step();

        // The interface's own camera sees nothing, and without a world there is no need for a graphics driver.
        using var window = Scenes.FindAll<Camera>().Exists(camera => camera != MainSystem.Instance?._UICamera)
            ? new Window()
            : null;
        window?.OpenHidden(_size.Width, _size.Height);
        Save(_file, window);
        GameLoop.End();
    }

    private void StartWithoutLogin()
    {
        GameLoop.OpenFirstScene(IsScene ? _address : null);
        if (IsScene) return;

        GameDataManager.Initial();
        LoadFileManager._IsDownloadFinish = true;
        StepUntil(GameDataManager.IsLoaded, "the tables");
        if (!Assets.Exists(MainSystem.Address)) return;

        MainSystem.Initial();
        StepUntil(() => MainSystem.IsInit, "the root object");
        for (var i = 0; i < 3; i++)
            Step();
    }

    private static void LogIn()
    {
        GameLoop.OpenFirstScene(SceneManager.FirstScene);
        StepUntil(() => Scenes.Find<LobbyMain>() is not null, "the lobby");
        for (var end = Time.Now + SettleSeconds; Time.Now < end;)
            Step();
    }

    private void Show()
    {
        if (IsScene)
        {
            if (Scenes.ActiveName != Path.GetFileNameWithoutExtension(_address)) Scenes.Load(_address);
            return;
        }

        // The game may have opened it by itself, as it does the lobby.
        var template = Assets.Get<Template>(_address);
        var canvas = Scenes.Find<Canvas>()?.SceneObject ?? new SceneObject("Canvas").Add<Canvas>().SceneObject;
        if (canvas.Find(template.Root.Name) is { } open) open.Active = true;
        else template.Instantiate(template.Root.GetInChildren<Box>(includeInactive: true) is null ? null : canvas).Active = true;
    }

    private static void StepUntil(Func<bool> condition, string what)
    {
        for (var deadline = DateTime.UtcNow.AddSeconds(60); !condition(); Step())
        {
            if (DateTime.UtcNow > deadline) throw new TimeoutException($"The game never got to {what}.");
        }
    }

    private static void Step()
    {
        // Faster than life, but not so fast that the game's time-outs overtake the server.
        SpinWait.SpinUntil(() => Background.IsIdle);
        Thread.Sleep(5);
        GameLoop.Step(FrameSeconds);
    }
}
