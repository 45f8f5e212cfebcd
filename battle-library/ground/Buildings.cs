namespace GameCenterPlugin;

/// <summary>A building's corner cell and its quarter turns, laid out as the client has it.</summary>
internal readonly record struct GridTransform(Cell Corner, int Rotation);

/// <summary>A building, laid out as the client has it. The client counts these uids, apart from those of bodies.</summary>
internal readonly record struct BuildingData(ulong Uid, int Id, int Level, int Domain, GridTransform Transform);

/// <summary>The buildings of a ground. They stand in the way and do nothing else.</summary>
internal sealed class Buildings(Ground ground, Tables tables)
{
    private readonly Dictionary<ulong, (BuildingData Data, Footprint Footprint)> _standing = [];

    public BuildingData? Find(ulong uid) => _standing.TryGetValue(uid, out var building) ? building.Data : null;

    /// <summary>A building is never in its own way.</summary>
    public bool Fits(BuildingData building)
    {
        if (FootprintOf(building) is not { } footprint) return false;
        if (!_standing.TryGetValue(building.Uid, out var own)) return ground.IsFree(footprint);

        ground.Vacate(own.Footprint);
        var fits = ground.IsFree(footprint);
        ground.Occupy(own.Footprint);
        return fits;
    }

    /// <summary>The corner cell nearest to the wanted one at which the building fits.</summary>
    public Cell NearestPlace(BuildingData building)
    {
        var wanted = new Vector2(building.Transform.Corner.X, building.Transform.Corner.Y);
        var best = Cell.Outside;
        var shortest = float.PositiveInfinity;
        for (var y = 0; y < ground.CellsY; y++)
        {
            for (var x = 0; x < ground.CellsX; x++)
            {
                var distance = Vector2.DistanceSquared(wanted, new Vector2(x, y));
                var there = building.Transform with { Corner = new Cell(x, y) };
                if (distance >= shortest || !Fits(building with { Transform = there })) continue;

                best = there.Corner;
                shortest = distance;
            }
        }

        return best;
    }

    /// <summary>Puts a building down, or moves the one with its uid. False when it doesn't fit.</summary>
    public bool Place(BuildingData building)
    {
        if (!Fits(building) || FootprintOf(building) is not { } footprint) return false;

        if (_standing.TryGetValue(building.Uid, out var before)) ground.Vacate(before.Footprint);
        ground.Occupy(footprint);
        _standing[building.Uid] = (building, footprint);
        return true;
    }

    private Footprint? FootprintOf(BuildingData building)
    {
        if (building.Domain != 0 || tables.Find<CDatasetBuildingData>(building.Id) is not { } row) return null;

        var (corner, rotation) = building.Transform;
        return rotation is 0 or 2 ? new Footprint(corner, row.Size1, row.Size2) : new Footprint(corner, row.Size2, row.Size1);
    }
}
