using System.Text.RegularExpressions;

namespace LanternDrift.Client.Sdk;

/// <summary>
/// Notifications through the session bus on Linux and the notification centre on macOS; elsewhere there are none. Neither
/// can schedule, so they wait here, and come only while the game runs.
/// </summary>
public sealed partial class DesktopNotifications : INotificationService
{
    private const string Bus = "org.freedesktop.Notifications";

    private static readonly string[] _busCall =
        ["call", "--session", "--dest", Bus, "--object-path", "/org/freedesktop/Notifications", "--method"];

    private readonly List<(string Title, string Text, DateTime FireTime)> _waiting = [];
    private readonly List<Task<string?>> _shown = [];
    private string _sender = "";

    /// <summary>A desktop lets every program post, and leaves it to the user to silence one.</summary>
    public bool HasPermission(string permission) => true;

    public void RequestPermission(string permission) { }

    public void RegisterChannel(NotificationChannel channel) => _sender = channel.Name;

    public void Schedule(string title, string text, DateTime fireTime) => _waiting.Add((title, text, fireTime));

    public void ShowDue()
    {
        for (var i = _waiting.Count - 1; i >= 0; i--)
        {
            if (_waiting[i].FireTime > Time.Clock.GetLocalNow().DateTime) continue;

            Show(_waiting[i].Title, _waiting[i].Text);
            _waiting.RemoveAt(i);
        }
    }

    public void CancelAll()
    {
        _waiting.Clear();
        foreach (var answer in _shown)
            answer.ContinueWith(Close, TaskContinuationOptions.ExecuteSynchronously);

        _shown.Clear();
    }

    private static void Close(Task<string?> answer)
    {
        if (NotificationId().Match(answer.Result ?? "") is { Success: true } id)
            Desktop.Run("gdbus", [.. _busCall, $"{Bus}.CloseNotification", id.Value]);
    }

    /// <summary>gdbus reads its arguments as typed values.</summary>
    private static string Quoted(string text) => $"'{text.Replace(@"\", @"\\").Replace("'", @"\'")}'";

    [GeneratedRegex(@"(?<=uint32 )\d+")]
    private static partial Regex NotificationId();

    private void Show(string title, string text)
    {
        if (OperatingSystem.IsLinux())
        {
            // Sender, the id to replace, icon, title, text, actions, hints, and the desktop's usual time to stay.
            string[] values = [Quoted(_sender), "0", "''", Quoted(title), Quoted(text), "[]", "{}", "int32 -1"];
            _shown.Add(Desktop.Run("gdbus", [.. _busCall, $"{Bus}.Notify", .. values]));
        }
        else if (OperatingSystem.IsMacOS())
        {
            const string script = "on run argv\ndisplay notification (item 2 of argv) with title (item 1 of argv)\nend run";
            Desktop.Run("osascript", ["-e", script, title, text]);
        }
        else
        {
            Log.Info($"This desktop shows no reminder: {text}");
        }
    }
}
