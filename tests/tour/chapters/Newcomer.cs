/*
 * Plays the first start without EnterLobby, as the title, the loading and the guides are
 * themselves what is pictured. Every wait is for a state of the interface, and the guides are
 * followed in the order in which the game brings them.
 */
namespace LanternDrift.Tests.Tour;

/// <summary>From the very first start to the first card, led by the tutorials.</summary>
internal static class Newcomer
{
    public static void Walk(Visit visit)
    {
        visit.Step();
        visit.Picture("start");
        visit.StepUntil(UIManager.IsOpen<UILoginRelease>);
        visit.Step();
        visit.Picture("title");
        visit.StepUntil(UIManager.IsOpen<UILoading>);
        visit.PictureAfter(0.3f, "loading");

        FollowGuide(visit, "guide");
        FollowGuide(visit, "guide-stage-map");

        visit.StepUntil(() => UIManager.IsOpen<UIDialogue>() && UILoading._state == UILoading.eState.None);
        visit.PictureAfter(Story.LineSeconds, "dialogue-narration");
        visit.SkipStory();

        FollowGuide(visit, "guide-keys");
        visit.PictureAfter(2, "battle-first");
        visit.AutoPlayUntil(() => UIGuide.Instance is not null);
        FollowGuide(visit, "guide-cards");
    }

    private static void FollowGuide(Visit visit, string picture)
    {
        // A guide that is just being destroyed doesn't count. Otherwise the second of two calls in
        // a row could take the finished guide for the next one.
        visit.StepUntil(() => UIGuide.Instance is { IsBeingDestoryed: false } && UILoading._state == UILoading.eState.None);
        visit.PictureAfter(1, picture);
        visit.FollowGuide();
    }
}
