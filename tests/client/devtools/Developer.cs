namespace LanternDrift.Tests;

/// <summary>Works the console as a developer does.</summary>
internal static class Developer
{
    public static UICmd Console => UIManager.GetUIPanel<UICmd>()!;

    public static bool IsConsoleOpen => Console.SceneObject.Find("Body")!.Active;

    public static string Status => Hand.Find<Label>("UICmd/Status").Text;

    /// <summary>Clicks these debug buttons, and opens the console before each if need be.</summary>
    public static void Debug(this TestGame game, params string[] buttons)
    {
        foreach (var button in buttons)
        {
            if (!IsConsoleOpen) game.Click("ButtonCmd");
            game.Click($"UICmd/Buttons/{button}");
        }
    }

    public static void CloseConsole(this TestGame game) => game.Click("UICmd/Body/ButtonClose");

    /// <summary>Types over what the field holds, and sends it.</summary>
    public static void Send(this TestGame game, string text)
    {
        if (!IsConsoleOpen) game.Click("ButtonCmd");
        game.TypeOver("UICmd/Input", text);
        game.Debug("Send Cmd");
        game.Settle();
    }

    public static void TypeOver(this TestGame game, string field, string text)
    {
        game.Click(field);
        game.PressKeys(Key.Control, Key.A);
        game.PressKeys(Key.Delete);
        game.Type(text);
    }

    /// <summary>Searches the hierarchy for the one object of that name, flips its switch, and closes the tools again.</summary>
    public static void SwitchInHierarchy(this TestGame game, string name)
    {
        game.Debug("Hierarchy");
        game.TypeOver("HierarchyWindow/Search", name);
        var row = Scenes.FindAll<HierarchyRow>().Single(each => each.SceneObject.Find("Name")!.Get<Label>()!.Text == name);
        game.Click(row.SceneObject.Find("Active")!);
        game.Click("HierarchyWindow/ButtonClose");
        game.CloseConsole();
    }

    /// <summary>Starts the game as "--open" does, and waits for that panel.</summary>
    public static TestGame Opening<T>(string address) where T : UIPanelBase
    {
        var game = new TestGame();
        DevTools.AskedPanel = address;
        game.Await<T>();
        return game;
    }

    /// <summary>Waits until what the action loads is a running battle.</summary>
    public static World AwaitBattle(this TestGame game, Action launch)
    {
        var before = World.Instance;
        launch();
        game.StepUntil(() => World.Instance is { _IsStart: true } world && world != before && !UIManager.IsOpen<UILoading>());
        return World.Instance!;
    }
}
