namespace LanternDrift.Client;

/// <summary>The battle's HUD. It has no template yet: what it would show only leaves a line in the log.</summary>
public sealed class UIBattle : UIPanelBase
{
    public static UIBattle? Instance => UIManager.GetUIPanel<UIBattle>();

    public static void ShowResult(UIBattleResult.State state, World.eFailType failType) =>
        Log.Info($"Popup: battle result {state}");

    /// <param name="loadingEndCheckFunc">Tells when the screen that the player returns to is open.</param>
    public static void LeaveBattle(Action? onFinish, Func<bool>? loadingEndCheckFunc) =>
        SceneManager.Instance?.LoadScene(MainSystem._LobbyScenePath, onFinish: onFinish);

    public void Setup(int sectionID) => Log.Info($"The HUD of section {sectionID} is asked for.");
}
