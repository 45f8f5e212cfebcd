namespace LanternDrift.Tests;

/// <summary>The steps of a patient player, who lets every screen come to rest before going on.</summary>
internal static class Steps
{
    /// <summary>Waits until the lobby's hub is there to be used.</summary>
    public static TestGame EnterLobby(this TestGame game)
    {
        game.Await<UILobbyMain>();
        return game;
    }

    /// <summary>Waits until the panel is open, without a loading screen in front of it.</summary>
    public static void Await<T>(this TestGame game) where T : UIPanelBase
    {
        game.StepUntil(() => UIManager.IsOpen<T>() && !UIManager.IsOpen<UILoading>());
        game.Rest();
    }

    /// <summary>Waits for the answers, and for pages and windows to come to rest.</summary>
    public static void Rest(this TestGame game)
    {
        game.Settle();
        game.StepSeconds(0.6f);
        game.Settle();
    }

    /// <summary>Clicks one control after another.</summary>
    public static void Choose(this TestGame game, params string[] paths)
    {
        foreach (var path in paths)
            game.Choose(Hand.Find(path));
    }

    public static void Choose(this TestGame game, SceneObject target)
    {
        game.Click(target);
        game.Rest();
    }

    /// <summary>Presses the back key.</summary>
    public static void Escape(this TestGame game)
    {
        game.PressKeys(Key.Escape);
        game.Rest();
    }
}
