namespace LanternDrift.Server;

internal static class StageHandlers
{
    /// <summary>Far more than any battle reports, and few enough for the next start's reply to fit its frame.</summary>
    private const int MaxReportBytes = 8 * 1024;

    /// <summary>Tells that a run was ended, since the tables have no way on for it. No refusal: it changes the player.</summary>
    private const eErrCode LostRun = eErrCode_Stage_StageTableNotFound;

    public static void AddTo(Routes routes)
    {
        routes.Read<Stage_GetUnlockBlock_CS>((turn, _) => OpenBlocks(turn));
        routes.Read<Stage_GetInfo_CS>(Info);
        routes.On<Stage_Start_CS>(Start);
        routes.On<Stage_Complete_CS>(Complete);
        routes.On<Stage_Abort_CS>(Abort);
    }

    private static Stage_GetUnlockBlock_SC OpenBlocks(Turn turn)
    {
        var open = turn.Tables.All<CDatasetWorld_blockData>().Where(turn.IsOpen).ToList();
        return new Stage_GetUnlockBlock_SC
        {
            ErrCode = eErrCode_Success,
            BlockIdList = { open.Select(block => (uint)block.ID) },
            IsPassedList = { open.Select(block => turn.IsPassed(block.ID)) },
        };
    }

    /// <summary>
    /// Never refuses, since the lobby waits for it: a locked block just has no stages. Block 0 means all. The blocks with a run
    /// come along, since the harbour and the team screen tell who is at sea.
    /// </summary>
    private static Stage_GetInfo_SC Info(Turn turn, Stage_GetInfo_CS request)
    {
        // The client tells the player, and asks again.
        if (turn.EndLostRuns()) return new Stage_GetInfo_SC { ErrCode = LostRun, ActiveBlockId = request.BlockId };

        foreach (var run in turn.Player.Blocks.Values.Select(block => block.Run).OfType<SavedRun>())
            turn.ReturnToMap(run);

        var reply = new Stage_GetInfo_SC { ErrCode = eErrCode_Success, ActiveBlockId = request.BlockId };
        var all = turn.Tables.All<CDatasetWorld_blockData>().Select(row => row.ID);
        var underWay = turn.Player.Blocks.Where(block => block.Value.Run is not null).Select(block => block.Key);
        foreach (var id in request.BlockId == 0 ? all : underWay.Prepend((int)request.BlockId).Distinct())
        {
            var block = turn.Player.Blocks.GetValueOrDefault(id) ?? new SavedBlock();
            var stages = turn.Tables.Find<CDatasetWorld_blockData>(id) is { } row ? turn.OpenStages(row) : [];
            reply.BlockList.Add(new Stage_Block
            {
                BlockId = (uint)id,
                IsPassed = turn.IsPassed(id),
                LastTeamId = block.LastTeamId,
                StageList = { stages.Select(stage => StageInfo(turn, stage)) },
                RewardList = { block.RewardLog.ToMessages() },
            });
            if (block.Run is { } run) reply.LastInfo.Add(LastInfo(id, run, turn.OpenNodes(run)));
        }

        return reply;
    }

    private static Stage_Info StageInfo(Turn turn, int stageId) =>
        new() { StageId = (uint)stageId, StarLv = turn.IsCleared(stageId) ? 1u : 0 };

    /// <summary>The open nodes stand first, or after a fork the lobby would name the way that was not taken.</summary>
    private static Stage_Last_Info LastInfo(int blockId, SavedRun run, List<int> open) => new()
    {
        BlockId = (uint)blockId,
        StageId = (uint)run.StageId,
        OrderId1 = (uint)run.Passed.LastOrDefault(),
        TeamId1 = run.Team.Id,
        OrderId2 = 0,
        TeamId2 = 0,
        TeamFixData = { run.Team.ToMessage() },
        MapData =
        {
            run.Sections.OrderByDescending(node => open.Contains(node.Key)).ThenBy(node => node.Key).Select(node => new Node_Info
            {
                OrderId = (uint)node.Key,
                SectionId = (uint)node.Value,
                IsPassed = run.Passed.Contains(node.Key),
            }),
        },
    };

    /// <summary>A run keeps the team that it began with, which may grow.</summary>
    private static Stage_Start_SC Start(Turn turn, Stage_Start_CS request)
    {
        if (turn.EndLostRun((int)request.BlockId)) return new Stage_Start_SC { ErrCode = LostRun };

        var row = turn.Tables.Find<CDatasetWorld_blockData>(request.BlockId)
            ?? throw new Refusal(eErrCode_Stage_BlockTableNotFound);
        Refusal.Unless(turn.OpenStages(row).Contains((int)request.StageId), eErrCode_Stage_StageLocked);

        turn.Player.Blocks.TryAdd(row.ID, new SavedBlock());
        var block = turn.Player.Blocks[row.ID];
        var run = block.Run ??= turn.NewRun(turn.Tables.Get<CDatasetStageData>(request.StageId), turn.Team(request.TeamId));
        Refusal.Unless(run.StageId == request.StageId, eErrCode_Stage_LastNotMatch);
        Refusal.Unless(turn.OpenNodes(run).Contains((int)request.OrderId), eErrCode_Stage_NodeInvalid);

        turn.ReturnToMap(run);
        turn.CallSquad(run);
        turn.SetOut(run, (int)request.OrderId);
        block.LastTeamId = run.Team.Id;
        block.LastCompletion = null;
        return StartReply(request.BlockId, run);
    }

