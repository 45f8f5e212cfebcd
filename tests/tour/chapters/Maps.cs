/*
 * Goes from the sea chart to a stage's map, pictures the windows that open from it, and ends with
 * a sweep. The three steps are one path: each starts on the screen where the one before has
 * stopped, so none can be moved or left out alone.
 */
namespace LanternDrift.Tests.Tour;

/// <summary>The sea chart, a stage's map with all its windows, and a sweep.</summary>
internal static class Maps
{
    private const int StoryBlock = 1001;

    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        LookAtChart(visit);
        LookAtStage(visit);
        Sweep(visit);
    }

    private static void LookAtChart(Visit visit)
    {
        visit.Tap("ButtonMap", "sea-chart");
        visit.Peek("ButtonTeamList", "team-chooser");

        // No island of this chart has the button that lists its stages.
        UIWorld.Instance!.ShowBlockInfo(StoryBlock);
        visit.Rest();
        visit.Tap("StageButton_101", "sea-chart-stages");
        visit.Tap("ButtonEnter");
    }

    private static void LookAtStage(Visit visit)
    {
        visit.Peek("ButtonElements", "stage-elements");
        visit.Tap("ButtonNext", "stage-map");
        visit.Peek("ButtonFirstReward", "stage-first-rewards");
        visit.Peek("ButtonRewards", "stage-rewards");
        visit.Peek("ButtonLog", "stage-log");
        // This tap is pictured for the toast that it brings up, and the seconds after it let time
        // pass before the sweep.
        visit.Tap("ButtonHard", "toast");
        visit.StepSeconds(3);
    }

    private static void Sweep(Visit visit)
    {
        // Undoes the ButtonNext of LookAtStage, so the sweep is for the stage that was entered
        // from the chart.
        visit.Tap("ButtonPrevious");
        visit.Tap("ButtonSweep");
        visit.PictureAfter(2, "sweep");
        visit.Tap("ButtonOk");
        visit.ClosePopups();
        visit.Picture("stage-map-under-way");
    }
}
