/*
 * Keeps the activities' task chains by guid and can drop those of one activity.
 */
namespace LanternDrift.Client;

/// <summary>The task chains of activities.</summary>
public sealed class LogicDataMgrTask4Activity : GuidStore<Task4ActivityInfo>
{
    public void Clear(uint activityId)
    {
        // ToList ends the enumeration of All before the first deletion.
        foreach (var chain in All.Where(chain => chain.ActivityId == activityId).ToList())
            DelByGuid(chain.Guid);
    }
}
