namespace LanternDrift.Server;

internal static class ActivityHandlers
{
    private const int ActivitiesPerPacket = 100;

    public static void AddTo(Routes routes)
    {
        routes.Read<GetActivityList_CS>((turn, _) => List(turn));
        routes.On<GetRankWorld_CS>(RankingPage);
        routes.Read<Quel_GetMyRank_CS>(OwnPlace);
    }

    private static GetActivityList_SC List(Turn turn) =>
        turn.InPackets(turn.Player.Activities, ActivitiesPerPacket, (rounds, isFirst, isLast) =>
            new GetActivityList_SC
            {
                Activities = { rounds.Select(round => round.ToMessage(turn)) },
                IsFirst = isFirst,
                IsLast = isLast,
            });

    private static GetRankWorld_SC RankingPage(Turn turn, GetRankWorld_CS request)
    {
        var round = Running(turn, request.ActivityId);

        // One look at a ranking asks for several pages.
        if (request.Begin <= 1) turn.Count(Deed.RankingSeen, round.ActivityId);
        var page = turn.Ranking(round).Where(entry => entry.Rank >= request.Begin && entry.Rank - request.Begin < request.Count);
        return new GetRankWorld_SC
        {
            ErrCode = eErrCode_Success,
            ActivityId = request.ActivityId,
            Begin = request.Begin,
            RankData = { page },
        };
    }

    private static Quel_GetMyRank_SC OwnPlace(Turn turn, Quel_GetMyRank_CS request)
    {
        var round = Running(turn, request.ActivityId);
        return new Quel_GetMyRank_SC
        {
            ErrCode = eErrCode_Success,
            ActivityId = request.ActivityId,
            Rank = (uint)turn.PlaceIn(round),
            Score = (uint)round.Score,
        };
    }

    private static ActivityRound Running(Turn turn, uint activityId) =>
        turn.Player.Activities.Find(round => round.ActivityId == activityId) ?? throw new Refusal(eErrCode_ActivityNotOpen);
}
