namespace GameCenterPlugin;

/// <param name="Exp">What completes the level.</param>
/// <param name="Lights">What a common, an elite and a boss creature leave during it.</param>
internal sealed record BattleLevelRule(int Exp, BulletRule?[] Lights)
{
    public static IEnumerable<BattleLevelRule> ReadAll(Rulebook rules)
    {
        for (var level = 1; rules.Tables.Find<CDatasetLevel_battleData>(level) is { } row; level++)
            yield return new BattleLevelRule(row.EXP, [.. row.DropBullet.Select(rules.Bullet)]);
    }
}
