/*
 * Turns purchases and pointer moves into requests to the simulation, and creates the view of a
 * building when CreateBuildingCS is called. A purchase looks for a place near the point, checks it
 * and only then adds the building's data. A drag starts in OnTouchDown, which stores the building
 * in _focusBuilding; OnTouchDrag requests each free place under the pointer, and OnTouchUp lets
 * go. ListenToPointers has to run first, as it connects these handlers and finds the raycaster
 * whose mask SetFocus changes.
 */
namespace LanternDrift.Client;

// Placing buildings and dragging them. The simulation decides on every place and then tells the views.
public sealed partial class World
{
    /// <summary>The uid of the next building that is bought.</summary>
    private static ulong _UID_Source = 1;

    private Building? _focusBuilding;
    private PointerRelay? _eventTrigger;
    private ScalePhysicsRaycaster? _raycaster;

    public enum RaycastLayers { Default = 0, Scene = 3, UI = 5, NoEvent = 6, Building = 7 }

    public static int MakeLayerMask(params ReadOnlySpan<RaycastLayers> layers)
    {
        // One bit per layer: Scene (3) and Building (7) give 8 + 128 = 136.
        var mask = 0;
        foreach (var layer in layers)
            mask |= 1 << (int)layer;

        return mask;
    }

    public static void SetObjLayer(SceneObject obj, int layer) =>
        obj.ForEachChild(each => { each.Layer = layer; }, includeParent: true);

    /// <summary>
    /// UI is added to whatever is asked for, so widgets keep getting events while a building is
    /// held. Without a raycaster the call does nothing.
    /// </summary>
    public void SetRaycastLayer(params ReadOnlySpan<RaycastLayers> layers) =>
        _raycaster?.EventMask = MakeLayerMask(layers) | MakeLayerMask(RaycastLayers.UI);

    /// <summary>While a building is held, the pointer sees only the ground, and dragging moves no camera.</summary>
    public void SetFocus(Building? building)
    {
        _focusBuilding = building;
        GodViewCameraEvent.Enable = building is null;
        if (building is null) SetRaycastLayer(RaycastLayers.Scene, RaycastLayers.Building);
        else SetRaycastLayer(RaycastLayers.Scene);
    }

    /// <summary>Places a bought building as near to the point as it fits.</summary>
    public void CreateBuildingOnCenter(int id, int lv, Vector3 position, int rotType)
    {
        if (GameDataManager.GetData<CDatasetBuildingData>(id) is not { } row) return;

        // Yields both the cell under the point (v1) and the index of its domain (v2).
        var under = GetDomainGridByPosC.DoInOut(this, position, default, 0);
        var domainIndex = under.v2;
        var uid = _UID_Source;
        // The level is 0 in the search and in the check; the real one goes along only with
        // AddBuildingData.
        var wanted = Describe(uid, id, 0, CornerAround(under.v1, row), rotType, domainIndex);
        var found = FindBuildingPlacePosC.DoInOut(this, new FindBuildingPlacePosCParam { data = wanted }).v0.pos;
        if (found.IsOut)
        {
            Log.Info("FindBuildingPlacePosC out");
        }
        else if (!CheckBuildingPlace(found, rotType, domainIndex, id, uid))
        {
            Log.Info("Building Blocked");
        }
        else
        {
            // Counted up only once a place is found and free, so a failed purchase leaves the
            // number for the next try.
            _UID_Source++;
            AddBuildingData(uid, id, lv, found, rotType, domainIndex);
        }
    }

    public bool CheckBuildingPlace(GridPosition position, int rotType, int domainIndex, int id, ulong uid)
    {
        var question = new CheckBuildingPlaceCParam { data = Describe(uid, id, 0, position, rotType, domainIndex) };
        return CheckBuildingPlaceC.DoInOut(this, question).v0.result != 0;
    }

    public void AddBuildingData(ulong uid, int id, int lv, GridPosition position, int rotType, int domainIndex) =>
        AddBuildingDataC.Do(this, Describe(uid, id, lv, position, rotType, domainIndex));

