/*
 * Plays a battle through while the connection is cut at one chosen moment, and checks that the win
 * counts once and the player ends on the map. The theory runs once for each Moment: Report and
 * Reply are set up beforehand as faults on a message id, the others cut the connection when Pass
 * reaches them. PlayUntil carries the player on by clicking what lies on top, so a window about
 * the lost connection is answered like any other. The two facts cut the connection during loading
 * only.
 */
using static LanternDrift.Client.World.EventType;

namespace LanternDrift.Tests;

/// <summary>A real battle whose connection is lost. The player only ever clicks what lies on top.</summary>
public sealed class BattleConnectionTests : IDisposable
{
    private const int OneSectionStage = 301;
    private const int SupplyBlock = 3001;
    private const float EntranceSeconds = 0.7f;

    private readonly TestGame _game = new TestGame().LogIn();

    public enum Moment { Loading, Fight, Cards, Chest, LastOrb, Report, Reply, Result, WayBack }

    public static TheoryData<Moment> Moments => [.. Enum.GetValues<Moment>()];

    /// <summary>
    /// Counted by the server, so a win that the client reported twice would show here.
    /// </summary>
    private long SectionsWon => _game.Server.Player.Life.Count(Server.Deed.SectionWon);

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(Moments))]
    public void Whenever_it_is_lost_the_player_is_told_wins_once_and_gets_back_to_the_map(Moment lostAt)
    {
        var wonBefore = SectionsWon;
        // These two are planned before the battle, because the message travels at a time that the
        // test doesn't choose. Pass is never called for them.
        if (lostAt == Moment.Report) _game.Faults.CutAt(eMsgID.eMsg_Stage_Complete_CS);
        if (lostAt == Moment.Reply) _game.Faults.CutAt(eMsgID.eMsg_Stage_Complete_SC);

        Playing.AskToStart(OneSectionStage, 1, block: SupplyBlock);
        _game.StepUntil(() => UILoading._state == UILoading.eState.Loading);
        Pass(Moment.Loading);
        PlayUntil(() => UIBattle.BattleSeconds > 1);
        Pass(Moment.Fight);

        PlayOn(eSelectSupport, Moment.Cards);
        PlayOn(eOpenBox, Moment.Chest);

        Reports.Raise(eSuccessEnd);
        Pass(Moment.LastOrb);
        PlayUntil(() => _game.Victories() > 0);
        Pass(Moment.Result);
        PlayUntil(() => UILoading._state != UILoading.eState.None);
        Pass(Moment.WayBack);
        // The "or" belongs to the pattern, so the login is required for either panel.
        PlayUntil(() => UIManager.GetTopPanel() is UISection or UIWorld && LogicLogin.Instance.IsLoggedIn);

        Assert.Equal((1, wonBefore + 1), (_game.Victories(), SectionsWon));
        // One login comes from LogIn in the field above, the other from the single reconnect.
        Assert.Equal(2, _game.Sent<PlayerLogin_CS>().Count);
        Assert.False(World.IsPause());

        void Pass(Moment moment)
        {
            if (moment == lostAt) _game.Faults.CutNow();
        }

        void PlayOn(World.EventType stopper, Moment moment)
        {
            // An earlier choice may still hold the pause, and the next one is raised only once the
            // fight runs again.
            PlayUntil(() => !World.IsPause());
            Reports.Raise(stopper, 1);
            _game.Step(3);
            // The cut comes three frames after the event, before the entrance time has passed, so
            // it falls while the window is still coming in.
            Pass(moment);
            _game.StepSeconds(EntranceSeconds);
        }
    }

    [Fact]
    public void A_battle_that_was_still_loading_begins_only_once_the_player_has_answered()
    {
        Playing.AskToStart(OneSectionStage, 1, block: SupplyBlock);
        _game.StepUntil(() => UILoading._state == UILoading.eState.Loading);
        _game.Faults.CutNow();
        _game.StepUntil(() => UIManager.IsOpen<UIBattle>() && UIManager.IsOpen<UIConfirm>());
        // Nobody answers the question for 12 s, yet the battle's own time may not pass 0.5 s.
        _game.StepSeconds(12);

        Assert.InRange(UIBattle.BattleSeconds, 0, 0.5);
    }

    [Fact]
    public void The_question_whether_to_reconnect_stays_above_the_story_that_the_battle_opens()
    {
        Playing.AskToStart(101, 1);
        _game.StepUntil(() => UILoading._state == UILoading.eState.Loading);
        _game.Faults.CutNow();
        _game.StepUntil(UIManager.IsOpen<UIDialogue>);
        _game.StepSeconds(EntranceSeconds);
        Assert.IsType<UIConfirm>(UIManager.GetTopPanel());

        _game.Click("UIConfirm/ButtonSubmit");
        _game.AwaitLogin();
        Assert.IsType<UIDialogue>(UIManager.GetTopPanel());
    }

    private void PlayUntil(Func<bool> condition)
    {
        for (var turn = 0; !condition(); turn++)
        {
            // Forty turns of 0.7 s give the player at least 28 s of game time before the test
            // fails.
            Assert.True(turn < 40, $"The player finds no way on from {UIManager.GetTopPanel()}.");
            _game.StepSeconds(EntranceSeconds);
            // Asked again after the wait, so that no click leads past a state that has just been
            // reached.
            if (!condition()) _game.ClickWhatWaits();
        }
    }
}
