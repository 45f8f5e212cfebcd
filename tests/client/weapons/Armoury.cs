using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>
/// The hands and eyes of the weapon and team tests. The guids are those of the full first state, full.json: 11 to 15 are
/// worn, 16 is a spare twin of 11, 17 one of 12 and 21 one of 13, 19 is locked, and 18, 20 and 22 are other spares.
/// </summary>
internal static class Armoury
{
    /// <summary>Presses one of the lobby's buttons.</summary>
    public static TestGame Enter(string button, Action<SavedPlayer>? prepare = null)
    {
        var game = new TestGame(prepare: prepare).EnterLobby();
        game.Choose(button);
        return game;
    }

    public static void TapWeapon(TestGame game, ulong guid) =>
        game.Choose(Cell(guid).SceneObject.GetInParents<CellRecycle>()?.SceneObject ?? Cell(guid).SceneObject);

    /// <summary>Opens the filter, presses the toggles with these captions, then a button.</summary>
    public static void Filter(TestGame game, string button, params string[] captions)
    {
        game.Choose("ButtonFilter");
        foreach (var caption in captions)
            game.Click(Hand.FindText(caption));

        game.Choose(button);
    }

    public static RecyclingList TopList() => Scenes.FindAll<RecyclingList>()[^1];

    /// <summary>The cells in sight of the topmost list, in its order.</summary>
    public static T[] Cells<T>() where T : Component =>
        [.. Enumerable.Range(0, TopList().Count).Select(row => TopList().CellAt(row)?.GetInChildren<T>()).OfType<T>()];

    public static ulong[] Listed() => [.. Cells<WeaponIconItem>().Select(cell => cell.Guid)];

    public static ulong[] Ringed() =>
        [.. from cell in Cells<WeaponIconItem>() where cell.SceneObject.GetInChildren<Toggle>()!.IsOn select cell.Guid];

    public static WeaponIconItem Cell(ulong guid) => Cells<WeaponIconItem>().Single(cell => cell.Guid == guid);

    public static string Text(string path) => Hand.Find<Label>(path).Text;

    public static string[] TextsIn(SceneObject root) => [.. root.GetAllInChildren<Label>().Select(label => label.Text)];

    public static bool Shows<T>() where T : Component => Scenes.FindAll<T>().Count > 0;

    public static WeaponObj? Stored(ulong guid) => LogicWeapon.Instance.DataMgrGuid.Get(guid);

    public static string NameOf(uint weaponId) =>
        UITools.GetLocalizeText(GameDataManager.GetData<CDatasetWeaponData>(weaponId)!.Value.Name);

    public static void Refuse(TestGame game, eMsgID request)
    {
        game.ExpectError("Proto error");
        game.Faults.Refuse(request, eErrCode.eErrCode_Param);
    }

    /// <summary>Lets the screen lock give up on a request, in steps short enough for the connection to stay alive.</summary>
    public static void WaitOutTheLock(TestGame game)
    {
        while (UIScreenBlock.IsLock())
            game.Step(seconds: 1);

        game.Step(2);
    }
}
