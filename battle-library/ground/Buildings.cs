namespace GameCenterPlugin;

/// <summary>The buildings of a ground. They stand in the way and do nothing else.</summary>
internal sealed class Buildings(Ground ground, Tables tables)
{
    private readonly Dictionary<ulong, (World.BuildingDataParam Data, Footprint Footprint)> _standing = [];

    public World.BuildingDataParam? Find(ulong uid) => _standing.TryGetValue(uid, out var building) ? building.Data : null;

    /// <summary>A building is never in its own way.</summary>
    public bool Fits(World.BuildingDataParam building)
    {
        if (FootprintOf(building) is not { } footprint) return false;
        if (!_standing.TryGetValue(building.uid, out var own)) return ground.IsFree(footprint);

        ground.Vacate(own.Footprint);
        var fits = ground.IsFree(footprint);
        ground.Occupy(own.Footprint);
        return fits;
    }

    /// <summary>The corner cell nearest to the wanted one at which the building fits.</summary>
    public Cell NearestPlace(World.BuildingDataParam building)
    {
        var wanted = new Vector2(building.trans.x, building.trans.y);
        var best = Cell.Outside;
        var shortest = float.PositiveInfinity;
        for (var y = 0; y < ground.CellsY; y++)
        {
            for (var x = 0; x < ground.CellsX; x++)
            {
                var distance = Vector2.DistanceSquared(wanted, new Vector2(x, y));
                var there = building.trans with { x = x, y = y };
                if (distance >= shortest || !Fits(building with { trans = there })) continue;

                best = new Cell(x, y);
                shortest = distance;
            }
        }

        return best;
    }

    /// <summary>Puts a building down, or moves the one with its uid. False when it doesn't fit.</summary>
    public bool Place(World.BuildingDataParam building)
    {
        if (!Fits(building) || FootprintOf(building) is not { } footprint) return false;

        if (_standing.TryGetValue(building.uid, out var before)) ground.Vacate(before.Footprint);
        ground.Occupy(footprint);
        _standing[building.uid] = (building, footprint);
        return true;
    }

    private Footprint? FootprintOf(World.BuildingDataParam building)
    {
        if (building.domainIndex != 0 || tables.Find<CDatasetBuildingData>(building.id) is not { } row) return null;

        var corner = new Cell(building.trans.x, building.trans.y);
        var isTurnedSideways = building.trans.rotType is not (0 or 2);
        return isTurnedSideways ? new Footprint(corner, row.Size2, row.Size1) : new Footprint(corner, row.Size1, row.Size2);
    }
}
