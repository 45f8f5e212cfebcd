using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>The view of a shot, an area or a pickup. A collected pickup hands its experience to an orb that flies on.</summary>
public sealed partial class Bullet
{
    /// <summary>For developers: whether the console has the bullets shown.</summary>
    public static bool _ShowModel = true;

    private const float HiddenSeconds = 5;

    private static bool _showParticle = true;

    public ulong _UID;

    private SceneObject? _model;

    /// <summary>No model is on its way, because it has come, has failed, or there is none.</summary>
    private bool _loadFinish;

    private bool _end;
    private Vector3 _pos;
    private float _rotateY;
    private CDatasetBulletData? _data;

    /// <summary>For developers: the particles of all bullets, also of those to come.</summary>
    public static bool _ShowParticle
    {
        get => _showParticle;
        set
        {
            _showParticle = value;
            World.Instance?._BulletRoot.GetAllInChildren<Bullet>().ForEach(bullet => bullet.ShowParticle(value));
        }
    }

    /// <summary>The bullet's id in the table.</summary>
    public int _ID { get; set; }

    public CDatasetBulletData? Row => _data;

    /// <summary>Hides the object at once and destroys it later.</summary>
    public static void DestroyUnit(SceneObject unit)
    {
        unit.Active = false;
        unit.Destroy(HiddenSeconds);
    }

    public void Setup(ulong uid, int id)
    {
        _UID = uid;
        _ID = id;
        BindDataC.Do(this, uid);
        Follow();

        var modelRoot = new SceneObject("ModelRoot", SceneObject);
        _data = GameDataManager.GetData<CDatasetBulletData>(id);
        if (_data?.Model.Text is { Length: > 0 } address && Missing.IsThere(address))
            LoadFileManager.LoadAndInstantiate<SceneObject>(address, modelRoot).Completed += TakeModel;
        else
            _loadFinish = true;
    }

    /// <summary>Its effects count as particles too, since most of a bullet's sparks are those.</summary>
    public void ShowParticle(bool show)
    {
        _model?.GetAllInChildren<Particles>(includeInactive: true).ForEach(particles => particles.Playing = show);
        _model?.GetAllInChildren<EffectView>(includeInactive: true).ForEach(effect => effect.Enabled = show);
    }

    internal void OnHitCollisionEndCS(nint ptr)
    {
        if (_data is { HitFX: not 0 and var effect })
            World.CreateFX(effect, SceneObject.Position - CameraController.Forward, SceneObject.Rotation);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _NativeUpdate = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_end) return;

        _end = IsEndC.DoOut(this).v0 > 0;
        if (!_end) Follow();
        else if (_loadFinish) Finish();
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _ShowModel = _showParticle = true;

    private void TakeModel(SceneObject? model)
    {
        if (IsDestroyed) return;

        _loadFinish = true;
        _model = model;
        if (model is not null && ShootGameMain.Instance is null) DestroyUnit(model);
        else if (_end) Finish();
        else if (!_showParticle) ShowParticle(false);
    }

    private void Follow()
    {
        var place = GetTransformC.DoOut(this);
        if (!(place.v0 - _pos).IsNothing())
        {
            _pos = place.v0;
            SceneObject.Position = _pos;
        }

        if (place.v1 != _rotateY)
        {
            _rotateY = place.v1;
            SceneObject.Rotation = Angles.Yaw(_rotateY);
        }
    }

    private void Finish()
    {
        if (IsBulletHitEndC.DoOut(this).v0 > 0) Collect();
        DestroyUnit(SceneObject);
    }

    private void Collect()
    {
        var orb = _model?.Get<FXFlyToPlayer>();
        if (orb is null && _data is not { BattleEXP: > 0 }) return;

        var id = _ID;
        var rate = GetBattleExpRateTuneC.DoOut(this).v0;
        void Credit() => UIBattle.Instance?.AddBulletEXP(id, rate);

        // Light whose model is missing still counts.
        if (orb is null) FXFlyToPlayer.CreditAtOnce(Credit);
        else orb.SetReady(Credit);
    }
}
