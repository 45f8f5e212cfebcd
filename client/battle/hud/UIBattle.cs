namespace LanternDrift.Client;

/// <summary>The battle's HUD. It has no template yet: what it would show only leaves a line in the log.</summary>
public sealed class UIBattle : UIPanelBase
{
    public static UIBattle? Instance => UIManager.GetUIPanel<UIBattle>();

    public const string Address = "AddressableBundle/UI/UIBattle/UIBattle.prefab";

    public UIBattle _UIBattleSelection => this;

    public UIBattle _UIBattleJoystick => this;

    public static void AddBossHP(Mob mob) { }

    public static void Hint(int type) { }

    public static void ShowTargetFX() { }

    public bool IsPauseBattle() => false;

    public void AddActor(Actor actor) { }

    public void AddBulletEXP(int bulletID, float waveExpRateTune) { }

    public void UpdateBattleLevel(bool initial) { }

    public void SetupSupportItem() { }

    public void SetDirectInputL(Action<Vector3, bool> callback) { }

    public void SetDirectInputR(Action<Vector3, bool> callback) { }

    public static void ShowResult(UIBattleResult.State state, World.eFailType failType) =>
        Log.Info($"Popup: battle result {state}");

    /// <param name="loadingEndCheckFunc">Tells when the screen that the player returns to is open.</param>
    public static void LeaveBattle(Action? onFinish, Func<bool>? loadingEndCheckFunc) =>
        SceneManager.Instance?.LoadScene(MainSystem._LobbyScenePath, onFinish: onFinish);

    public void Setup(int sectionID) => Log.Info($"The HUD of section {sectionID} is asked for.");
}
