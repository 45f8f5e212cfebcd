using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

// The ground as a grid of cells, each of which is split into tiles.
public sealed partial class World
{
    public const string CubeAddress = "AddressableBundle/Default/Objs/Cube.prefab";

    private const int _tilesPerGrid = 4;
    private const int _tileScale = 2;
    private const int TilesPerCell = _tilesPerGrid / _tileScale;

    /// <summary>A tile that stops units but no shots.</summary>
    private const sbyte LowWall = 1;

    /// <summary>How many tiles to each side the preview of heights shows.</summary>
    private const int PreviewReach = 40;

    private const float PreviewFloor = -2;
    private const float PreviewLift = 0.01f;
    private const float PreviewColumnWidth = 0.1f;

    /// <summary>A cell's side in the world.</summary>
    [Bound] public float _GridSize = 1;

    /// <summary>Cells along each side of a block.</summary>
    [Bound] public int _BlockGridCountXY = 20;

    [Bound] public int _BlockCountX = 1;
    [Bound] public int _BlockCountY = 1;

    private readonly List<Domain> _domains = [];

    /// <summary>The first domain's tiles, row by row along x. Without it they are taken from the terrain.</summary>
    [Bound] private sbyte[]? _collidionData;

    private SceneObject? _previewHeightRoot;

    public static float GridSize => Instance?._GridSize ?? 1;

    public int CellsX => _BlockGridCountXY * _BlockCountX;

    public int CellsY => _BlockGridCountXY * _BlockCountY;

    public Domain? GetDomain(int index) => _domains.ElementAtOrDefault(index);

    /// <summary>A column on each tile around the point, as high as the simulation has it. Again removes them.</summary>
    public void PreviewHeight(Vector3 position)
    {
        if (_previewHeightRoot is not null)
        {
            _previewHeightRoot.Destroy();
            _previewHeightRoot = null;
            return;
        }

        _previewHeightRoot = new SceneObject("PreviewHeightRoot", SceneObject);
        var middle = GetTileGridByPosC.DoInOut(this, position, default).v1;
        if (middle.IsOut)
        {
            Log.Error("Preview Height Out");
            return;
        }

        // One load, then copies: a load for each tile would hold up all others for many seconds.
        var root = _previewHeightRoot;
        LoadFileManager.LoadAndInstantiate<SceneObject>(CubeAddress, root).Completed += cube =>
        {
            if (cube is not null) PreviewTilesAround(middle, cube, root);
        };
    }

    private void PreviewTilesAround(GridPosition middle, SceneObject cube, SceneObject root)
    {
        var endX = Math.Min(middle.x + PreviewReach, CellsX * TilesPerCell);
        var endY = Math.Min(middle.y + PreviewReach, CellsY * TilesPerCell);
        for (var y = Math.Max(0, middle.y - PreviewReach); y < endY; y++)
        {
            for (var x = Math.Max(0, middle.x - PreviewReach); x < endX; x++)
                PreviewTile(new GridPosition(x, y), cube.Copy(root));
        }
    }

    private void PreviewTile(GridPosition tile, SceneObject column)
    {
        var height = GetHeightC.DoInOut(this, tile, 0).v1 + PreviewLift - PreviewFloor;
        column.LocalPosition = MiddleOf(tile) with { Y = PreviewFloor + height / 2 };
        column.LocalScale = new Vector3(PreviewColumnWidth, height, PreviewColumnWidth);
        column.Active = true;
    }

    private Vector3 MiddleOf(GridPosition tile)
    {
        var inCells = new Vector3(tile.x + 0.5f, 0, tile.y + 0.5f) / TilesPerCell;
        return (inCells - new Vector3(CellsX, 0, CellsY) / 2) * _GridSize;
    }

    private void FindDomains()
    {
        foreach (var child in SceneObject.Children)
        {
            if (child.Get<Domain>() is not { } domain) continue;
            domain._Index = _domains.Count;
            _domains.Add(domain);
        }
    }

    private void SetupFirstDomain()
    {
        if (GetDomain(0) is { } domain)
            domain.Setup(CellsX, CellsY, _collidionData is [_, ..] ? _collidionData : CollisionOfTerrain(domain));

        _collidionData = null;
    }

    private sbyte[]? CollisionOfTerrain(Domain domain)
    {
        if (_blockRoot?.GetInChildren<PlaceView>() is not { } terrain) return null;

        var rowLength = CellsX * TilesPerCell;
        var tiles = new sbyte[rowLength * CellsY * TilesPerCell];
        for (var i = 0; i < tiles.Length; i++)
        {
            var middle = MiddleOf(new GridPosition(i % rowLength, i / rowLength));
            if (!terrain.IsFree(domain.SceneObject.ToWorld(middle))) tiles[i] = LowWall;
        }

        return tiles;
    }
}
