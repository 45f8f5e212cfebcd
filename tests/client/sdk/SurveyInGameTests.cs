/*
 * Plays the survey panel inside the full game, where other screens compete with it for the player
 * and for the back key. One test lets it come up by itself in the lobby, the other asks for it
 * directly.
 */
using LanternDrift.Client.Sdk;

namespace LanternDrift.Tests;

public sealed class SurveyInGameTests
{
    [Fact]
    public void The_survey_waits_for_a_free_moment_in_the_lobby_and_leaves_with_it()
    {
        using var game = new TestGame().LogIn();
        Assert.Null(Scenes.Find<SurveyPanel>());

        Settings.Set("sdk.survey-key", "10ca1000000000000a");
        // The login started the wait, so the half hour must pass before the lobby is loaded again.
        game.Clock.Advance(TimeSpan.FromMinutes(30));
        SceneManager.Instance!.LoadScene(MainSystem._LobbyScenePath, true);
        game.StepUntil(() => Scenes.Find<SurveyPanel>() is not null);
        // The panel exists before it is shown, so finding it is not enough.
        Assert.False(SurveyPanel.IsShown);
        game.StepUntil(() => SurveyPanel.IsShown);
        Assert.True(UIManager.IsOpen<UILobbyMain>());

        UIHint.Open(null, "Something more urgent");
        game.Step(120);
        Assert.False(SurveyPanel.IsShown);
        game.PressKeys(Key.Escape);
        game.StepUntil(() => SurveyPanel.IsShown);

        LogicLogin.Instance.GoToSceneLogin();
        game.StepUntil(() => GameStart.Instance.IsNotNull());
        Assert.Null(Scenes.Find<SurveyPanel>());
    }

    [Fact]
    public void The_back_key_closes_the_survey_and_not_the_screen_under_it()
    {
        using var game = new TestGame().LogIn();
        game.StepUntil(() => UILoading._state == UILoading.eState.None);
        game.Click("ButtonMenu");
        SDKManager.Instance!.TesselSDKProvider.RequestAppSurvey();
        game.StepUntil(() => SurveyPanel.IsShown);
        game.Step(30);

        game.PressKeys(Key.Escape);
        game.Step(30);
        // The key counts as putting the survey off, and the menu beneath must not react to the
        // same press.
        Assert.True(game.Logged("RequestAppSurvey NextTime"));
        Assert.True(Hand.Find("PlayerMenu").Active);
    }
}
