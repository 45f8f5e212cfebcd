using System.Collections.Concurrent;
using System.Diagnostics;

namespace LanternDrift.Engine;

/// <summary>
/// A run of the game from <see cref="Begin"/> to <see cref="End"/>, and the frames in between. The program lets
/// <see cref="Run"/> make the frames; a test calls <see cref="Step"/> with the frame time it wants.
/// </summary>
public static class GameLoop
{
    private static readonly List<Component> _fixedSteps = [];
    private static readonly List<Component> _steps = [];
    private static readonly List<Component> _lateSteps = [];
    private static readonly Queue<Component> _starting = [];
    private static readonly Queue<EngineObject> _leaving = [];
    private static readonly PriorityQueue<SceneObject, double> _leavingLater = new();
    private static readonly ConcurrentQueue<Action> _posted = [];
    private static IPlatform? _platform;
    private static bool _anyRemoved;

    /// <summary>Runs after the late steps and before the drawing of every frame, with or without a window.</summary>
    public static event Action? BeforeDraw;

    /// <summary>Sets up folders, settings, preferences and assets. The scene is empty and no hook has run.</summary>
    public static void Begin(RunOptions options)
    {
        _posted.Clear();
        _platform = options.Platform;
        GameTypes.Use(options.Assemblies);
        Time.Begin(options.Clock);
        Folders.Begin(options.ContentFolder, options.Home);
        if (options.LogFile is { } name) Log.ToFile(Path.Combine(Folders.Logs, name));
        Settings.Begin(options.ContentFolder, options.Settings);
        Preferences.Begin();
        Assets.Begin(options.ContentFolder);
    }

    /// <summary>Opens the first scene between the two kinds of start hooks. Its start steps come with the first frame.</summary>
    /// <param name="address">Null starts the game's managers without a scene.</param>
    public static void OpenFirstScene(string? address)
    {
        GameTypes.RunHooks(RunMoment.BeforeFirstScene);
        if (address is not null) Scenes.Open(Assets.Get<Template>(address));
        GameTypes.RunHooks(RunMoment.AfterFirstScene);
    }

    /// <summary>Makes frames in real time until the game quits. The platform's drawing sets their pace.</summary>
    public static void Run()
    {
        for (var last = Stopwatch.GetTimestamp(); !Application.IsQuitting;)
        {
            var now = Stopwatch.GetTimestamp();
            Step((float)Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
        }
    }

    /// <summary>One frame. Within a phase, components run in the order of their creation.</summary>
    public static void Step(float seconds)
    {
        Time.Advance(seconds);
        _platform?.PollEvents();
        GameTypes.RunHooks(RunMoment.FrameStart);
        RunPosted();
        while (_starting.TryDequeue(out var component))
            component.Start();

        while (Time.TakeFixedStep())
            RunSteps(_fixedSteps, static component => component.OnFixedUpdate());

        RunSteps(_steps, static component => component.OnUpdate());
        Routine.ResumeAll(atEndOfFrame: false);
        RunSteps(_lateSteps, static component => component.OnLateUpdate());
        Log.Guarded(BeforeDraw);
        _platform?.Draw();
        Routine.ResumeAll(atEndOfFrame: true);
        RemoveDestroyed();
    }

    /// <summary>Tells every component, destroys everything, saves the preferences and forgets the run.</summary>
    public static void End()
    {
        Application.Quit();
        Application.SetPaused(true);
        TellAll(static component => component.OnQuit());
        Scenes.Close();
        Preferences.Save();
        GameTypes.RunHooks(RunMoment.AfterQuit);

        _fixedSteps.Clear();
        _steps.Clear();
        _lateSteps.Clear();
        _starting.Clear();
        _leaving.Clear();
        _leavingLater.Clear();
        _platform = null;
        BeforeDraw = null;
    }

    /// <summary>Runs the action on the main thread at the beginning of the next frame. Any thread may call this.</summary>
    public static void Post(Action action) => _posted.Enqueue(action);

    internal static void Register(Component component)
    {
        var type = ComponentType.Of(component.GetType());
        if (type.HasFixedUpdate) _fixedSteps.Add(component);
        if (type.HasUpdate) _steps.Add(component);
        if (type.HasLateUpdate) _lateSteps.Add(component);
    }

    internal static void StartNextFrame(Component component) => _starting.Enqueue(component);

    internal static void RemoveAtEndOfFrame(EngineObject leaving) => _leaving.Enqueue(leaving);

    internal static void RemoveAfter(SceneObject leaving, float seconds) => _leavingLater.Enqueue(leaving, Time.Now + seconds);

    internal static void NoteRemoval() => _anyRemoved = true;

    internal static void TellAll(Action<Component> notice)
    {
        var components = Scenes.Roots.SelectMany(root => root.GetAllInChildren<Component>(includeInactive: true)).ToArray();
        foreach (var component in components)
        {
            if (component.IsCreated && !component.IsDestroyed) component.Guarded(notice);
        }
    }

    private static void RunPosted()
    {
        // What these post in turn waits for the next frame, so a chain of loads can't keep a frame from ending.
        for (var waiting = _posted.Count; waiting > 0 && _posted.TryDequeue(out var action); waiting--)
            Log.Guarded(action);
    }

    private static void RunSteps(List<Component> components, Action<Component> step)
    {
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i].IsStepping) components[i].Guarded(step);
        }
    }

    private static void RemoveDestroyed()
    {
        while (_leavingLater.TryPeek(out _, out var time) && time <= Time.Now)
            _leaving.Enqueue(_leavingLater.Dequeue());

        while (_leaving.TryDequeue(out var leaving))
        {
            (leaving as SceneObject)?.DestroyNow();
            (leaving as Component)?.Remove();
        }

        if (!_anyRemoved) return;
        _anyRemoved = false;
        foreach (var steps in (ReadOnlySpan<List<Component>>)[_fixedSteps, _steps, _lateSteps])
            steps.RemoveAll(static component => component.IsDestroyed);
    }
}
