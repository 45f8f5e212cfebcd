using System.Text.Json;
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>Draws a template or a scene into a file, in a run of its own that leaves the player's data alone.</summary>
internal sealed class PictureCommand
{
    private const float FrameSeconds = 1 / 30f;

    /// <summary>Time for pictures to load and for opening motions to come to rest.</summary>
    private const float SettleSeconds = 1.5f;

    /// <summary>Light and a camera for models, which have none of their own.</summary>
    private const string StandAddress = "Scenes/Stand" + Template.Extension;

    /// <summary>How far a model's effect has got in its picture.</summary>
    private const float EffectShare = 0.4f;

    /// <summary>How many addresses are offered in place of a wrong one.</summary>
    private const int MostSimilar = 5;

    /// <summary>By their words on a command line.</summary>
    public static readonly Dictionary<string, int> Languages = new() { ["en"] = 10, ["sc"] = 40, ["tc"] = 41 };

    private readonly string _address;
    private readonly string _file;
    private readonly (int Width, int Height) _size = (1920, 1080);
    private readonly int _language = Languages["en"];
    private readonly string? _player;

    public PictureCommand(string address, string file, string[] choices)
    {
        _address = PlayChoices.AddressOf(address);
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
        if (!Assets.Exists(_address)) throw new UsageException($"There is no file content/{_address}.{SimilarAddresses()}");

        Screen.Resize(_size.Width, _size.Height);
        Preferences.Set("ClientOption_Language", _language);
        using var server = LocalServices.Start(options => options with
        {
            FirstStateFile = _player,
            PrepareNewPlayer = static player => player.SkipTutorials(),
        });

        if (_player is null) StartWithoutLogin();
        else LogIn();
        Show();
        Settle();

        // The interface's own camera sees nothing, and without a world there is no need for a graphics driver.
        using var window = Scenes.FindAll<Camera>().Exists(camera => camera != MainSystem.Instance?._UICamera)
            ? new Window()
            : null;
        window?.OpenHidden(_size.Width, _size.Height);
        Save(_file, window);
        GameLoop.End();
    }

    private string SimilarAddresses()
    {
        var name = Path.GetFileNameWithoutExtension(_address);
        string[] similar =
        [
            .. Assets.Store.Catalog.Entries.Select(entry => entry.Address)
                .Where(address => Path.GetExtension(address) is Template.Extension or Scenes.Extension)
                .Where(address => Path.GetFileName(address).Contains(name, StringComparison.OrdinalIgnoreCase))
                .Take(MostSimilar),
        ];
        return similar.Length > 0 ? $" There is {string.Join(", ", similar)}." : "";
    }

    private void StartWithoutLogin()
    {
        GameLoop.OpenFirstScene(null);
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
        Settle();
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
        else if (Has<Box>(template)) template.Instantiate(canvas).Active = true;
        else if (Has<Camera>(template) || !Has<Drawable>(template)) template.Instantiate().Active = true;
        else ShowOnStand(template);
    }

    private static bool Has<T>(Template template) where T : class =>
        template.Root.GetInChildren<T>(includeInactive: true) is not null;

    private static void ShowOnStand(Template model)
    {
        var stand = Assets.Get<Template>(StandAddress).Instantiate();
        var shown = model.Instantiate(stand.Find("Turntable"));
        shown.Active = true;

        // By the time of the picture they would be over.
        foreach (var effect in shown.GetAllInChildren<EffectView>().Where(effect => effect.Ending == EffectEnding.Vanish))
            effect.Share = EffectShare;
    }

    private static void Settle()
    {
        for (var end = Time.Now + SettleSeconds; Time.Now < end;)
            Step();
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
