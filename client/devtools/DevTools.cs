namespace LanternDrift.Client;

/// <summary>Where the game meets the developers' tools, and the one check of whether they may act.</summary>
public static class DevTools
{
    /// <summary>In a player's build a downloaded template could still place a tool. It then draws, but does nothing.</summary>
    public static bool AreOn { get; internal set; } = VersionManager.IsDeveloperBuild;

    /// <summary>The address behind "--open".</summary>
    public static string? AskedPanel { get; set; }

    /// <summary>That screen takes the place of the title screen, which would log in by itself.</summary>
    public static bool AsksForLogin => AreOn && AskedPanel == UILogin.Address;

    /// <summary>For each new canvas. The console brings the log window and the hierarchy with it.</summary>
    public static void PlaceConsole()
    {
        if (AreOn) UIManager.OpenUIPanel<UICmd>(UICmd.Address);
    }

    /// <summary>Each time that the lobby opens, so that a launcher is there again after its battle.</summary>
    public static void OpenAskedPanel()
    {
        if (AreOn && !AsksForLogin && AskedPanel is { } address) UIManager.OpenUIPanel(address);
    }

    /// <summary>Runs a tool's action in a developer build, and otherwise says why not.</summary>
    public static void Run(Action action)
    {
        if (AreOn) action();
        else Log.Warn("The developers' tools work only in a developer build.");
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        AreOn = VersionManager.IsDeveloperBuild;
        AskedPanel = null;
    }
}
