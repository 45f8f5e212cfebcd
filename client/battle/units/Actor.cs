/*
 * Mirrors a simulated unit in the scene. Setup binds the view to its uid, places it and starts
 * loading the model, circle, health bar and aim marker, whose callbacks fill the nullable fields
 * later. From then on, OnUpdate reads health and place from the simulation and passes them to the
 * animator and the marks. The static part keeps the list of members, the count of loading models
 * and the animator switch that applies to present and future models.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>The view of a squad member. It copies place and health from the simulation and plays what that reports.</summary>
public sealed partial class Actor
{
    public const int _UnitLayer = 8;
    public const int _FXLayer = 9;

    public static readonly int _DeathHash = Animator.Id("Death");
    public static readonly int _StateHash = Animator.Id("State");
    public static readonly int _WalkDirBlendXHash = Animator.Id("WalkDirBlendX");
    public static readonly int _WalkDirBlendYHash = Animator.Id("WalkDirBlendY");
    public static readonly int _FightHash = Animator.Id("Fight");
    public static readonly int _ShakeHash = Animator.Id("Shake");
    public static readonly int _HitEmissionHash = Animator.Id("HitEmission");
    public static readonly int _SkillHash = Animator.Id("Skill");
    public static readonly int _UseSkillHash = Animator.Id("UseSkill");

    /// <summary>For developers: members who join from now on take no damage.</summary>
    public static bool _GodMode;

    /// <summary>The buff flag that asks for a value with its buffs.</summary>
    internal const int WithBuffs = 1;

    internal static readonly Vector3 _damageTextPos = new(0, 1.5f, 0);

    private const string CircleAddress = "AddressableBundle/model/fx/UI/fx_UIdirection.prefab";
    private const string AimAddress = "AddressableBundle/model/fx/character/role/common/EG_000050R.prefab";
    private const float TurnsPerSecond = 1.5f;
    /// <summary>
    /// So large that a turn ends in one step: a frame of 0.02 seconds allows 7200 degrees.
    /// </summary>
    private const float TurnsPerSecondAiming = 1000;

    /// <summary>The animator's state in which the two blend values choose the walk.</summary>
    private const int BlendedWalk = 2;

    private static readonly Color _circleColor = new(0, 1, 0);
    private static readonly Vector3 _circleAngles = new(90, 0, 180);
    private static readonly OrderedDictionary<ulong, Actor> _actors = [];
    /// <summary>
    /// Models requested whose load has not reported back yet, be it with success or failure.
    /// </summary>
    private static int _loadingModelCounter;
    private static Action? _onLoadingModelFinish;
    private static bool _enableAnimator = true;

    private readonly DamageTextQueue _damageTextQueue = new();
    private readonly BuffEffects _buffFXs = new();
    private ulong _uid;
    private int _id;
    private CDatasetActorData? _data;
    private Animator? _animator;
    private SceneObject? _cameraTarget;
    private FX_HP? _fxHP;
    private SceneObject? _circleFX;
    private SceneObject? _aimFX;
    /// <summary>
    /// Health as UpdateDeath last saw it, so it can lag behind HasHealth until the next step.
    /// </summary>
    private bool _dead;

    /// <summary>By uid, in the order in which they joined.</summary>
    public static OrderedDictionary<ulong, Actor> _Actors => _actors;

    /// <summary>Asks the simulation, since a view notices a fall only in its own step.</summary>
    public static bool IsWholeSquadDown
    {
        // An empty squad does not count as down. One member with health is enough for false.
        get
        {
            foreach (var actor in _actors.Values)
            {
                if (actor.HasHealth) return false;
            }

            return _actors.Count > 0;
        }
    }

    public ulong _UID => _uid;

    /// <summary>The actor's id in the table.</summary>
    public int _ID => _id;

    public bool _Dead => _dead;

    /// <summary>
    /// A unit that the simulation has forgotten reads as 0 and so counts as fallen.
    /// </summary>
    private bool HasHealth => Value(UnitAttribute.HP) != 0;

    /// <summary>
    /// If several members share a table id, the one who joined first is found. Null if there is
    /// none.
    /// </summary>
    public static Actor? FindByID(int id)
    {
        foreach (var actor in _actors.Values)
        {
            if (actor._id == id) return actor;
        }

        return null;
    }

    /// <summary>Calls back once, when no actor's model is loading any more; at once if none is.</summary>
    public static void AddLoadingModelEvent(Action callback)
    {
        // Added before the count is checked, so the same list serves both the immediate call and
        // the wait for the last model.
        _onLoadingModelFinish += callback;
        if (_loadingModelCounter == 0) ActionTool.DoOnce(ref _onLoadingModelFinish);
    }

    public static void EnableAnimator(bool on)
    {
        // Remembered for models that are still loading. TakeModel applies it when they arrive.
        _enableAnimator = on;
        foreach (var actor in _actors.Values)
            actor._animator?.Enabled = on;
    }

    /// <summary>Turns the unit's front towards the yaw, at most so many turns a second.</summary>
    public static void SmoothRotate(SceneObject unit, float yaw, float rps)
    {
        var left = Angles.Between(Angles.YawOfRight(unit.Right), yaw);
        // In degrees: 1.5 turns a second and a frame of 0.02 seconds allow 10.8. With 90 left, the
        // unit turns by 10.8; with 5 left, by 5.
        var most = Time.WorldDelta * 360 * rps;
        // Normalized because rounding errors would otherwise pile up over many small turns.
        unit.Rotation = Quaternion.Normalize(Angles.Yaw(Math.Clamp(left, -most, most)) * unit.Rotation);
    }

    /// <summary>Switches between a model's long shadow and its flat one.</summary>
    public static void SetRealShadow(SceneObject? modelObj, IReadOnlyList<DetailLevels?>? lodGroups, bool real)
    {
        if (modelObj.IsNull())
        {
            Log.Error("SetRealShadow modelObj is null");
            return;
        }

        modelObj.Find("shadow_plane")?.Active = !real;
        // Without any detail groups, null or empty, the figures directly below the model get the
        // setting.
        if (lodGroups is not [_, ..])
        {
            foreach (var child in modelObj.Children)
                child.Get<FigureView>()?.CastsShadow = real;

            return;
        }

        foreach (var group in lodGroups)
        {
            // A null entry is only reported, and the other groups are still set. Hidden parts are
            // included, since another level may show them later.
            if (group.IsNull()) Log.Warn($"lodGroup is null {modelObj.Name}");
            else group.SceneObject.GetAllInChildren<Drawable>(includeInactive: true).ForEach(part => part.CastsShadow = real);
        }
    }

    /// <summary>
    /// The callback runs only if the circle has loaded, and after scale and colour are set.
    /// </summary>
    public static void SetupUnitCircle(SceneObject unit, Color color, float scale, Action<SceneObject> callback) =>
        LoadFileManager.LoadAndInstantiate<SceneObject>(CircleAddress, unit).Completed += circle =>
        {
            if (circle is null) return;
            circle.LocalScale = new Vector3(scale);
            circle.GetInChildren<Drawable>()?.Color = color;
            callback(circle);
        };

    public static void SetLayer(SceneObject obj, int layer) => World.SetObjLayer(obj, layer);

    public void Setup(ulong uid, int id)
    {
        _uid = uid;
        _id = id;
        // Must come first: the calls below hand over just the view, not the uid.
        BindDataC.Do(this, uid);
        // A view already listed under this uid is replaced, which is why OnDestroy checks before
        // it removes.
        _actors[uid] = this;
        SetWeapon();

        var place = GetTransformC.DoOut(this);
        SceneObject.Position = place.v0;
        SceneObject.Rotation = Angles.Yaw(place.v1);
        // Needed before SetLeader, which gives it to the camera to follow.
        _cameraTarget = new SceneObject("CameraTarget", SceneObject) { LocalPosition = Vector3.UnitY };
        var modelRoot = new SceneObject("ModelRoot", SceneObject);

        // Circle, bar and animator are still missing here, so no marks or leader effect appear
        // yet. The loading callbacks compare with MyActor themselves.
        SetLeader();
        if (_GodMode) SetGodModeC.Do(this, 1);
        UIBattle.Instance?.AddActor(this);

        _data = GameDataManager.GetData<CDatasetActorData>(id);
        // Without a table row the view stays listed and goes on following the simulation, but gets
        // no model and no marks.
        if (_data is not { } row) return;

        LoadModel(row.Model, modelRoot);
        LoadMarks();
    }

    /// <summary>With its buffs, and 0 for one that the simulation has forgotten.</summary>
    public float Value(UnitAttribute valueType) => GetValueFloat(valueType, WithBuffs, 0);

    /// <param name="buff">0 for the value without buffs.</param>
    public float GetValueFloat(UnitAttribute valueType, int buff, float defaultValue) =>
        GetValueFloatC.DoInOut(this, new GetValueFloatData { type = (int)valueType, buff = buff, value = defaultValue }).v0.value;

    /// <summary>
    /// The default travels in the struct's value field, and the answer is read back from the same
    /// field.
    /// </summary>
    public int GetValueInt(UnitAttribute valueType, int defaultValue) =>
        GetValueIntC.DoInOut(this, new GetValueIntData { type = (int)valueType, value = defaultValue }).v0.value;

    public ulong GetValueInt64(UnitAttribute valueType, ulong defaultValue) =>
        GetValueInt64C.DoInOut(this, new GetValueInt64Data { type = (int)valueType, value = defaultValue }).v0.value;

    protected override void OnCreate()
    {
        base.OnCreate();
        _NativeUpdate = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Runs before Follow, because a fall switches the aim marker off and Follow picks its
        // turning speed by that marker.
        UpdateDeath();
        Follow();
        _damageTextQueue.ShowNext(SceneObject, _damageTextPos);
        UpdateFXHP();
    }

    protected override void OnDestroy()
    {
        if (MyActor == this) MyActor = null;
        // Another view may have taken over the uid since, and its entry must stay.
        if (_actors.GetValueOrDefault(_uid) == this) _actors.Remove(_uid);
        _buffFXs.EndAll();
        base.OnDestroy();
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _GodMode = false;
        // A load cut off by quitting would otherwise keep the count above 0, and callbacks of the
        // next run would wait for ever.
        _loadingModelCounter = 0;
        _onLoadingModelFinish = null;
    }

    private static void SetWalk(Animator animator, float ahead, float left)
    {
        animator.SetInt(_StateHash, BlendedWalk);
        animator.SetFloat(_WalkDirBlendXHash, ahead);
        animator.SetFloat(_WalkDirBlendYHash, left);
    }

    private void SetWeapon()
    {
        // Arsenals are kept by table id, not by uid. A unit without one gets no weapon here.
        if (!LogicWorld.Instance._ActorArsenals.TryGetValue(_id, out var arsenal)) return;
        foreach (var weapon in arsenal)
            SetWeaponC.Do(this, weapon.Value);
    }

    private void LoadModel(string address, SceneObject modelRoot)
    {
        // Counted before the load starts, so that one which completes at once ends at 0 and not
        // below.
        _loadingModelCounter++;
        LoadFileManager.LoadAndInstantiate<SceneObject>(address, modelRoot).Completed += model =>
        {
            // Comes before the exits below, so a failed or unwanted load cannot block those who
            // wait. They are called before this last model is taken over.
            if (--_loadingModelCounter == 0) ActionTool.DoOnce(ref _onLoadingModelFinish);

            // The loader has discarded a model whose view has gone with the scene.
            if (IsDestroyed) return;

            if (model is null) Log.Error($"Load Actor error : {address}");
            else if (ShootGameMain.Instance is null) model.Destroy();
            else TakeModel(model);
        };
    }

    private void TakeModel(SceneObject model)
    {
        _animator = model.Get<Animator>();
        if (_animator is not null)
        {
            _animator.SetBool(_FightHash, true);
            // Catches up with a fall that happened while the model was loading, when there was no
            // animator to tell.
            _animator.SetBool(_DeathHash, _dead);
            _animator.Enabled = _enableAnimator;
            _animator.KeepStateWhileHidden = true;
        }

        // Only the high and middle settings get the long shadow. Without a MainSystem the flat one
        // is used.
        SetRealShadow(model, null, real: MainSystem.Instance?._URP_LV is MainSystem.eURP_LV.eHigh or MainSystem.eURP_LV.eMiddle);

        // Its entrance shows it again.
        model.Active = false;
        // Follows the hiding, because the entrance can lead to PlaySkillActionCS, which shows the
        // model. Hiding it afterwards would undo that.
        CastEnterBehaviorC.Do(this);
    }

    private void LoadMarks()
    {
        // The scale is the diameter: a radius of 0.5 gives 1. It is read now, not when the circle
        // arrives.
        SetupUnitCircle(SceneObject, _circleColor, 2 * Value(UnitAttribute.Radius), circle =>
        {
            _circleFX = circle;
            // The leader may have changed during the load, so this is asked on arrival.
            circle.Active = MyActor == this;
            if (circle.Children is [var first, ..]) first.LocalAngles = _circleAngles;
        });

        FX_HP.LoadFor(SceneObject, bar =>
        {
            _fxHP = bar;
            bar.Setup(MyActor == this);
            // Fills the bar at once instead of leaving it unset until the next update.
            UpdateFXHP();
        });

        LoadFileManager.LoadAndInstantiate<SceneObject>(AimAddress, SceneObject).Completed += marker =>
        {
            // Stays null after a failed load, which Follow takes as not aiming.
            _aimFX = marker;
            marker?.Active = false;
            marker?.LocalRotation = Quaternion.Identity;
        };
    }

    private void UpdateDeath()
    {
        var dead = !HasHealth;
        // Only a change goes further, in either direction: when health rises from 0 to 30, the
        // death flag is cleared and a leader's circle returns.
        if (dead == _dead) return;

        _dead = dead;
        _animator?.SetBool(_DeathHash, dead);
        _circleFX?.Active = MyActor == this && !dead;
        if (dead) _aimFX?.Active = false;
    }

    private void Follow()
    {
        var place = GetTransformC.DoOut(this);
        var position = place.v0;
        var isIdle = place.v2 == 0;
        SmoothRotate(SceneObject, place.v1, _aimFX is { Active: true } ? TurnsPerSecondAiming : TurnsPerSecond);

        // Has to be taken before the position is overwritten. Levelled, so that a change of height
        // alone is no walk.
        var way = (position - SceneObject.Position).Level().Direction();
        SceneObject.Position = position;
        if (_animator is null) return;

        if (!way.IsNothing())
        {
            // Turning back by the unit's own yaw gives the way as the unit sees it, with X ahead
            // and Z to its left. A unit that walks straight ahead gets X 1 and Z 0, whatever its
            // yaw.
            var seen = way.TurnedBy(-Angles.YawOfRight(SceneObject.Right));
            // A negative Z becomes a full -1, while a positive one stays: -0.3 gives -1, but 0.3
            // gives 0.3.
            SetWalk(_animator, seen.X, seen.Z < 0 ? -1 : seen.Z);
            if (_circleFX is { Active: true }) _circleFX.Rotation = Angles.LookAlong(way);
        }
        else if (isIdle)
        {
            // Reached only if the simulation also calls the unit idle. A frame without movement in
            // the middle of a walk keeps the last blend, so the legs do not stutter.
            SetWalk(_animator, 0, 0);
        }
    }

    private void UpdateFXHP()
    {
        // The bar loads later than the first updates, and may never arrive.
        if (_fxHP is null) return;

        var health = FX_HP.Share(Value(UnitAttribute.HP), Value(UnitAttribute.HPMax));
        var cast = GetMainWeaponCastTimeC.DoOut(this);
        _fxHP.SetValue(health, FX_HP.Share(cast.v0, cast.v1), 0);

        // Who is down leaves the ground, and an empty bar would hang there alone.
        _fxHP.SceneObject.Active = health > 0;
    }
}
