using System.ComponentModel;
using System.Diagnostics;

namespace LanternDrift.Client;

/// <summary>The other programs of the player's desktop. They get their arguments as a list, never through a shell.</summary>
public static class Desktop
{
    /// <summary>Starts a program; false when the desktop doesn't have it. A test puts its own in this place.</summary>
    public static Func<string, string[], bool> Launch { get; set; } = Start;

    /// <summary>Shows an http or https address in the system's browser. The address stays out of the log.</summary>
    public static bool OpenWebPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warn("An address that is no web page was not opened.");
            return false;
        }

        if (OperatingSystem.IsWindows()) return Launch("rundll32", ["url.dll,FileProtocolHandler", page.AbsoluteUri]);
        return Launch(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [page.AbsoluteUri]);
    }

    private static bool Start(string program, string[] arguments)
    {
        try
        {
            Process.Start(program, arguments).Dispose();
            return true;
        }
        catch (Win32Exception)
        {
            Log.Warn($"This desktop has no {program}.");
            return false;
        }
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Launch = Start;
}
