namespace LanternDrift.Server;

/// <summary>A run through a stage's map: where it may go next, and what winning a node brings.</summary>
internal static class Runs
{
    private const int FirstOrder = 1;
    private const int RewardLogLength = 50;

    public static SavedRun NewRun(this Turn turn, CDatasetStageData stage, SavedTeam team)
    {
        var run = new SavedRun { StageId = stage.ID, Team = team with { }, Sections = [] };
        turn.DrawSections(run);
        return run;
    }

    /// <summary>Draws a section for each node that has none yet, or none that the tables still give it.</summary>
    public static void DrawSections(this Turn turn, SavedRun run)
    {
        var drawn = run.Sections;
        run.Sections = [];
        var group = turn.Tables.Get<CDatasetStageData>(run.StageId).Node;
        foreach (var node in turn.Tables.All<CDatasetStage_nodeData>().Where(node => node.Group == group))
        {
            List<int> possible = [.. node.Section.Where(id => turn.Tables.Find<CDatasetStage_sectionData>(id) is not null)];
            if (possible.Count == 0) continue;

            var before = drawn.GetValueOrDefault(node.Order);
            run.Sections[node.Order] = possible.Contains(before) ? before : possible[turn.Random.Next(possible.Count)];
        }
    }

    /// <summary>
    /// Calls the squad for a battle, as strong as it is now. Who sails, and with which weapon, is settled by the first win,
    /// because what is carried from battle to battle counts on it.
    /// </summary>
    public static void CallSquad(this Turn turn, SavedRun run)
    {
        // An update may have sent a run that carries something back to its first island.
        var isSettled = run.Passed.Count > 0 || run.Carried is not null;
        if (isSettled) RenewSquad(turn.Player, run);
        else ChooseSquad(turn.Player, run);
    }

    /// <summary>The orders of the nodes that may be played next. None are left once the stage is won.</summary>
    public static List<int> OpenNodes(this Turn turn, SavedRun run)
    {
        var map = turn.Tables.Find<CDatasetStageData>(run.StageId)?.Map;
        var nodes = turn.Tables.All<CDatasetStage_mapData>().Where(node => node.Group == map).ToList();
        var next = run.Passed is [.., var last]
            ? nodes.Where(node => nodes.Exists(from => from.Order == last && from.NextNode.Contains(node.ID)))
            : nodes.Where(node => node.Order == FirstOrder);
        return [.. next.Select(node => node.Order).Where(run.Sections.ContainsKey)];
    }

    /// <summary>Starts a node. Every start is paid for.</summary>
    public static void SetOut(this Turn turn, SavedRun run, int order)
    {
        run.Started = order;
        run.SetOutIn = turn.Login;
        var section = turn.StartedSection(run);
        turn.Pay(section.CostItem, section.CostCount, eErrCode_Stage_EnterCostNotEnough);
        run.Paid[section.CostItem] = run.Paid.GetValueOrDefault(section.CostItem) + section.CostCount;
    }

    /// <summary>
    /// For a squad that is back at the map. A lost battle has cost what it has cost. But if the connection broke after the
    /// start, its answer may never have arrived, or the player had to leave: then the price is given back.
    /// </summary>
    public static void ReturnToMap(this Turn turn, SavedRun run)
    {
        var isBrokenOff = run.Started != 0 && run.SetOutIn != "" && run.SetOutIn != turn.Login;
        if (isBrokenOff)
        {
            // Damaged tables may lack it. The next download brings it back, and then the price.
            if (turn.Tables.Find<CDatasetStage_sectionData>(run.Sections[run.Started]) is not { } section) return;

            turn.Grant(section.CostItem, section.CostCount);
            run.Paid[section.CostItem] = run.Paid.GetValueOrDefault(section.CostItem) - section.CostCount;
        }

        run.SetOutIn = "";
    }

    public static CDatasetStage_sectionData StartedSection(this Turn turn, SavedRun run) =>
        turn.Tables.Get<CDatasetStage_sectionData>(run.Sections[run.Started]);

    public static SavedCompletion WinStartedNode(this Turn turn, int blockId, SavedBlock block, SavedRun run, uint enemies)
    {
        var stage = turn.Tables.Get<CDatasetStageData>(run.StageId);
        var section = turn.StartedSection(run);
        var order = run.Started;
        run.Passed.Add(order);
        run.Started = 0;
        run.SetOutIn = "";
        turn.Count(Deed.SectionWon, section.ID);
        turn.Count(Deed.EnemyDefeated, stage.ID, enemies);
        turn.ScoreSection(stage.ID, enemies);
        if (section.CostItem == AttributeIds.Energy) turn.Grant(AttributeIds.Experience, section.CostCount);

        var isFinal = turn.OpenNodes(run).Count == 0;
        var isFirstClear = isFinal && turn.Player.ClearedStages.Add(stage.ID);
        if (isFinal)
        {
            block.Run = null;
            turn.Count(Deed.StageWon, stage.ID);
            turn.Count(Deed.StageWonInBlock, blockId);
        }

        var won = new SavedCompletion(run.Team.Id, stage.ID, order, isFinal,
            SectionRewards: turn.Grant(turn.Roll(section.Drop)),
            FirstRewards: isFirstClear ? turn.Grant(turn.Roll(stage.ClearReward)) : [],
            LoopRewards: isFinal ? turn.Grant(turn.Roll(stage.LoopDrop)) : []);
        Reward[] log = [.. won.FirstRewards, .. won.LoopRewards, .. won.SectionRewards, .. block.RewardLog];
        block.RewardLog = [.. log.Take(RewardLogLength)];
        return won;
    }

    private static void ChooseSquad(SavedPlayer player, SavedRun run)
    {
        var actors = run.Team.Seats.Select(player.ActorOf).OfType<SavedActor>().ToList();
        Refusal.Unless(actors.Count > 0, eErrCode_Team_NoActorId);

        run.Actors = actors.ConvertAll(actor => actor with { });
        run.Weapons = actors.ConvertAll(actor => player.WeaponOf(actor.WeaponGuid)! with { });
    }

    /// <summary>A weapon that has been taken apart or used up since sails on as it was.</summary>
    private static void RenewSquad(SavedPlayer player, SavedRun run)
    {
        run.Actors = run.Actors.ConvertAll(
            sailing => (player.ActorOf(sailing.BaseId) ?? sailing) with { WeaponGuid = sailing.WeaponGuid });
        run.Weapons = run.Weapons.ConvertAll(sailing => (player.WeaponOf(sailing.Guid) ?? sailing) with { });
    }
}
