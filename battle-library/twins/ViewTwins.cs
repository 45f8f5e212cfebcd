/*
 * Answers the client's calls for views without keeping any state: orders do nothing, and queries
 * write constants. Units and bullets report that they have ended, and positions lie outside the
 * grid. The offsets still matter, since the client finds each answer by its place in the block.
 */
namespace GameCenterPlugin;

// The twins of the world's views. The world is empty so far: each answers as for something that is gone, and takes no orders.

/// <summary>What actors and mobs share.</summary>
internal abstract class UnitTwin : Twin
{
    public void BindDataC(Block _) { }

    public void CastEnterBehaviorC(Block _) { }

    public void IsEndC(Block block) => block.WriteFlag(0, true);

    public void GetTransformC(Block block)
    {
        // The position fills bytes 0 to 11 and the next float 12 to 15, so the flag lands at 16.
        block.Write(0, Vector3.Zero);
        block.Write(12, 0f);
        block.WriteFlag(16, false);
    }

    // For any key but HP, the caller's default stays in the value's place.
    public void GetValueFloatC(Block block) => WriteHealth(block, 8, 0f);

    public void GetValueIntC(Block block) => WriteHealth(block, 4, 0);

    public void GetValueInt64C(Block block) => WriteHealth(block, 8, 0ul);

    /// <summary>
    /// The type of `value` decides how many bytes are written: `0f` and `0` fill four, `0ul` eight.
    /// A plain 0 for the 64-bit query would leave half of the caller's default standing.
    /// </summary>
    private static void WriteHealth<T>(Block block, int offset, T value) where T : unmanaged
    {
        if (block.Read<UnitAttribute>(0) == UnitAttribute.HP) block.Write(offset, value);
    }
}

internal sealed class ActorTwin : UnitTwin
{
    public void SwitchLeaderC(Block _) { }

    public void SetMoveDirC(Block _) { }

    public void SetRotateDirC(Block _) { }

    public void SetWeaponC(Block _) { }

    public void SetCombineWeaponC(Block _) { }

    public void CastSkillC(Block _) { }

    public void CastBurstC(Block _) { }

    public void SetGodModeC(Block _) { }

    public void IsPlayerControlC(Block block) => block.WriteFlag(0, false);

    public void GetMainWeaponCastTimeC(Block block) => block.Write(0, Vector2.Zero);
}

internal sealed class MobTwin : UnitTwin
{
    public void GetFactionC(Block block) => block.Write(0, 1);
}

internal sealed class BulletTwin : Twin
{
    public void BindDataC(Block _) { }

    /// <summary>
    /// One write of 16 bytes covers what UnitTwin writes as a vector and a float.
    /// </summary>
    public void GetTransformC(Block block) => block.Write(0, Vector4.Zero);

    public void IsEndC(Block block) => block.WriteFlag(0, true);

    public void IsBulletHitEndC(Block block) => block.WriteFlag(0, false);

    public void GetBattleExpRateTuneC(Block block) => block.Write(0, 0f);
}

internal sealed class BuildingTwin : Twin
{
    public void BindBuildingDataC(Block _) { }

    public void SetGridTransformC(Block _) { }
}

internal sealed class DomainTwin : Twin
{
    public void SetupC(Block _) { }

    public void ShowTileBlockC(Block _) { }

    /// <summary>
    /// The position asked about takes the first 12 bytes, so the cell follows at 12.
    /// </summary>
    public void GetGridByPosC(Block block) => block.Write(12, Cell.Outside);
}
