using System.ComponentModel;
using System.Diagnostics;

namespace LanternDrift.Workshop;

/// <summary>The addresses that are named already and still have to be made.</summary>
/// <param name="First">The list as it was first committed; null outside a repository, where nobody can tell.</param>
public sealed record AwaitedList(IReadOnlySet<string> Now, IReadOnlySet<string>? First)
{
    /// <summary>From the repository's root.</summary>
    public const string FileName = "workshop/checker/awaited.txt";

    public static AwaitedList Read(string root)
    {
        var added = TextLines.Of(Git(root, "log", "--diff-filter=A", "--format=%H", "--", FileName) ?? "").ToArray();
        var first = added is [.., var commit] ? Git(root, "show", $"{commit.Text}:./{FileName}") : null;
        return new(Addresses(File.ReadAllText(Path.Combine(root, FileName))), first is null ? null : Addresses(first));
    }

    private static HashSet<string> Addresses(string text) => [.. TextLines.Of(text).Select(line => line.Text)];

    private static string? Git(string root, params string[] arguments)
    {
        try
        {
            using var git = Process.Start(new ProcessStartInfo("git", arguments)
            {
                WorkingDirectory = root, RedirectStandardOutput = true, RedirectStandardError = true,
            })!;
            var output = git.StandardOutput.ReadToEnd();
            git.WaitForExit();
            return git.ExitCode == 0 ? output : null;
        }
        catch (Win32Exception)
        {
            return null;
        }
    }
}
