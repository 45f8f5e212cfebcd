namespace LanternDrift.Client;

/// <summary>A grid on the ground with its middle at this object. What is free on it only the simulation knows.</summary>
public sealed partial class Domain
{
    /// <summary>Its place among the world's domains.</summary>
    public int _Index;

    public int _GridCountX = 42;
    public int _GridCountY = 42;

    private readonly List<SceneObject> _testCubes = [];

    public void Setup(int gridCountX, int gridCountY, sbyte[]? collision)
    {
        _GridCountX = gridCountX;
        _GridCountY = gridCountY;
        var data = new SetupData
        {
            centerPos = SceneObject.Position,
            rotY = Angles.Of(SceneObject.Rotation).Y,
            gridSize = World.GridSize,
            gridCountX = gridCountX,
            gridCountY = gridCountY,
        };
        SetupC.Do(this, data, NArray.CreateNArray(collision ?? []));
    }

    public GridPosition GetGridByPos(Vector3 position) => GetGridByPosC.DoInOut(this, position, default).v1;

    /// <summary>For developers: a cube on each blocked tile.</summary>
    public void ShowTileBlock()
    {
        foreach (var cube in _testCubes)
            cube.Destroy();

        _testCubes.Clear();
        ShowTileBlockC.Do(this);
    }

    private void CreateTestCubeCS(nint ptr)
    {
        var position = ptr.ToStruct<Vector3>();
        LoadFileManager.LoadAndInstantiate<SceneObject>(World.CubeAddress, SceneObject).Completed += cube =>
        {
            if (cube is null) return;
            _testCubes.Add(cube);
            cube.Active = true;
            cube.Position = position;
        };
    }
}
