namespace GameCenterPlugin;

/// <summary>The view of a building never moves by itself: it is told where it stands.</summary>
internal sealed class BuildingTwin : Twin
{
    private WorldTwin? _world;
    private ulong _uid;

    private World.BuildingDataParam? Building => _world?.Buildings?.Find(_uid);

    public void BindBuildingDataC(Block block)
    {
        _world = Library.World;
        _uid = block.Read<ulong>(0);
        if (Building is { } building) _world!.Courier.Post(this, "SetGridTransformCS", building.trans);
        else _world?.Courier.Post(this, "DestroySelfCS", 0);
    }

    public void SetGridTransformC(Block block)
    {
        var transform = block.Read<GridTransform>(0);
        if (Building is { } building && _world!.Buildings!.Place(building with { trans = transform }))
            _world.Courier.Post(this, "SetGridTransformCS", transform);
    }
}
