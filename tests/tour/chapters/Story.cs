namespace LanternDrift.Tests.Tour;

/// <summary>The story with the captain's answers, which is the first leg of the second stage.</summary>
internal static class Story
{
    /// <summary>Long enough for the speakers to arrive and for a line to be written.</summary>
    public const float LineSeconds = 2;

    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        visit.Tap("ButtonExpedition");
        visit.Tap("ButtonSetOut");
        visit.StepUntil(() => UIManager.IsOpen<UIDialogue>() && UILoading._state == UILoading.eState.None);
        visit.StepSeconds(LineSeconds);

        ReadOn(visit, "dialogue");
        ReadOn(visit, "dialogue-answers");
        visit.Tap(Reader.Answers()[0]);
        visit.PictureAfter(LineSeconds, "dialogue-answered");
        visit.Peek("UIDialogue/ButtonLog", "dialogue-log");
        visit.SkipStory();
    }

    private static void ReadOn(Visit visit, string picture)
    {
        visit.TurnPage();
        visit.PictureAfter(LineSeconds, picture);
    }
}
