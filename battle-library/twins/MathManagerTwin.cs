/*
 * Answers the client's geometry and buff questions without keeping any state. Each method reads
 * its arguments from fixed offsets of the block, leaves the work to Geometry or Rulebook, and
 * writes the answer right behind the last argument.
 */
namespace GameCenterPlugin;

internal sealed class MathManagerTwin : Twin
{
    public void Check_SeqmentToSeqment(Block block)
    {
        var crosses = Geometry.SegmentsCross(Ground(block, 0), Ground(block, 12), Ground(block, 24), Ground(block, 36));
        block.WriteFlag(48, crosses);
    }

    public void CheckMissileToActor(Block block)
    {
        var touches = Geometry.MissileTouches(
            start: block.Read<Vector3>(0),
            end: block.Read<Vector3>(12),
            radius: block.Read<float>(24),
            feet: block.Read<Vector3>(28),
            height: block.Read<float>(40),
            actorRadius: block.Read<float>(44));
        block.WriteFlag(48, touches);
    }

    public void CheckActorToActor2D(Block block)
    {
        // Each circle takes 16 bytes, a position of 12 and a radius of 4, which puts the flag at
        // 32.
        var touches = Geometry.CirclesTouch(
            Ground(block, 0), block.Read<float>(12),
            Ground(block, 16), block.Read<float>(28));
        block.WriteFlag(32, touches);
    }

    /// <summary>What a buff adds to one value of its bearer. No skill is at hand here, so A, B and C count as 0.</summary>
    public void GetBuffValueC(Block block)
    {
        var key = block.Read<UnitAttribute>(4);
        var buff = new Rulebook(Library.Tables, Library.Log.Warning).Buff(block.Read<int>(0));
        // Bonuses with the same key add up: 5 and 3 give 8. An unknown buff gives 0.
        block.Write(8, buff?.Bonuses.Where(bonus => bonus.Key == key).Sum(bonus => bonus.Amount) ?? 0);
    }

    private static Vector2 Ground(Block block, int offset) => Geometry.Ground(block.Read<Vector3>(offset));
}
