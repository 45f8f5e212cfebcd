/*
 * Shows one creature of the simulation: Setup binds and places it and starts the loading, then
 * OnUpdate copies its state in each frame until it is dead. The model and the HP bar come later,
 * through TakeModel and TakeHPBar, so the code has to work while _animator and _fxHP are null.
 * UpdateDetail turns the size of the crowd into a skip count, which Animate uses from the next
 * frame on. After SetDead a timer destroys the object, while OnDisable hands over the waiting
 * numbers and OnDestroy takes the mob out of _Mobs.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>The view of a creature. In a crowd it animates less often and shows its simple figure; a boss never does.</summary>
public sealed partial class Mob
{
    /// <summary>Off in a pause, when no frames are to be counted as skipped.</summary>
    public static bool _EnableAnimator = true;

    /// <summary>
    /// Holds a mob from OnCreate to OnDestroy, so one that is still playing its death is in here
    /// too.
    /// </summary>
    public static readonly List<MobSortData> _Mobs = [];

    /// <summary>Seconds after a hit in which its animator skips no frame.</summary>
    private const float _hitTimeMax = 1 / 3f;

    private const float SlowestTurns = 0.5f;
    private const float FastestTurns = 1.5f;
    private const int UnitsPerCrowdLevel = 30;
    private const int SquadsSide = 0;

    /// <summary>How long a mob stays after its end when its animator has no state for dying.</summary>
    private const float UsualDeathSeconds = 1;

    /// <summary>The camera's shake when a boss falls.</summary>
    private const int BossFallShake = 2;

    public ulong _UID;
    public CDatasetMobData? _Data;

    private readonly DamageTextQueue _damageTextQueue = new();
    private readonly BuffEffects _buffFXs = new();
    private int _id;
    private Animator? _animator;
    private List<DetailLevels> _lods = [];
    private FX_HP? _fxHP;
    private bool _dead;
    private Vector3 _pos;
    private float _rotateY;
    /// <summary>
    /// Frames left out between two animated ones: with 2, one frame in three animates.
    /// </summary>
    private uint _animatorSkipFrame;
    private uint _animatorFrame;

    /// <summary>The seconds that the animator has skipped and must catch up.</summary>
    private float _animatorDelta;

    /// <summary>
    /// Seconds since the last hit, counted no further than about _hitTimeMax. It starts at 0, so a
    /// new mob skips no frames at first either.
    /// </summary>
    private float _hitTime;
    private Vector3 _damageTextPos = Actor._damageTextPos;

    /// <summary>The mob's id in the table.</summary>
    public int _ID => _id;

    public SceneObject? _ModelRoot { get; private set; }

    /// <summary>Turns a second, for a boss. The others snap.</summary>
    public float _RPS { get; private set; } = FastestTurns;

    public MobSortData? _MobSortData { get; private set; }

    private static bool IsHighLevel => MainSystem.Instance?._URP_LV == MainSystem.eURP_LV.eHigh;

    private bool IsBoss { get; set; }

    public void Setup(ulong uid, int id)
    {
        _UID = uid;
        _id = id;
        BindDataC.Do(this, uid);

        var place = GetTransformC.DoOut(this);
        MoveTo(place.v0);
        // Snaps even a boss, which would otherwise be seen turning from its default facing to this
        // one.
        SnapTo(place.v1);
        _ModelRoot ??= new SceneObject("ModelRoot", SceneObject);

        _Data = GameDataManager.GetData<CDatasetMobData>(id);
        if (_Data is not { } row)
        {
            Missing.Tell($"Mob ID 不存在 {id}");
            SceneObject.Destroy();
            return;
        }

        IsBoss = row.HPBarOrder > 0;
        // A wider mob turns more slowly: radius 2 gives 1.5 / 2 = 0.75 turns a second, radius 4
        // gives 0.375, which is raised to 0.5, and a radius below 1 stays at 1.5.
        if (GameDataManager.GetData<CDatasetAttributesData>(row.Attributes) is { } attributes)
            _RPS = Math.Clamp(FastestTurns / attributes.Radius, SlowestTurns, FastestTurns);

        // One draw sizes both the numbers' offset and the model, so that the numbers keep their
        // place relative to the body.
        var scale = float.Lerp(row.RandomMini, row.RandomMax, Random.Shared.NextSingle());
        _damageTextPos = Actor._damageTextPos * scale;
        LoadModel(row.Model, scale);

        if (IsBoss) UIBattle.AddBossHP(this);
        if (GetFactionC.DoOut(this).v0 == SquadsSide) FX_HP.LoadFor(SceneObject, TakeHPBar);
    }

    /// <inheritdoc cref="Actor.Value"/>
    public float Value(UnitAttribute valueType) => GetValueFloat(valueType, Actor.WithBuffs, 0);

    /// <param name="buff">0 for the value without buffs.</param>
    public float GetValueFloat(UnitAttribute valueType, int buff, float defaultValue)
    {
        // The default goes in through the same field from which the answer is read.
        var question = new Actor.GetValueFloatData { type = (int)valueType, buff = buff, value = defaultValue };
        return GetValueFloatC.DoInOut(this, question).v0.value;
    }

    public int GetValueInt(UnitAttribute valueType, int defaultValue) =>
        GetValueIntC.DoInOut(this, new Actor.GetValueIntData { type = (int)valueType, value = defaultValue }).v0.value;

    public ulong GetValueInt64(UnitAttribute valueType, ulong defaultValue) =>
        GetValueInt64C.DoInOut(this, new Actor.GetValueInt64Data { type = (int)valueType, value = defaultValue }).v0.value;

    public void ShowModel(bool show)
    {
        // While the root is hidden, OnUpdate stops after Follow: the mob still moves, but its
        // damage numbers wait in the queue.
        if (!IsBoss) _ModelRoot?.Active = show;
    }

    /// <summary>
    /// Tests the position alone, so a mob standing just outside the picture counts as unseen even
    /// if its edge shows. Without a camera only a boss passes.
    /// </summary>
    public bool IsInCamera() =>
        IsBoss || CameraController._Camera?.ToViewport(SceneObject.Position) is { X: >= 0 and <= 1, Y: >= 0 and <= 1, Z: >= 0 };

    public void SetDead(bool dead)
    {
        // OnUpdate calls this in each frame; the check lets the shake and the timer start once.
        if (dead == _dead) return;

        _dead = dead;
        if (IsBoss && dead) CameraController.Shake(BossFallShake);
        // Without an animator there is no death to play, so the mob goes at once.
        if (_animator is null)
        {
            SceneObject.Destroy();
            return;
        }

        // OnUpdate no longer reaches Animate for a dead mob, so an animator left off by a skipped
        // frame would never play the death.
        WakeAnimator(_animator);
        _animator.SetBool(Actor._DeathHash, dead);
        DestroyTimer.After(SceneObject, DeathSeconds(_animator));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _NativeUpdate = false;
        _MobSortData = new MobSortData { mob = this };
        _Mobs.Add(_MobSortData);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        SetDead(IsEndC.DoOut(this).v0 > 0);
        if (_dead) return;

        var isMoving = Follow();
        if (_ModelRoot is not { Active: true }) return;

        Animate(isMoving);
        _damageTextQueue.ShowNext(SceneObject, _damageTextPos);
        UpdateFXHP();
        UpdateDetail();
    }

    protected override void OnDisable()
    {
        // A parent that is hidden or leaving too has nobody to show them to.
        if (SceneObject.Parent is { IsActiveInHierarchy: true } parent)
            _damageTextQueue.HandOver(parent, SceneObject.Position + _damageTextPos);
    }

    protected override void OnDestroy()
    {
        _buffFXs.EndAll();
        _Mobs.Remove(_MobSortData!);
        _MobSortData = null;
        base.OnDestroy();
    }

    private static float DeathSeconds(Animator animator)
    {
        // The first state with "death" in its name decides, in upper or lower case.
        foreach (var state in animator.States)
        {
            if (state.Name.Contains("death", StringComparison.OrdinalIgnoreCase)) return state.Length;
        }

        return UsualDeathSeconds;
    }

    private static void WakeAnimator(Animator animator)
    {
        animator.Enabled = true;
        animator.Speed = 1;
    }

    private void LoadModel(string address, float scale)
    {
        // An empty address is no error: the mob goes on without a model, and nothing is told.
        if (address.Length == 0) return;

        if (!Assets.Exists(address))
        {
            TellFailure();
            return;
        }

        LoadFileManager.LoadAndInstantiate<SceneObject>(address, _ModelRoot).Completed += model =>
        {
            // The loader has discarded a model whose view has gone already.
            if (IsDestroyed) return;

            if (model is null) TellFailure();
            else if (ShootGameMain.Instance is null) model.Destroy();
            else TakeModel(model, scale);
        };

        void TellFailure() => Missing.Tell($"Load Mob({_id}) error : {address}");
    }

    private void TakeModel(SceneObject model, float scale)
    {
        // Multiplied, not set, to keep the prefab's own scale: 2 with a draw of 1.1 becomes 2.2.
        model.LocalScale *= scale;
        _animator = model.Get<Animator>();
        if (_animator is not null)
        {
            _animator.SetBool(Actor._FightHash, true);
            _animator.KeepStateWhileHidden = true;
            // Catches up on the action that PlaySkillActionCS kept while the model was loading;
            // only the latest one is kept.
            if (_nextSkillActionID != 0) PlaySkillAction(_animator, _nextSkillActionID);
            _nextSkillActionID = 0;
        }

        CastEnterBehaviorC.Do(this);
        _lods = model.GetAllInChildren<DetailLevels>(includeInactive: true);
        Actor.SetRealShadow(model, _lods, real: IsHighLevel);
    }

    private void TakeHPBar(FX_HP bar)
    {
        _fxHP = bar;
        bar.Setup(false);
        // Filled here because OnUpdate skips the bar while the model is hidden.
        UpdateFXHP();
    }

    /// <summary>Copies place and facing, and tells whether the mob walks.</summary>
    private bool Follow()
    {
        var place = GetTransformC.DoOut(this);
        if (!(place.v0 - _pos).IsNothing()) MoveTo(place.v0);

        if (_Data is { HPBarOrder: not 0 })
        {
            _rotateY = place.v1;
            // Called even when the yaw is unchanged, since a turn at _RPS can take several frames.
            Actor.SmoothRotate(SceneObject, _rotateY, _RPS);
        }
        else if (place.v1 != _rotateY)
        {
            SnapTo(place.v1);
        }

        return place.v2 != 0;
    }

    private void MoveTo(Vector3 position)
    {
        _pos = position;
        SceneObject.Position = position;
    }

    private void SnapTo(float yaw)
    {
        _rotateY = yaw;
        SceneObject.Rotation = Angles.Yaw(yaw);
    }

    private void Animate(bool isMoving)
    {
        if (_animator is null) return;

        _animator.SetInt(Actor._StateHash, isMoving ? 1 : 0);
        var seconds = Time.WorldDelta;
        // A frame without world time is not counted, and the division below needs seconds above 0.
        if (!_EnableAnimator || seconds == 0) return;

        _animatorFrame++;
        _animator.Enabled = _animatorFrame % (_animatorSkipFrame + 1) == 0 && IsInCamera();
        if (_animator.Enabled)
        {
            // Plays the skipped time in one go: after two skipped frames of 0.02 seconds, a third
            // gives (0.02 + 0.04) / 0.02 = 3. Time spent out of view is made up in the same way.
            _animator.Speed = (seconds + _animatorDelta) / seconds;
            _animatorDelta = 0;
        }
        else
        {
            _animatorDelta += seconds;
        }
    }

    private void UpdateFXHP() =>
        _fxHP?.SetValue(FX_HP.Share(Value(UnitAttribute.HP), Value(UnitAttribute.HPMax)), 0, 0);

    private void UpdateDetail()
    {
        if (_hitTime < _hitTimeMax) _hitTime += Time.WorldDelta;

        // Whole division over all children of the parent, this mob included: 29 give 0, 30 give 1,
        // 65 give 2.
        var crowdLevel = IsBoss ? 0 : (SceneObject.Parent?.Children.Count ?? 0) / UnitsPerCrowdLevel;
        // This spares only the animator; the crowd still lowers the detail below, even on the high
        // level.
        var skipsNothing = _hitTime < _hitTimeMax || IsHighLevel;
        _animatorSkipFrame = skipsNothing ? 0 : (uint)crowdLevel;

        foreach (var group in _lods)
        {
            // Capped at the group's own last level: crowd level 5 on a group that ends at 2 forces
            // 2.
            if (group.Heights.Length > 0) group.Forced = Math.Min(crowdLevel, LODGroupExt.GetMaxLOD(group));
        }
    }

    /// <summary>
    /// A class, so _Mobs and _MobSortData share one object, and a distance written through either
    /// is seen through both.
    /// </summary>
    public sealed class MobSortData
    {
        public required Mob mob;

        /// <summary>The squared distance on the ground from the camera's pivot.</summary>
        public float disToPlayer;
    }
}
