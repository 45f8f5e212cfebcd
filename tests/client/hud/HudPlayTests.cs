using System.Numerics;

namespace LanternDrift.Tests;

/// <summary>The HUD on the real simulation.</summary>
public sealed class HudPlayTests : IDisposable
{
    private const float EntranceSeconds = 0.7f;

    private readonly TestGame _game = new TestGame().LogIn().StartBattle();

    private static UIBattle Hud => UIBattle.Instance!;

    private static Vector3 LeaderPlace => Actor.MyActor!.SceneObject.Position;

    /// <summary>The battle's time, and where everybody stands.</summary>
    private static string Moment => string.Join(
        ' ', World.Instance!._ActorRoot.Children.Select(unit => $"{unit.Position}").Prepend($"{UIBattle.BattleSeconds}"));

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_leader_moves_in_the_frame_after_the_key()
    {
        _game.StepSeconds(1);
        var start = LeaderPlace;
        Input.PressKey(Key.W);
        _game.Step(2);

        Assert.True(LeaderPlace.Z < start.Z, $"From {start} to {LeaderPlace}.");
    }

    [Fact]
    public void A_battle_played_by_hand_brings_one_choice_for_each_level_and_ends_in_a_result()
    {
        Key[] round = [Key.W, Key.D, Key.S, Key.A];
        List<string> titles = [];
        for (var turn = 0; !Hud._UIBattleResult.IsActive(); turn++)
        {
            Assert.True(turn < 600, "The battle doesn't end.");
            Input.PressKey(round[turn % round.Length]);
            _game.Step(frames: 14, seconds: 1 / 20f);
            Input.ReleaseKey(round[turn % round.Length]);
            if (!World.IsPause() || Hud.IsOver) continue;

            _game.StepSeconds(EntranceSeconds);
            var facesCards = Hud._OnTop && Hud._UIBattleSelection.IsActive();
            if (facesCards) titles.Add(StagedBattle.TextOf("ChoiceTitle/Title"));
            _game.ClickWhatWaits();
        }

        var level = World.GetBattleLevelC.DoOut(World.Instance!).v0;
        Assert.True(level > 2);
        Assert.Equal(Enumerable.Range(2, level - 1).Select(each => $"Level {each}"), titles.Where(title => title != "Support"));
    }

    [Theory]
    [InlineData("cards chest focus connection")]
    [InlineData("focus cards chest")]
    [InlineData("chest connection cards")]
    [InlineData("dialogue cards focus chest")]
    [InlineData("connection dialogue")]
    public void Whatever_stops_the_battle_in_whatever_order_it_stands_until_the_last_has_gone(string stoppers)
    {
        _game.StepSeconds(3);
        foreach (var stopper in stoppers.Split(' '))
        {
            Stop(stopper);
            _game.StepSeconds(EntranceSeconds);
        }

        var stoppedAt = Moment;
        for (var clicks = 0; World.IsPause(); clicks++)
        {
            Assert.True(clicks < 30, "The player finds no way on.");
            _game.StepSeconds(EntranceSeconds);
            Assert.Equal(stoppedAt, Moment);
            _game.ClickWhatWaits();
        }

        _game.Step(2);
        Assert.NotEqual(stoppedAt, Moment);
    }

    [Fact]
    public void A_defeat_that_loses_its_connection_can_be_fought_again_after_the_reconnect()
    {
        Reports.Raise(World.EventType.eFailEnd);
        _game.Faults.CutNow();
        _game.StepSeconds(4);
        _game.ClickWhatWaits();
        _game.StepSeconds(EntranceSeconds);

        var lost = Hud;
        _game.Click("ButtonRetry");
        _game.StepUntil(() => lost.IsDestroyed && World.Instance is { _IsStart: true });
    }

    private void Stop(string by)
    {
        switch (by)
        {
            case "cards":
                Reports.Raise(World.EventType.eSelectSupport);
                break;
            case "chest":
                Reports.Raise(World.EventType.eOpenBox, 1);
                break;
            case "dialogue":
                Reports.Raise(World.EventType.eDialogue, 1);
                break;
            case "focus":
                Application.SetFocus(false);
                Application.SetFocus(true);
                break;
            case "connection":
                _game.Faults.CutNow();
                break;
        }
    }
}
