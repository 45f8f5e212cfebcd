using System.ComponentModel;
using System.Diagnostics;
using System.Net;
using System.Text;

namespace LanternDrift.Client.Sdk;

/// <summary>The other programs of the player's desktop. They get their arguments as a list, never through a shell.</summary>
public static class Desktop
{
    /// <summary>
    /// Starts a program. The task ends with what it printed, or with null when it is missing or fails. A test puts its own
    /// in this place.
    /// </summary>
    public static Func<string, string[], Task<string?>> Run { get; set; } = Start;

    private static string ForwardingPage => Path.Combine(Folders.Cache, "forward.html");

    /// <summary>
    /// Shows a web page in the system's browser; false when it can't. True may come only when the browser ends.
    /// </summary>
    public static async Task<bool> OpenWebPage(string address) => PageAt(address) is { } page && await Browse(page);

    /// <summary>
    /// The same for an address that holds secrets. Every user can read a command line, so the browser gets a private file that
    /// leads on to the page. A browser that may not read hidden folders can't open that.
    /// </summary>
    public static async Task<bool> OpenPersonalPage(string address) =>
        PageAt(address) is { } page && WriteForwardingPage(page) && await Browse(new Uri(ForwardingPage));

    private static Uri? PageAt(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var page) && WebCall.IsPrivate(page)) return page;

        Log.Warn("An address that is no web page over HTTPS or on this machine was not opened.");
        return null;
    }

    private static async Task<bool> Browse(Uri page)
    {
        if (OperatingSystem.IsWindows()) return await Task.Run(() => OpenInWindows(page)).ConfigureAwait(false);

        var browser = Run(OperatingSystem.IsMacOS() ? "open" : "xdg-open", [page.AbsoluteUri]);
        return await browser.ConfigureAwait(false) is not null;
    }

    // No program that Windows has for this takes a user's name in any letters, and tells when it fails.
    private static bool OpenInWindows(Uri page)
    {
        try
        {
            var target = page.IsFile ? page.LocalPath : page.AbsoluteUri;
            using var browser = Process.Start(new ProcessStartInfo(target) { UseShellExecute = true });
            return true;
        }
        catch (Win32Exception failure)
        {
            Log.Warn($"Windows opens no web page: {failure.Message}");
            return false;
        }
    }

    private static bool WriteForwardingPage(Uri target)
    {
        var html = $"""<!doctype html><meta http-equiv="refresh" content="0; url={WebUtility.HtmlEncode(target.AbsoluteUri)}">""";
        try
        {
            Folders.WriteWhole(ForwardingPage, Encoding.UTF8.GetBytes(html));
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The page for the browser can't be written: {exception.Message}");
            return false;
        }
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
