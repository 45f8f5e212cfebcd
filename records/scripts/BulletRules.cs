namespace LanternDrift.Records;

/// <summary>What a bullet's row says beyond its plain fields.</summary>
public static class BulletRules
{
    /// <summary>Seconds: the last argument of every movement. 0 for a movement that can't be read.</summary>
    public static float LifeOf(CDatasetBulletData bullet)
    {
        try
        {
            return ScriptCommand.Parse(bullet.MovementScript) is [{ Arguments: [.., var life] }, ..]
                ? (float)Arithmetic.Evaluate(life)
                : 0;
        }
        catch (FormatException)
        {
            return 0;
        }
    }
}
