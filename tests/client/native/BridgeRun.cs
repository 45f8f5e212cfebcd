namespace LanternDrift.Tests;

/// <summary>A run with the battle library, the table manager and no other part of the game.</summary>
public sealed class BridgeRun : TestRun
{
    /// <param name="content">A content folder in place of the game's own.</param>
    public BridgeRun(TempFolder? content = null)
        : base(typeof(Native).Assembly, options => content is null ? options : options with { ContentFolder = content.Path }) =>
        NativeManager.Initial(typeof(GameDataManager));

    public override void Restart()
    {
        base.Restart();
        NativeManager.Initial(typeof(GameDataManager));
    }

    public T Add<T>() where T : Component => new SceneObject(typeof(T).Name).Add<T>();

    public void LoadTables()
    {
        GameDataManager.ResetLoaded();
        GameDataManager.Initial();
        StepUntil(GameDataManager.IsLoaded);
    }
}