    public void CreateBuilding(ulong uid, int id, int lv, int domainIndex)
    {
        // An index outside the list gives null, and then no view is made.
        if (GetDomain(domainIndex) is not { } domain) return;

        var building = new SceneObject($"Building_{id}_{uid}", domain.SceneObject).Add<Building>();
        // Has to come before Setup, which binds the building to its data: SetGridTransform moves
        // the object only if it has a parent.
        building._Parent = domain;
        building.Setup(uid, id, lv);
    }

    private static BuildingDataParam Describe(ulong uid, int id, int lv, GridPosition position, int rotType, int domainIndex) =>
        new() { uid = uid, id = id, lv = lv, domainIndex = domainIndex, trans = GridTransform.New(position, rotType) };

    /// <summary>
    /// Whole division decides the side for even sizes: around cell 10, size 3 starts at 9 and
    /// covers 9 to 11, while size 2 starts at 9 and covers 9 and 10.
    /// </summary>
    private static GridPosition CornerAround(GridPosition middle, CDatasetBuildingData row) =>
        new(middle.x - row.Size1 / 2, middle.y - row.Size2 / 2);

    /// <summary>
    /// A static outlives the world, so it is reset for the next run to count from 1 again.
    /// </summary>
    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetBuildings() => _UID_Source = 1;

    private void CreateBuildingCS(nint ptr)
    {
        var data = ptr.ToStruct<BuildingDataParam>();
        CreateBuilding(data.uid, data.id, data.lv, data.domainIndex);
    }

    private void ListenToPointers()
    {
        _eventTrigger = SceneObject.Get<PointerRelay>();
        _eventTrigger?.AddEvent(PointerEvent.Click, OnClick);
        _eventTrigger?.AddEvent(PointerEvent.Press, OnTouchDown);
        _eventTrigger?.AddEvent(PointerEvent.DragBegin, OnTouchBeginDrag);
        _eventTrigger?.AddEvent(PointerEvent.Drag, OnTouchDrag);
        _eventTrigger?.AddEvent(PointerEvent.Release, OnTouchUp);

        // Found before the mask is set, because SetRaycastLayer skips a missing raycaster.
        _raycaster = Scenes.Find<ScalePhysicsRaycaster>();
        SetRaycastLayer(RaycastLayers.Scene, RaycastLayers.Building);
    }

    // These two do nothing, but taking their events makes the world the object that is clicked and dragged.
    private static void OnClick(Pointer pointer) { }

    private static void OnTouchBeginDrag(Pointer pointer) { }

    private void OnTouchDown(Pointer pointer)
    {
        // The pointer may be over a part of the model, so the building is looked up among the
        // parents. A second finger picks up nothing.
        if (Input.PointersDown <= 1 && pointer.Over?.GetInParents<Building>() is { } building) SetFocus(building);
    }

    private void OnTouchDrag(Pointer pointer)
    {
        // A second finger pauses the drag without ending it. A destroyed building has cleared its
        // _Parent and drops out here as well.
        if (Input.PointersDown > 1 || _focusBuilding is not { _Parent: { } domain, _ConstData: { } row } building) return;

        // Over the mist or a widget the pointer has no point on the ground.
        if (pointer.Over?.IsInside(SceneObject) != true) return;

        var cell = domain.GetGridByPos(pointer.WorldPoint);
        if (cell.IsOut) return;

        var target = CornerAround(cell, row);
        var rotType = building._GridTransform.rotType;
        var isFree = CheckBuildingPlace(target, rotType, domain._Index, building._ID, building._UID);
        Log.Info($"CheckBuildingPlace {(isFree ? "ok" : "fail")} {target.x} {target.y}");
        // Only the request goes out here; the view is not moved directly. Over a blocked cell
        // nothing is sent, so the building keeps its last free place.
        if (isFree) Building.SetGridTransformC.Do(building, GridTransform.New(target, rotType));
    }

    /// <summary>
    /// The release of any pointer ends the hold, and gives the camera and the building layer back.
    /// </summary>
    private void OnTouchUp(Pointer pointer) => SetFocus(null);
}
