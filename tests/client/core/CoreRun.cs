namespace LanternDrift.Tests;

/// <summary>A run with the core's services and nothing that starts by itself. The download gate is closed.</summary>
public sealed class CoreRun : TestRun
{
    private readonly TempFolder? _content;

    /// <param name="files">The whole content, in place of the game's.</param>
    public CoreRun(params (string Path, string Text)[] files) : this(files.Length == 0 ? null : TempFolder.WithContent(files)) { }

    public CoreRun(TempFolder? content)
        : base(typeof(MainSystem).Assembly, options => options with { ContentFolder = content?.Path ?? options.ContentFolder })
    {
        _content = content;
        NativeManager.Initial(typeof(DelayAction), typeof(AudioManager), typeof(TimerManager), typeof(SceneManager));
        Step();
    }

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
