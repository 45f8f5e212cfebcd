using System.ComponentModel;
using System.Diagnostics;

namespace LanternDrift.Client;

/// <summary>The other programs of the player's desktop. They get their arguments as a list, never through a shell.</summary>
public static class Desktop
{
    /// <summary>
    /// Starts a program. The task ends with what it printed, or with null when it is missing or fails. A test puts its own
    /// in this place.
    /// </summary>
    public static Func<string, string[], Task<string?>> Run { get; set; } = Start;

    /// <summary>
    /// Shows an http or https address in the system's browser; false when it can't. True may not come before the browser
    /// ends. The address stays out of the log.
    /// </summary>
    public static async Task<bool> OpenWebPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("http" or "https"))
        {
            Log.Warn("An address that is no web page was not opened.");
            return false;
        }

        var browser = OperatingSystem.IsWindows()
            ? Run("rundll32", ["url.dll,FileProtocolHandler", page.AbsoluteUri])
            : Run(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [page.AbsoluteUri]);
        return await browser.ConfigureAwait(false) is not null;
    }

    private static async Task<string?> Start(string program, string[] arguments)
    {
        try
        {
            // Its complaints would quote the arguments into the game's own output.
            var how = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true };
            using var process = Process.Start(how)!;
            var printed = await Task.WhenAll(process.StandardOutput.ReadToEndAsync(), process.StandardError.ReadToEndAsync())
                .ConfigureAwait(false);
            await process.WaitForExitAsync().ConfigureAwait(false);
            if (process.ExitCode == 0) return printed[0];
            Log.Warn($"{program} ended with code {process.ExitCode}.");
        }
        catch (Win32Exception)
        {
            Log.Warn($"This desktop has no {program}.");
        }

        return null;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Run = Start;
}
