/*
 * Pictures what is there only with the developer tools on, driving the game through console
 * commands, debug buttons and the hierarchy window. The first steps start and end in the lobby,
 * which is why UseWindows closes the console. The last two leave it for battles and don't come
 * back, so steps that need the lobby go before them.
 */
namespace LanternDrift.Tests.Tour;

/// <summary>What a developer's build adds: the console with its windows, the launchers, and a test battle.</summary>
internal static class Tools
{
    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        UseConsole(visit);
        UseWindows(visit);
        RevealLanguages(visit);
        UseLaunchers(visit);
        RevealChestControls(visit);
        TryTestScene(visit);
    }

    private static void UseConsole(Visit visit)
    {
        visit.Send("testParams lamp,1,2,3.5,4.5");
        visit.PictureAfter(0.5f, "console");

        visit.Debug("TestDialogue");
        // The test dialogue needs the same time as a story line before its debug toggle is tapped.
        visit.StepSeconds(Story.LineSeconds);
        visit.Tap("ToggleDebug", "dialogue-debug");
        visit.SkipStory();
    }

    private static void UseWindows(Visit visit)
    {
        visit.Debug("Show Log");
        visit.PictureAfter(0.5f, "console-log");
        visit.Tap("LogWindow/ButtonClose");

        visit.Debug("Hierarchy");
        // The search narrows the rows to those with "Button", and the first that is left gets
        // selected for the picture.
        visit.TypeOver("HierarchyWindow/Search", "Button");
        visit.Tap(Scenes.FindAll<HierarchyRow>()[0], "console-hierarchy");
        visit.Tap("HierarchyWindow/ButtonClose");
        visit.CloseConsole();
    }

    private static void RevealLanguages(Visit visit)
    {
        visit.Tap("ButtonSettings");
        // The language setting is switched on through the hierarchy while the settings are open,
        // because the object has to be there to be found.
        visit.SwitchInHierarchy("Language");
        visit.PictureAfter(0.5f, "settings-language");
        visit.Back();
    }

    /// <summary>These open from the command line, by their address.</summary>
    private static void UseLaunchers(Visit visit)
    {
        visit.Open(UIStageList.Address, "launcher-stages");
        visit.Back();

        visit.Open(UITest01.Address, "launcher-tests");
        visit.Peek("ButtonSwitchScene", "launcher-blank");
        visit.Back();
    }

    private static void RevealChestControls(Visit visit)
    {
        visit.StartBattle();
        // Raising the event brings up a chest at once, without playing until one is found.
        Reports.Raise(World.EventType.eOpenBox, 1);
        visit.StepUntil(UIManager.IsOpen<UIBox>);
        visit.Rest();

        // The cheat button is switched on first, since a tap needs it to be visible.
        visit.SwitchInHierarchy("ButtonCheatOpen");
        visit.Tap("UIBox/ButtonCheatOpen", "chest-controls");
    }

    private static void TryTestScene(Visit visit)
    {
        visit.Debug("SceneList");
        visit.PictureAfter(1, "launcher-scenes");
        // The click is handed over as an action, so that AwaitBattle itself sets off the battle it
        // waits for.
        visit.AwaitBattle(() => visit.Click(Scenes.FindAll<UITempSceneListItem>()[0]));

        // The shop is opened by a command, and the console is closed so that it doesn't cover the
        // picture.
        visit.Send("fieldShop");
        visit.CloseConsole();
        visit.PictureAfter(1, "field-shop");
        visit.Tap("UIAntShop/ButtonExit");

        visit.Debug("Show FPS", "ShowCollision");
        visit.PictureAfter(2, "test-battle");

        // It lies below all screens, so only a battle lets it be seen.
        UIBattle.Instance!.Hide();
        // Nothing closes the joystick or shows the battle's panel again, so this stays the
        // chapter's last step.
        visit.Open(UIJoystick.Address, "joystick");
    }
}
