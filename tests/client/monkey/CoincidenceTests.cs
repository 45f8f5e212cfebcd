/*
 * Cuts the connection while a question, a reply or a story leg is under way, and asserts where the
 * player ends up. The tests reach a map through After and OnMapOf, set the cut through
 * game.Faults, and then answer the dialogs by button name.
 */
using static LanternDrift.Tests.Voyages;

namespace LanternDrift.Tests;

/// <summary>Two things that meet in one moment, as a monkey has brought them together.</summary>
public sealed class CoincidenceTests
{
    [Fact]
    public void A_question_that_opens_as_the_connection_is_lost_does_not_take_the_way_back_with_it()
    {
        using var game = After([101]).OnMapOf(101);
        game.Sweep();
        game.Faults.CutNow();
        game.Choose("ButtonTurnBack");

        // Two dialogs may be waiting, the question about turning back and the one about the lost
        // connection, so up to two answers are given.
        for (var answers = 0; answers < 2 && !LogicLogin.Instance.IsLoggedIn; answers++)
        {
            game.Choose("UIConfirm/ButtonSubmit");
            game.StepSeconds(2);
        }

        Assert.True(LogicLogin.Instance.IsLoggedIn);
    }

    [Fact]
    public void Turning_back_shows_on_the_map_although_its_reply_went_with_the_connection()
    {
        using var game = After([101]).OnMapOf(101);
        game.Sweep();
        game.Faults.CutAt(eMsgID.eMsg_Stage_Abort_SC);
        game.Choose("ButtonTurnBack", "UIConfirm/ButtonSubmit", "UIConfirm/ButtonSubmit");
        game.AwaitLogin();
        game.Rest();

        // The first node is open and chosen and the second waits; a "#" would be a node still
        // shown as passed.
        Assert.Equal("O.", Graph());
    }

    [Fact]
    public void Leaving_for_the_title_in_the_middle_of_a_story_leg_shows_the_title()
    {
        using var game = After([101]).OnMapOf(102);
        game.Choose("ButtonSetOut");
        game.StepUntil(() => UIManager.IsOpen<UIDialogue>() && !UIManager.IsOpen<UILoading>());
        game.Faults.CutNow();
        game.Rest();

        game.Click("UIConfirm/ButtonCancel");
        game.StepUntil(() => UIManager.IsOpen<UILoginRelease>() && !UIManager.IsOpen<UILoading>());
        Assert.Equal(UILoading.eState.None, UILoading._state);
    }
}
