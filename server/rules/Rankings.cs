namespace LanternDrift.Server;

/// <summary>Scores and places. The other captains are made from the activity's id, so they are the same at every start.</summary>
internal static class Rankings
{
    private const int Rivals = 119;

    private static readonly string[] _firstWords =
        ["Amber", "Brass", "Cinder", "Dusk", "Ember", "Fog", "Gale", "Harbour", "Misty", "North", "Quiet", "Salt", "Tallow"];

    private static readonly string[] _lastWords =
        ["Bell", "Finch", "Gull", "Heron", "Keel", "Lamp", "Moth", "Oar", "Sail", "Tide", "Wick"];

    public static eOperationType TypeOf(this Turn turn, ActivityRound round) =>
        (eOperationType)turn.Tables.Get<CDatasetActivityData>(round.ActivityId).Type;

    public static void ScoreSection(this Turn turn, int stageId, uint enemies)
    {
        foreach (var round in turn.Player.Activities)
        {
            var enemiesThere = turn.Tables.Get<CDatasetActivityData>(round.ActivityId).Subtype == stageId ? enemies : 0;
            var gained = turn.TypeOf(round) == eOperationType.Section ? 1 : enemiesThere;
            round.Score = Math.Min(int.MaxValue, round.Score + gained);
        }
    }

    /// <summary>The player goes before a rival with the same score.</summary>
    public static int PlaceIn(this Turn turn, ActivityRound round) =>
        1 + RivalsIn(turn, round).Count(rival => rival.Score > round.Score);

    public static List<RankData> Ranking(this Turn turn, ActivityRound round)
    {
        var player = turn.Player;
        var ranking = RivalsIn(turn, round).ToList();
        ranking.Insert(turn.PlaceIn(round) - 1, new RankData
        {
            PlayerGuid = player.AccountId,
            Name = player.Name,
            Level = (uint)player.Amount(AttributeIds.Level),
            Score = (uint)round.Score,
        });
        for (var i = 0; i < ranking.Count; i++)
            ranking[i].Rank = (uint)i + 1;

        return ranking;
    }

    public static void MailRankReward(this Turn turn, ActivityRound round)
    {
        if (round.Score == 0) return;

        var place = turn.PlaceIn(round);
        foreach (var row in turn.Tables.All<CDatasetActivity_rank_rewardData>())
        {
            if (row.Group != round.ActivityId || place < row.StartRank || place > row.EndRank) continue;
            Reward[] rewards =
            [
                new(row.RewardItem1, row.RewardCount1), new(row.RewardItem2, row.RewardCount2),
                new(row.RewardItem3, row.RewardCount3), new(row.RewardItem4, row.RewardCount4),
            ];
            turn.Player.Mail.Add(new SavedMail
            {
                Guid = turn.Player.NextGuid(),
                Title = turn.Tables.Get<CDatasetActivityData>(round.ActivityId).Name,
                Text = $"Place {place}",
                Attachments = Array.FindAll(rewards, reward => reward.ItemId != 0),
                Time = round.Period.End,
            });
        }
    }

    /// <summary>Best first.</summary>
    private static IEnumerable<RankData> RivalsIn(Turn turn, ActivityRound round)
    {
        var best = BestScoreIn(turn, round);
        for (var strength = Rivals; strength > 0; strength--)
        {
            // Looks random and is the same at every start, so that nothing of the rivals has to be saved.
            var chance = strength * 17 + round.ActivityId % 1000 * 31;
            yield return new RankData
            {
                PlayerGuid = (ulong)strength,
                Name = NameOf(chance),
                Level = (uint)(1 + strength / 4 + chance % 6),
                Score = (uint)ScoreOf(best, strength),
            };
        }
    }

    /// <summary>The two lists have no common divisor in their lengths, so no name comes twice.</summary>
    private static string NameOf(int chance) =>
        _firstWords[chance % _firstWords.Length] + _lastWords[chance % _lastWords.Length];

    /// <summary>One battle's work puts a player near the bottom, and a devoted week near the top.</summary>
    private static int ScoreOf(int best, int strength) => 1 + best * strength * strength / (Rivals * Rivals);

    /// <summary>What a player gets to who uses up a week's energy, half of it in battles that they fight themselves.</summary>
    private static int BestScoreIn(Turn turn, ActivityRound round) => turn.TypeOf(round) switch
    {
        eOperationType.Killer => 19_300,

        // The first levels come quickly, and each brings energy for more legs.
        eOperationType.Section => IsPlayersFirst(turn, round) ? 400 : 276,
        _ => 27_200,
    };

    private static bool IsPlayersFirst(Turn turn, ActivityRound round) => round.Period.Start <= turn.Player.Created;
}
