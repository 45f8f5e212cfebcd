/*
 * Runs the whole game to show that a pause schedules no reminder before the login and does so
 * after it, with RecordingService put in place of the real service.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class ReminderInGameTests
{
    [Fact]
    public void Only_a_player_who_has_logged_in_is_reminded()
    {
        using var game = new TestGame();
        var service = new NotificationTests.RecordingService();
        LocalNotification.Instance!.Service = service;
        Application.SetPaused(true);
        Assert.Empty(service.Scheduled);
        Application.SetPaused(false);

        game.LogIn();
        Application.SetPaused(true);
        Assert.Contains("The lamps 01-03 12:00:00", service.Scheduled);
    }
}
