/*
 * Runs the game from the command line: Main picks a picture, a catalog or a run in the window by
 * the shape of the arguments, and turns the outcome into an exit code. Play reads the content on a
 * second thread while the window is created, waits for it, starts the local server, opens the
 * first scene and stays in GameLoop.Run. Signals and the --seconds limit end that loop through
 * Application.Quit. GameLoop.End follows even after a crash, before the server and the window are
 * disposed.
 */
using System.Runtime;
using System.Runtime.InteropServices;

namespace LanternDrift.Client;

internal static class Program
{
    private const string Verbose = "--verbose";

    private const string Usage = """
        ./play [--dev [--open ADDRESS]] [--size WIDTHxHEIGHT] [--scene ADDRESS] [--seconds N] [--picture FILE.png] [--verbose]
            --dev      builds and starts the game with the developers' tools; see client/devtools/README.md
            --open     opens that panel over the lobby, such as AddressableBundle/UI/UIStageList/UIStageList.prefab
            --scene    shows that scene instead of the game, such as Scenes/Gallery.scene
            --seconds  quits after that time, with a failure if the log holds an error
            --picture  saves the last frame, and fails if it is empty
            --verbose  prints the whole log, not only its warnings and errors
        ./picture ADDRESS FILE.png [WIDTHxHEIGHT] [en|sc|tc] [PLAYER.json]
            draws a template, a scene or a model; with a player, such as server/first-states/full.json, after logging in as that one
        ./play catalog FOLDER
            writes the catalog.tsv that a content folder needs to be offered over HTTPS
        """;

    private static int Main(string[] arguments)
    {
        var errors = 0;
        Log.ToStandardOutput(arguments.Contains(Verbose) ? LogLevel.Info : LogLevel.Warn);
        // The reading task in Play can log while the main thread does, and a plain increment could
        // then lose a count.
        Log.Written += (level, _) => Interlocked.Add(ref errors, level == LogLevel.Error ? 1 : 0);
        try
        {
            // The flag is taken out first, wherever it stands, because the patterns below go by
            // position and PlayChoices.Parse reads the rest in pairs.
            switch (Array.FindAll(arguments, argument => argument != Verbose))
            {
                case ["--help" or "-h"] or ["picture", "--help" or "-h"]:
                    Console.WriteLine(Usage);
                    break;
                case ["picture", var address, var file, .. var choices]:
                    new PictureCommand(address, file, choices).Run();
                    break;
                case ["picture", ..]:
                    throw new UsageException("A picture needs an address and a file.");
                case ["catalog", var folder] when !Directory.Exists(folder):
                    throw new UsageException($"There is no folder \"{folder}\".");
                case ["catalog", var folder]:
                    File.WriteAllText(Path.Combine(folder, Catalog.FileName), Catalog.FromFolder(folder).ToString());
                    break;
                // No arguments at all also end up here and give a run with the defaults. So does
                // "catalog" without a folder, which Parse then rejects.
                case var choices:
                    Play(PlayChoices.Parse(choices));
                    break;
            }
        }
        catch (UsageException exception)
        {
            Console.Error.WriteLine($"{exception.Message}\n{Usage}");
            // 2 stands for a command line that wasn't understood, whatever the log holds; 1 is for
            // errors in the log.
            return 2;
        }
        catch (ContentException damage)
        {
            const string advice = "A file of the game is missing or damaged. Unless you have changed it, install the game anew.";
            Log.Exception(damage);
            Console.Error.WriteLine(advice);
            Window.ShowReason($"{advice}\n\n{damage.Message}");
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            Window.ShowReason($"The game had to end: {exception.Message}\n\nIts log tells more: {Log.FilePath}");
        }

        return errors == 0 ? 0 : 1;
    }

    private static void Play(PlayChoices choices)
    {
        // Using locals are disposed in reverse order and after the finally block below, so
        // GameLoop.End still has the server and the speakers, and the window goes last.
        using var window = new Window();
        var firstScene = choices.Scene ?? SceneManager.FirstScene;

        // The graphics driver takes as long to wake up as this takes. Neither touches the other, and no step runs yet.
        var reading = Task.Run(() =>
        {
            GameLoop.Begin(new RunOptions { Assemblies = [typeof(Program).Assembly], Platform = window, LogFile = "game.log" });
            CompileAhead();
            Assets.Get<Template>(firstScene);
        });
        window.Create("Lantern Drift");
        // Throws the task's own exception. Wait() would wrap it in an AggregateException, and
        // Main's catch for a ContentException would miss it.
        reading.GetAwaiter().GetResult();
        if (Log.FilePath is { } logFile) Tell($"The log goes to {logFile}");

        // Null when the settings name another server, which using accepts. It writes its address
        // and port into the settings, so it has to come before the first scene opens.
        using var server = LocalServices.Start();
        using Speakers speakers = new();

        // Ctrl+C, a shutdown and a closed terminal end the game like its close button, so that what it holds is saved.
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitInOrder);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitInOrder);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitInOrder);

        DevTools.AskedPanel = choices.Open;
        GameLoop.OpenFirstScene(firstScene);
        window.Open("Lantern Drift", choices.Size);
        window.SetIcon(Assets.Get<Picture>("Kit/app_icon.png"));
        if (choices.Seconds is { } seconds) GameLoop.BeforeDraw += () => QuitAfter(seconds);
        try
        {
            GameLoop.Run();
            // Reached only when the loop ends without an exception, and before GameLoop.End.
            if (choices.Picture is { } picture) PictureCommand.Save(picture, window);
        }
        finally
        {
            // Also after a crash, or the player's options would be lost with it.
            GameLoop.End();
        }
    }

    /// <summary>For a terminal. Some desktops send a game's output into a file, whose disk may be full.</summary>
    private static void Tell(string text)
    {
        try
        {
            Console.WriteLine(text);
        }
        catch (IOException)
        {
            // The game can be played all the same.
        }
    }

    /// <summary>What the last start had to compile is compiled ahead on another core.</summary>
    private static void CompileAhead()
    {
        // A failure is caught here because it would otherwise travel through the reading task and
        // end the game, when all that is lost is a faster start.
        try
        {
            // The root has to be set first: StartProfile looks for its file in that folder, plays
            // back what an earlier run recorded there and records this one.
            ProfileOptimization.SetProfileRoot(Directory.CreateDirectory(Folders.Cache).FullName);
            ProfileOptimization.StartProfile("start.profile");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"No cache folder: {exception.Message}");
        }
    }

    private static void QuitInOrder(PosixSignalContext signal)
    {
        // A second signal gets through, for a game that hangs. But a terminal that closes sends its own several times.
        signal.Cancel = !Application.IsQuitting || signal.Signal == PosixSignal.SIGHUP;
        // Comes after the flag is read. Once the game is quitting, SIGINT and SIGTERM are no
        // longer cancelled and end the process at once, which the first signal must not do.
        Application.Quit();
    }

    private static void QuitAfter(float seconds)
    {
        if (Time.UnscaledNow >= seconds) Application.Quit();
    }
}
