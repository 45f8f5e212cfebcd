namespace LanternDrift.Server;

/// <summary>
/// Runs that are older than the tables. An update may take islands, sections and whole stages away. Who is at sea then goes on
/// from the nearest island that is still there.
/// </summary>
internal static class OutdatedRuns
{
    /// <inheritdoc cref="EndLostRun"/>
    public static bool EndLostRuns(this Turn turn)
    {
        var isAnyLost = false;
        foreach (var blockId in turn.Player.Blocks.Keys)
            isAnyLost |= turn.EndLostRun(blockId);

        return isAnyLost;
    }

    /// <summary>Brings a run up to date. One that has no way on is ended, and what it has cost is given back.</summary>
    /// <returns>Whether any was ended. The client has to be told.</returns>
    public static bool EndLostRun(this Turn turn, int blockId)
    {
        // What damaged tables lack comes back with the next download.
        if (turn.Tables.Problems.Count > 0) return false;
        if (turn.Player.Blocks.GetValueOrDefault(blockId) is not { Run: { } run } block) return false;
        if (HasWayOn(turn, blockId, run)) return false;

        turn.Options.Log(ServerLogLevel.Warn, $"the run in stage {run.StageId} no longer fits the tables: ended");
        turn.Grant(run.Paid.Select(paid => new Reward(paid.Key, paid.Value)));
        block.Run = null;
        turn.HasToBeSaved = true;
        return true;
    }

    private static bool HasWayOn(Turn turn, int blockId, SavedRun run)
    {
        if (turn.Tables.Find<CDatasetWorld_blockData>(blockId) is not { } block) return false;
        if (!turn.OpenStages(block).Contains(run.StageId)) return false;

        // One that is still owned has its row. One that was taken apart since may have lost it.
        if (run.Weapons.Exists(weapon => turn.Tables.Find<CDatasetWeaponData>(weapon.BaseId) is null)) return false;

        turn.DrawSections(run);
        DropLostWeapons(turn, run);
        return GoBackToAWayOn(turn, run);
    }

    /// <summary>Those found in battle and carried on, which nobody owns.</summary>
    private static void DropLostWeapons(Turn turn, SavedRun run)
    {
        if (run.Carried is not { } carried) return;

        var known = Array.FindAll(carried.Found, weapon => turn.Tables.Find<CDatasetWeaponData>((int)weapon.Id) is not null);
        run.Carried = carried with { Found = known };
    }

    private static bool GoBackToAWayOn(Turn turn, SavedRun run)
    {
        run.Passed.RemoveAll(order => !run.Sections.ContainsKey(order));
        if (!run.Sections.ContainsKey(run.Started)) run.Started = 0;

        while (run.Passed.Count > 0 && turn.OpenNodes(run).Count == 0)
            run.Passed.RemoveAt(run.Passed.Count - 1);

        return turn.OpenNodes(run).Count > 0;
    }
}
