using System.Numerics;

namespace LanternDrift.Tests;

/// <summary>Goes through stories and tutorials as a player does.</summary>
public static class Reader
{
    /// <summary>Longer than any move, during which a row takes no click.</summary>
    private const float MoveSeconds = 0.7f;

    private static Vector2 FreeSpot => Screen.Size * new Vector2(0.5f, 0.8f);

    public static List<Button> Answers() =>
        [.. Scenes.FindAll<UIDialogueOption>().Select(answer => answer.SceneObject.Get<Button>()!)];

    /// <summary>Opens a story and waits for its first row. The list gets the group when it closes.</summary>
    public static List<int> OpenStory(this TestRun run, int group = 1, bool debug = false)
    {
        List<int> closed = [];
        Assert.True(UIDialogue.OpenDialogue(group, debug, closed.Add));
        run.StepUntil(() => UIDialogue.DialogueGroupData.Count > 0 || closed.Count > 0);
        run.Step(3);
        return closed;
    }

    public static void TurnPage(this TestRun run)
    {
        run.Click(FreeSpot);
        run.Step(3);
    }

    public static void AwaitMove(this TestRun run) => run.StepSeconds(MoveSeconds);

    /// <summary>Gives an answer that wasn't given yet. The one that leads farthest ends the talk, so it comes last.</summary>
    /// <returns>The order of its row.</returns>
    public static int Answer(this TestRun run, HashSet<int> read)
    {
        var first = UIDialogue.CurrentOrder + 1;
        var order = Enumerable.Range(first, Answers().Count).Except(read)
            .MinBy(each => UIDialogue.DialogueGroupData[each].NextDialog);
        run.Click(Hand.FindText(UITools.GetDialogueLocalizeText(UIDialogue.DialogueGroupData[order].Dialog)));
        return order;
    }

    public static void SkipStory(this TestRun run)
    {
        run.Click("UIDialogue/ButtonSkip");
        run.StepSeconds(0.3f);
        run.Click("UIConfirm/ButtonSubmit");
        run.StepSeconds(0.3f);
    }

    /// <summary>Waits for the tutorial, and clicks through it: on its zone where there is one.</summary>
    /// <returns>For each step, the guide items whose place the zone had.</returns>
    public static List<string[]> FollowGuide(this TestRun run)
    {
        run.StepUntil(() => UIGuide.Instance is { IsBeingDestoryed: false } && UILoading._state == UILoading.eState.None);
        var guide = UIGuide.Instance!;
        List<string[]> steps = [];
        while (!guide.IsBeingDestoryed)
        {
            Assert.True(steps.Count < 20, "The tutorial doesn't go on.");
            run.AwaitMove();
            var zone = guide.SceneObject.Find("Zone")!;
            steps.Add(zone.Active ? ItemsUnder(zone) : []);
            AssertOnScreen(guide.SceneObject.Find("Message")!);

            if (zone.Active) run.Click(zone);
            else run.Click(FreeSpot);
        }

        return steps;
    }

    private static string[] ItemsUnder(SceneObject zone)
    {
        var place = zone.Get<Box>()!.ScreenRect;
        return
        [
            .. from item in Scenes.FindAll<UIGuideItem>()
               let rect = item.SceneObject.GetOrAdd<Box>().ScreenRect
               where Vector2.Distance(rect.Min, place.Min) < 2 && Vector2.Distance(rect.Max, place.Max) < 2
               select item.SceneObject.Name,
        ];
    }

    private static void AssertOnScreen(SceneObject shown)
    {
        var rect = shown.Get<Box>()!.ScreenRect;
        var window = new Rect(-Vector2.One, Screen.Size + 2 * Vector2.One);
        Assert.True(window.Contains(rect.Min) && window.Contains(rect.Max), $"{shown} leaves the window: {rect}");
    }
}
