namespace LanternDrift.Tests;

public sealed class SurveyInGameTests
{
    [Fact]
    public void The_survey_waits_for_a_free_moment_in_the_lobby_and_leaves_with_it()
    {
        using var game = new TestGame().LogIn();
        Assert.Null(Scenes.Find<SurveyPanel>());

        game.Clock.Advance(TimeSpan.FromMinutes(30));
        SceneManager.Instance!.LoadScene(MainSystem._LobbyScenePath, true);
        game.StepUntil(() => Scenes.Find<SurveyPanel>() is not null);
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
}
