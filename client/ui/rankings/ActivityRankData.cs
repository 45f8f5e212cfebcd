namespace LanternDrift.Client;

/// <summary>How far the ranking screen has come with one activity.</summary>
public sealed class ActivityRankData(uint activityId)
{
    public uint ActivityId => activityId;

    /// <summary>The last place that has been asked for.</summary>
    public uint NowRequestRank { get; set; }

    /// <summary>0 until the server has told it.</summary>
    public uint MyRank { get; set; }

    public uint MyScore { get; set; }
}
