namespace LanternDrift.Server;

/// <summary>Energy comes back a point at a time up to its maximum. Rewards may take it beyond.</summary>
internal static class EnergyRecovery
{
    private const int UsualStepSeconds = 300;

    public static void RecoverEnergy(this Turn turn)
    {
        var player = turn.Player;
        var energy = player.Amount(AttributeIds.Energy);
        var max = Maximum(turn);
        var step = StepSeconds(turn);
        if (energy < max)
        {
            // A step that seems to begin in the future means that the clock was set back.
            if (player.EnergyStepBegan == 0 || player.EnergyStepBegan > turn.Now) player.EnergyStepBegan = turn.Now;

            var steps = (turn.Now - player.EnergyStepBegan) / step;
            player.EnergyStepBegan += steps * step;
            player.SetAmount(AttributeIds.Energy, energy = Math.Min(energy + steps, max));
        }

        if (energy >= max) player.EnergyStepBegan = 0;
    }

    public static GetEnergyInfo_SC EnergyInfo(this Turn turn)
    {
        var waited = turn.Player.EnergyStepBegan == 0 ? 0 : turn.Now - turn.Player.EnergyStepBegan;
        return new GetEnergyInfo_SC { MaxEnergy = (uint)Maximum(turn), NextAutoRecoverTime = (uint)(StepSeconds(turn) - waited) };
    }

    private static int StepSeconds(Turn turn) => turn.Variable(eVarIntKey.POWER_INCREASE_TIME, UsualStepSeconds);

    private static int Maximum(Turn turn) =>
        turn.Tables.Find<CDatasetLevelData>((int)turn.Player.Amount(AttributeIds.Level)) is { Energy: > 0 } level
            ? level.Energy
            : turn.Variable(eVarIntKey.POWER_INCREASE_MAX_VALUE);
}