    private static Stage_Start_SC StartReply(uint blockId, SavedRun run)
    {
        var carried = run.Carried ?? new CarriedBattle(0, 0, run.Actors[0].BaseId, [], [], [], []);
        return new Stage_Start_SC
        {
            ErrCode = eErrCode_Success,
            SectionId = (uint)run.Sections[run.Started],
            TeamId = run.Team.Id,
            BlockId = blockId,
            StageId = (uint)run.StageId,
            OrderId = (uint)run.Started,
            BattleLv = carried.Level,
            BattleExp = carried.Experience,
            LeaderActorId = carried.LeaderId,
            ArsenalGuid = { carried.Owned.Select(weapon => weapon.Id) },
            ArsenalLv = { carried.Owned.Select(weapon => weapon.Level) },
            ArsenalActorId = { carried.Owned.Select(weapon => weapon.ActorId) },
            ArsenalDamage = { carried.Owned.Select(weapon => weapon.Damage) },
            DefaultId = { carried.Found.Select(weapon => weapon.Id) },
            DefaultLv = { carried.Found.Select(weapon => weapon.Level) },
            DefaultActorId = { carried.Found.Select(weapon => weapon.ActorId) },
            DefaultDamage = { carried.Found.Select(weapon => weapon.Damage) },
            ArsenalMerge = { carried.Merges },
            Others = { carried.Energies },
            TeamFixData = { run.Team.ToMessage() },
            ActorFixData = { run.Actors.Select(Messages.ToMessage) },
            WeaponFixData = { run.Weapons.Select(Messages.ToMessage) },
        };
    }

    private static Stage_Complete_SC Complete(Turn turn, Stage_Complete_CS request)
    {
        var blockId = (int)request.BlockId;
        var block = turn.Player.Blocks.GetValueOrDefault(blockId) ?? throw new Refusal(eErrCode_Stage_LastNotMatch);
        if (block.LastCompletion is null && turn.EndLostRun(blockId)) return new Stage_Complete_SC { ErrCode = LostRun };

        var won = block.LastCompletion ??= Win(turn, block, request);
        var matches = won.TeamId == request.TeamId && won.StageId == request.StageId && won.Order == request.OrderId;
        Refusal.Unless(matches, eErrCode_Stage_LastNotMatch);
        return new Stage_Complete_SC
        {
            ErrCode = eErrCode_Success,
            TeamId = request.TeamId,
            BlockId = request.BlockId,
            StageId = request.StageId,
            OrderId = request.OrderId,
            IsFinalStage = won.IsFinal,
            RewardsSection = { won.SectionRewards.ToMessages() },
            RewardsPassed = { won.FirstRewards.ToMessages() },
            RewardsDrop = { won.LoopRewards.ToMessages() },
        };
    }

    private static SavedCompletion Win(Turn turn, SavedBlock block, Stage_Complete_CS request)
    {
        if (block.Run is not { Started: > 0 } run) throw new Refusal(eErrCode_Stage_LastNotMatch);
        Refusal.Unless(request.Passed != 0 && request.CalculateSize() <= MaxReportBytes, eErrCode_Param);

        // A sweep looks like a battle without a battle level. It leaves the carried values as they are.
        var isSweep = !request.HasBattleLv;
        var maySweep = turn.Tables.Get<CDatasetStageData>(run.StageId).Sweep != 0 && turn.IsCleared(run.StageId);
        Refusal.Unless(!isSweep || maySweep, eErrCode_Stage_StageInvalid);
        if (!isSweep) run.Carried = Carried(request, run);
        return turn.WinStartedNode((int)request.BlockId, block, run, isSweep ? 0 : request.KillCount);
    }

    private static CarriedBattle Carried(Stage_Complete_CS request, SavedRun run) => new(
        request.BattleLv,
        request.BattleExp,
        request.LeaderActorId != 0 ? request.LeaderActorId : run.Actors[0].BaseId,
        CarriedWeapons(request.ArsenalGuid, request.ArsenalLv, request.ArsenalActorId, request.ArsenalDamage),
        CarriedWeapons(request.DefaultId, request.DefaultLv, request.DefaultActorId, request.DefaultDamage),
        [.. request.ArsenalMerge],
        [.. request.Others]);

    private static CarriedWeapon[] CarriedWeapons(
        IEnumerable<ulong> ids, IEnumerable<uint> levels, IEnumerable<uint> actorIds, IEnumerable<int> damages) =>
    [
        .. ids.Zip(levels, actorIds)
            .Select((entry, i) => new CarriedWeapon(entry.First, entry.Second, entry.Third, damages.ElementAtOrDefault(i))),
    ];

    private static Stage_Abort_SC Abort(Turn turn, Stage_Abort_CS request)
    {
        if (turn.Player.Blocks.GetValueOrDefault((int)request.BlockId) is not { Run: not null } block)
            throw new Refusal(eErrCode_Stage_NoRunning);

        turn.ReturnToMap(block.Run);
        block.Run = null;
        return new Stage_Abort_SC { ErrCode = eErrCode_Success };
    }
}
