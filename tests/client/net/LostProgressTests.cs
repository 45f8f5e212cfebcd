/*
 * Checks two ways in which progress could vanish silently: a device id that is gone while the
 * saves are still there, and a finished tutorial that the server never heard of. Both play a
 * session, cause the loss, and then restart or reconnect to see what is left.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

/// <summary>What the player has reached is not lost without a word.</summary>
public sealed class LostProgressTests
{
    [Theory]
    [InlineData("ButtonSubmit", 2), InlineData("ButtonCancel", 1)]
    public void Beside_the_saves_of_a_lost_device_id_a_new_player_begins_only_when_asked(string answer, int players)
    {
        using var game = new TestGame().LogIn();
        // The id and its copy both go, while the saves stay, so the next start finds a player's
        // data without knowing whose it is.
        File.Delete(DeviceIdCreateHelper.FilePath);
        File.Delete(DeviceIdCreateHelper.CopyPath);
        game.Restart();
        game.StepUntil(UIManager.IsOpen<UIConfirm>);
        game.StepSeconds(1);

        // The back key neither begins anew nor quits.
        game.Escape();
        game.StepUntil(UIManager.IsOpen<UIConfirm>);
        Assert.False(Application.IsQuitting);

        game.Click($"UIConfirm/{answer}");
        // Submit leads into the lobby with a second save beside the old one; Cancel quits and
        // leaves the one.
        game.StepUntil(() => game.IsInLobby || Application.IsQuitting);
        var saves = Directory.GetFiles(Path.Combine(Folders.Data, "players"), "*.json");
        Assert.Equal(players, saves.Count(path => !path.Contains("previous")));
    }

    [Fact]
    public void A_tutorial_that_was_finished_without_a_connection_stays_finished()
    {
        const int tutorial = 63;
        using var game = new TestGame(tutorials: true).LogIn();
        // The server never receives the finished tutorial, so the client has to keep it and hand
        // it in at the reconnect.
        game.Faults.Drop(eMsgID.eMsg_SetGuide_CS);
        LogicPlayer.Instance.SetGuideFinish(tutorial);
        game.Settle();

        game.Reconnect();
        Assert.True(LogicPlayer.Instance.CheckGuide(tutorial));
        // 63 is the top bit of the 64-bit Guide1. Shifting right by 63 leaves 1 if it is set and 0
        // if not.
        Assert.Equal(1UL, game.Server.Player.Guide1 >> tutorial);
    }
}
