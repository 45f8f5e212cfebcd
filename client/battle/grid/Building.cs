/*
 * Ties one building of the simulation to its scene object, model and data row. World sets _Parent
 * and then calls Setup, which binds the uid and starts loading the model of the level.
 * SetGridTransform turns a grid place into a position below the domain, and the pointer handlers
 * in World read _Parent, _ConstData and _GridTransform to drag it.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>The view of a building. Its object stands at the corner of its footprint, and moves only when told to.</summary>
public sealed partial class Building
{
    /// <summary>
    /// Levels have to stay below 100: id 12 at level 3 gives key 1203, but level 100 would give
    /// 1300, the key of id 13 at level 0.
    /// </summary>
    private const int LevelsPerBuilding = 100;
    private const float ColliderHeight = 0.5f;

    public int _ID;
    public ulong _UID;
    public int _BuildingType;
    public int _Dummy;
    public Domain? _Parent;
    public GridTransform _GridTransform;
    public CDatasetBuildingData? _ConstData;

    private SceneObject? _model;

    public enum ConnectType { None, ConnectBlock, Tile, RotateObject, LinkingTile, LinkingBlock }

    public SceneObject? _Model => _model;

    /// <summary>The footprint as it is turned.</summary>
    public GridSize _GridSize
    {
        get
        {
            if (_ConstData is not { } row) return GridSize.one;
            // A quarter turn swaps the sides: a 2 by 3 row reads as 3 by 2 for rotType 1.
            return _GridTransform.rotType is 0 or 2 ? new GridSize(row.Size1, row.Size2) : new GridSize(row.Size2, row.Size1);
        }
    }

    /// <summary>The key of a level's row.</summary>
    public static int GetBuildingLVID(int id, int lv) => id * LevelsPerBuilding + lv;

    public void Setup(ulong uid, int id, int lv)
    {
        _UID = uid;
        _ID = id;
        _ConstData = GameDataManager.GetData<CDatasetBuildingData>(id);
        BindBuildingDataC.Do(this, uid);

        if (GameDataManager.GetData<CDatasetBuilding_lvData>(GetBuildingLVID(id, lv)) is { } level)
            LoadFileManager.LoadAndInstantiate<SceneObject>(level.Prefab, SceneObject).Completed += TakeModel;
    }

    public void SetGridTransform(GridTransform place)
    {
        _GridTransform = place;
        // Without a domain the place is only remembered and the object stays where it is.
        if (_Parent is not { } domain) return;

        // Dividing by 2f keeps the half cell of odd counts: with 5 cells, x = 0 lies at -2.5 cells
        // from the middle.
        var fromMiddle = new Vector3(place.x - domain._GridCountX / 2f, 0, place.y - domain._GridCountY / 2f);
        SceneObject.LocalPosition = fromMiddle * World.GridSize;
    }

    protected override void OnDestroy()
    {
        _Parent = null;
        base.OnDestroy();
    }

    private void TakeModel(SceneObject? model)
    {
        if (model is null) return;

        _model = model;
        if (_ConstData is { } row)
        {
            model.LocalPosition = new Vector3(row.Size1, 0, row.Size2) * World.GridSize / 2;
            if (model.Get<Collider>() is null) model.Add<Collider>().Size = new Vector3(row.Size1, ColliderHeight, row.Size2);
        }

        // Has to wait for the model, because a layer set earlier would not reach children that
        // arrive later.
        World.SetObjLayer(SceneObject, (int)World.RaycastLayers.Building);
    }

    private void SetGridTransformCS(nint ptr)
    {
        SetGridTransform(ptr.ToStruct<GridTransform>());
        Log.Info($"SetGridTransformCS {_GridTransform.x} {_GridTransform.y}");
    }

    private void DestroySelfCS(nint ptr) => SceneObject.Destroy();
}
