namespace LanternDrift.Client;

/// <summary>
/// Makes a pickup fly to the leader and credits it there. The pickup's own model goes with its bullet, so a copy flies.
/// The battle's end and the next choice of cards wait until none is under way.
/// </summary>
public sealed class FXFlyToPlayer : Component
{
    public static bool _Pause;

    /// <summary>Units a second, on a line.</summary>
    private const float _moveSpeed = 10;

    /// <summary>Units a second squared, on an arc.</summary>
    private const float _moveAddSpeed = 30;

    /// <summary>An orb that sits exactly on the leader leaves as if it were this far away.</summary>
    private const float LeastDistance = 0.01f;

    private const float FirstArcDegreesPerSecond = 50;

    /// <summary>Its sign flips with every orb, so that they circle both ways.</summary>
    private static float _arcRotateSpeed = FirstArcDegreesPerSecond;

    private static int _flyingCounter;
    private static bool _onApplicationQuit;

    [Bound] public MoveType _MoveType = MoveType.eArc;

    /// <summary>What shows only in flight.</summary>
    [Bound] private SceneObject[] _fx = [];

    private Status _status;
    private float _rotateSpeedNow;

    /// <summary>Towards the leader. It begins below 0: the orb first backs away.</summary>
    private float _moveSpeedNow = -10;

    private Action? _endEvent;

    public enum Status { eIdle, eReady, eFly }

    public enum MoveType { eLine, eArc }

    /// <summary>The pickups that are collected and not credited yet.</summary>
    public static int _FlyingCounter => _flyingCounter;

    /// <summary>For a pickup that has nothing to fly with.</summary>
    public static void CreditAtOnce(Action? endEvent)
    {
        _flyingCounter++;
        Land(endEvent);
    }

    /// <param name="endEvent">Runs once, when the copy has arrived.</param>
    public void SetReady(Action? endEvent)
    {
        _status = Status.eReady;
        _endEvent = endEvent;
        SetFly();
    }

    public void SetState(Status status)
    {
        _status = status;
        if (status == Status.eFly)
        {
            _flyingCounter++;
            if (_MoveType == MoveType.eArc)
            {
                _rotateSpeedNow = _arcRotateSpeed;
                _arcRotateSpeed = -_arcRotateSpeed;
            }
        }

        UpdateFXState();
    }

    protected override void OnStart() => UpdateFXState();

    protected override void OnUpdate()
    {
        if (_status != Status.eFly || _Pause) return;

        if (Actor.MyActor is not { SceneObject.Position: var target }) SceneObject.Destroy();
        else if (_MoveType == MoveType.eLine) FlyLine(target);
        else FlyArc(target);
    }

    protected override void OnQuit()
    {
        _endEvent = null;
        _onApplicationQuit = true;
    }

    protected override void OnDestroy()
    {
        if (_status == Status.eFly && !_onApplicationQuit) Land(Interlocked.Exchange(ref _endEvent, null));
    }

    private static void Land(Action? endEvent)
    {
        // Guarded: a counter that stayed up would keep the battle from ever ending.
        Log.Guarded(endEvent);
        if (--_flyingCounter == 0) UIBattle.Instance?.UpdateBattleLevel(false);
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _flyingCounter = 0;
        _onApplicationQuit = false;
        _arcRotateSpeed = FirstArcDegreesPerSecond;
    }

    private void SetFly()
    {
        var endEvent = _endEvent;
        if (World.Instance is not { } world || SceneObject.Get<AutoAssetReleaseInstance>() is not { _Path: var address })
        {
            CreditAtOnce(endEvent);
            return;
        }

        // It counts while its copy loads, too.
        _flyingCounter++;
        LoadFileManager.LoadAndInstantiate<FXFlyToPlayer>(address, SceneObject.Position, SceneObject.Rotation, world._FXRoot)
            .Completed += copy =>
        {
            if (copy is null)
            {
                Land(endEvent);
                return;
            }

            copy.SetState(Status.eFly);
            copy._endEvent = endEvent;
            _flyingCounter--;
        };
    }

    private void UpdateFXState()
    {
        foreach (var effect in _fx)
            effect.Active = _status == Status.eFly;
    }

    private void FlyLine(Vector3 target)
    {
        var way = target - SceneObject.Position;
        var step = _moveSpeed * Time.Delta;
        if (way.Length() <= step) SceneObject.Destroy();
        else SceneObject.Position += way.Direction() * step;
    }

    private void FlyArc(Vector3 target)
    {
        var seconds = Time.Delta;
        var way = target - SceneObject.Position;
        if (way.LengthSquared() == 0) way = Vector3.UnitX.TurnedBy(Chance.Random.NextSingle() * 360) * LeastDistance;

        var step = _moveSpeedNow * seconds + _moveAddSpeed * seconds * seconds / 2;
        _moveSpeedNow += _moveAddSpeed * seconds;
        if (step >= way.Length())
        {
            SceneObject.Destroy();
            return;
        }

        var offset = SceneObject.Position + Vector3.Normalize(way) * step - target;
        SceneObject.Position = target + offset.TurnedBy(_rotateSpeedNow * seconds);
    }
}
