namespace LanternDrift.Client;

// Fetching a ranking, a page at a time. Tabs and rows show when the last page is in.
public sealed partial class UIRank
{
    /// <summary>The last place that is fetched.</summary>
    [Bound] private uint _maxRankCount = 200;

    [Bound] private uint _onceRequestRankCount = 50;

    private void UpdateData()
    {
        if (Selected is not { } ranking) return;

        FetchOnOrShow(ranking);
        if (ranking.MyRank != 0) UpdateMyRank();
        else LogicRank.Instance.SendGetMyRank(ranking.ActivityId);
    }

    private void FetchOnOrShow(ActivityRankData ranking)
    {
        var hasRunOut = LogicRank.Instance.GetRankSize(ranking.ActivityId) < ranking.NowRequestRank;
        if (hasRunOut || ranking.NowRequestRank >= _maxRankCount)
        {
            ShowFetched();
            return;
        }

        LogicRank.Instance.SendGetRankWorld(ranking.ActivityId, ranking.NowRequestRank + 1, _onceRequestRankCount);
        ranking.NowRequestRank += _onceRequestRankCount;
    }

    private void ShowFetched()
    {
        UpdateUIToggle();
        UpdateUIList();
    }

    [RegistProtoEvent(eMsgID.eMsg_PuzzleGetRankWorld_SC)]
    private void ProcesseGetRankWorld(GetRankWorld_SC reply)
    {
        if (!_activityRankDataDic.TryGetValue(reply.ActivityId, out var ranking)) return;

        // A failed page ends the paging: the tabs are the way to the other rankings.
        if (reply.ErrCode == eErrCode.eErrCode_Success) FetchOnOrShow(ranking);
        else ShowFetched();
    }

    [RegistProtoEvent(eMsgID.eMsg_Quel_GetMyRank_SC)]
    private void ProcesseGetMyRank(Quel_GetMyRank_SC reply)
    {
        if (!_activityRankDataDic.TryGetValue(reply.ActivityId, out var ranking)) return;

        if (reply.ErrCode == eErrCode.eErrCode_Success)
        {
            ranking.MyRank = reply.Rank;
            ranking.MyScore = reply.Score;
        }

        // After a refusal too, or the row would keep the place from the tab before.
        UpdateMyRank();
    }
}
