namespace LanternDrift.Client;

public sealed class LogicDataActivity : GuidStore<ActivityData>
{
    public ActivityData? GetById(uint activityId) => All.FirstOrDefault(activity => activity.Data.ActivityId == activityId);

    public void AddByGuid(ulong guid, Activity? activity)
    {
        if (activity is not null) AddByGuid(guid, new ActivityData(activity));
    }

    public void UpdateByGuid(ulong guid, Activity? activity) => AddByGuid(guid, activity);
}
