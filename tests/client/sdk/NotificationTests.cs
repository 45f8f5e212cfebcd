/*
 * Checks which reminders LocalNotification schedules when the game is paused and that they are
 * withdrawn on return. Most of it runs against RecordingService, which keeps the schedule as text,
 * with the player's facts given through the static LocalNotification.Player. The desktop test
 * replaces Desktop.Run instead and reads the arguments of the commands that would have been
 * started.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class NotificationTests : IDisposable
{
    private readonly BridgeRun _run = new();
    private readonly LocalNotification _reminders;

    public NotificationTests()
    {
        _run.LoadTables();
        _reminders = _run.Add<LocalNotification>();
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// At 23:30 the lamps wait for noon of the next day, and at 09:00 for noon of the same day. In
    /// the third case 400 seconds are 6:40 minutes, so energy is full at 15:06:40; zero seconds
    /// give no such reminder. The list is in order of scheduling, not of time.
    /// </summary>
    [Theory]
    [InlineData("2030-01-03 23:00", "2030-01-03 23:30", true, 0, "The lamps 01-04 12:00:00")]
    [InlineData("2030-01-02 20:00", "2030-01-03 09:00", false, 0, "The lamps 01-03 12:00:00")]
    [InlineData("2030-01-02 20:00", "2030-01-03 15:00", false, 400, "The lamps 01-03 16:00:00, Energy is 01-03 15:06:40")]
    [InlineData("2029-12-03 20:00", "2030-01-03 09:00", true, 0, "")]
    public void A_pause_schedules_the_reminders(string firstLogin, string now, bool ownsActor, uint untilFull, string scheduled)
    {
        var service = new RecordingService();
        _reminders.Service = service;
        // The clock is moved by a difference, so each time in the table has to lie after the start
        // of the run.
        _run.Clock.Advance(DateTime.Parse(now) - _run.Clock.GetLocalNow().DateTime);
        LocalNotification.Player = new Player(DateTime.Parse(firstLogin), ownsActor, untilFull);

        Application.SetPaused(true);
        Assert.Equal(scheduled, string.Join(", ", service.Scheduled));
        Application.SetPaused(false);
        Assert.Empty(service.Scheduled);
    }

    [Fact]
    public void The_desktop_shows_a_reminder_when_it_is_due_and_withdraws_it_when_the_player_is_back()
    {
        if (!OperatingSystem.IsLinux()) return;
        List<string> calls = [];
        // The first seven arguments are skipped. The reply names 17 as the notification's id,
        // which has to come back in the closing call.
        Desktop.Run = (_, arguments) =>
        {
            calls.Add(string.Join(' ', arguments[7..]));
            return Task.FromResult<string?>("(uint32 17,)");
        };
        var now = _run.Clock.GetLocalNow().DateTime;
        Application.SetPaused(true);
        _reminders.Setup();
        // Due after two seconds, with the other after four. Nothing shows at one second, the first
        // shows by three, and the return then closes it and drops the second, which five seconds
        // would have reached. Quote and backslash must arrive escaped.
        _reminders.SendMsg("Title", @"It's \ full", now.AddSeconds(2));
        _reminders.SendMsg("Title", "too late", now.AddSeconds(4));

        _run.StepSeconds(1);
        Assert.Empty(calls);
        _run.StepSeconds(2);
        Application.SetPaused(false);
        _run.StepSeconds(2);
        string[] expected =
        [
            @"org.freedesktop.Notifications.Notify 'Lantern Drift' 0 '' 'Title' 'It\'s \\ full' [] {} int32 -1",
            "org.freedesktop.Notifications.CloseNotification 17",
        ];
        Assert.Equal(expected, calls);
    }

    private sealed class Player(DateTime firstLogin, bool ownsActor, uint untilFull) : IReminderFacts
    {
        public bool HasPlayerInfo => true;

        public bool GetFirstLoginTime(out DateTime time)
        {
            time = firstLogin;
            return true;
        }

        /// <summary>
        /// Any question but the one for full energy gets 1, so a reminder built on the wrong one
        /// would show a different time.
        /// </summary>
        public uint GetEnergyRecoverRemainTime(bool tofull) => tofull ? untilFull : 1;

        public bool OwnsActor(uint actorId) => ownsActor && actorId == 104;
    }

    internal sealed class RecordingService : INotificationService
    {
        public List<string> Scheduled { get; } = [];

        public bool HasPermission(string permission) => true;

        public void RequestPermission(string permission) { }

        public void RegisterChannel(NotificationChannel channel) { }

        /// <summary>
        /// Nine characters are just "The lamps" or "Energy is"; a shorter text would throw here.
        /// </summary>
        public void Schedule(string title, string text, DateTime fireTime) =>
            Scheduled.Add($"{text[..9]} {fireTime:MM-dd HH:mm:ss}");

        public void ShowDue() { }

        public void CancelAll() => Scheduled.Clear();
    }
}
