namespace LanternDrift.Tests;

/// <summary>Writes every step that it gets into a shared diary, as "name.step".</summary>
internal sealed class Probe : Component
{
    public static List<string> Diary { get; } = [];

    /// <summary>What stood unread in the diary when the last run ended.</summary>
    public static string LastWords { get; private set; } = "";

    /// <summary>Runs inside every step, with the step's name.</summary>
    public Action<string>? During { get; set; }

    /// <summary>What was written since the last call.</summary>
    public static string Read()
    {
        var text = string.Join(' ', Diary);
        Diary.Clear();
        return text;
    }

    public void Mark(string word) => Diary.Add($"{SceneObject.Name}.{word}");

    protected override void OnCreate() => Note("create");
    protected override void OnEnable() => Note("enable");
    protected override void OnStart() => Note("start");
    protected internal override void OnUpdate() => Note("update");
    protected internal override void OnLateUpdate() => Note("late");
    protected override void OnDisable() => Note("disable");
    protected override void OnDestroy() => Note("destroy");
    protected internal override void OnPause(bool paused) => Note(paused ? "pause" : "resume");
    protected internal override void OnQuit() => Note("quit");

    [RunHook(RunMoment.AfterQuit)]
    private static void KeepLastWords() => LastWords = Read();

    private void Note(string step)
    {
        Mark(step);
        During?.Invoke(step);
    }
}
