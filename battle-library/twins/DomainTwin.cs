/*
 * Takes a grid's description from the client, builds a Ground from it and answers questions about
 * cells and tiles. SetupC has to come first: until it accepts a description, `_ground` is null,
 * every position counts as outside and ShowTileBlockC posts nothing.
 */
using System.Runtime.InteropServices;

namespace GameCenterPlugin;

/// <summary>A grid of the scene. Battles are fought on the first; any other only knows its cells.</summary>
internal sealed class DomainTwin : Twin
{
    private const int MostCellsAcross = 256;
    private const float SmallestCell = 0.1f;
    private const float LargestCell = 100;

    private Ground? _ground;

    public void SetupC(Block block)
    {
        var centre = block.Read<Vector3>(0);
        var yaw = block.Read<float>(12);
        var cellSize = block.Read<float>(16);
        var cellsX = block.Read<int>(20);
        var cellsY = block.Read<int>(24);

        // A NaN or an infinity in any coordinate or in the yaw makes the sum non-finite, so one
        // test covers them all. A NaN cell size fails its range. The upper limits keep `cellsX *
        // cellsY` at 65,536 or less. A refusal returns before `_ground` is assigned, so an earlier
        // ground stays.
        var isSound = float.IsFinite(centre.LengthSquared() + yaw)
            && cellSize is >= SmallestCell and <= LargestCell
            && cellsX is > 0 and <= MostCellsAcross
            && cellsY is > 0 and <= MostCellsAcross;
        if (!isSound)
        {
            Library.Log.Warning($"A ground of {cellsX} by {cellsY} cells of size {cellSize} at {centre} was refused");
            return;
        }

        var levels = MemoryMarshal.Cast<byte, sbyte>(block.ReadBytes(28));
        _ground = new Ground(Frame.At(centre, yaw), cellSize, cellsX, cellsY, levels);
        if (!levels.IsEmpty && levels.Length != cellsX * cellsY && levels.Length != _ground.TileCount)
            Library.Log.Warning($"{levels.Length} bytes fit neither the cells nor the tiles of the ground, which stays free");

        // A missing "_Index" counts as 0.
        if (Library.Client.GetInt(this, "_Index", fallback: 0) == 0) Library.World?.Lay(_ground);
    }

    public void GetGridByPosC(Block block) =>
        block.Write(12, _ground?.CellUnder(_ground.Frame.PointFromWorld(block.Read<Vector3>(0))) ?? Cell.Outside);

    public void ShowTileBlockC(Block _)
    {
        if (_ground is not { } ground) return;

        for (var number = 0; number < ground.TileCount; number++)
        {
            if (ground.IsFree(number)) continue;

            var middle = ground.Frame.PointToWorld(ground.MiddleOf(ground.TileOf(number)));
            Library.World?.Courier.Post(this, "CreateTestCubeCS", middle);
        }
    }
}
