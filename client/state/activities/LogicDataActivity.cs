/*
 * Keeps the activities by guid, wraps raw messages in ActivityData on their way in, and finds one
 * by scanning the records.
 */
namespace LanternDrift.Client;

public sealed class LogicDataActivity : GuidStore<ActivityData>
{
    public ActivityData? GetById(uint activityId) => All.FirstOrDefault(activity => activity.Data.ActivityId == activityId);

    /// <summary>The first activity that brings tasks of its own.</summary>
    public ActivityData? GetStageActivity() =>
        All.FirstOrDefault(static activity => activity.OperationType == GlobalEnum.eOperationType.StageActivity);

    public void AddByGuid(ulong guid, Activity? activity)
    {
        if (activity is not null) AddByGuid(guid, new ActivityData(activity));
    }

    /// <summary>
    /// Builds a new ActivityData instead of changing the stored one, so a reference fetched earlier
    /// keeps the old parameters.
    /// </summary>
    public void UpdateByGuid(ulong guid, Activity? activity) => AddByGuid(guid, activity);
}
