using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>The battle's camera rig: a pivot that follows the leader, and the camera at a distance behind it.</summary>
public sealed class CameraController : Component
{
    private const string BlackoutAddress = "AddressableBundle/Default/Objs/SceneBlackout2.prefab";
    private const int BattleCameraOrder = 20;
    private const float BlackoutHeight = 0.01f;
    private const int ReturnMove = -1;
    private const float ReturnSeconds = 0.3f;

    /// <summary>How hard the pivot brakes on its way to a new target, in units a second squared.</summary>
    private const float Braking = 10;

    private const float ShadowsBeyondPivot = 20;
    private const float LeastShadowDistance = 100;

    private static readonly int _shakeHash = Animator.Id("Shake");
    private static readonly int _shakeTypeHash = Animator.Id("Type");
    private static CameraController? _instance;

    /// <summary>The camera's distance behind the pivot.</summary>
    [Bound] public float _Zoom = 10;

    /// <summary>The yaw in degrees.</summary>
    [Bound] public float _Rotation = 180;

    /// <summary>Degrees by which it looks down.</summary>
    [Bound] public float _Tilt = 30;

    [Bound] private SceneObject? _cameraRoot;

    private float _originZoom;
    private float _originTilt;
    private Camera? _camera;
    private Animator? _animator;
    private Animator? _animatorBlackout;
    private float _smoothFollowDis;
    private AnimationData? _animationData;
    private int _animationUID;
    private SceneObject? _targetFollow;
    private bool _isStopped;

    /// <summary>The last frame that a stopped camera still draws.</summary>
    private int _stillFrame;

    public static CameraController? _Instance => _instance;

    public static Camera? _Camera => _instance?._camera;

    /// <summary>Where the camera looks; zero without one.</summary>
    public static Vector3 Forward => _Camera?.SceneObject.Forward ?? Vector3.Zero;

    /// <summary>The pivot glides to its target. That ends by itself when it has arrived.</summary>
    public bool _SmoothFollow { get; set; }

    public SceneObject? _TargetFollow
    {
        get => _targetFollow.IsNull() ? null : _targetFollow;
        set
        {
            _targetFollow = value;
            _smoothFollowDis = value is null ? 0 : Vector3.Distance(SceneObject.Position, value.Position);
        }
    }

    /// <summary>Moves to a tilt and zoom within so many seconds. The same uid doesn't restart a move that runs.</summary>
    /// <param name="final">Otherwise the camera returns to where it began afterwards.</param>
    public static void SetAnimation(int uid, float time, float tilt, float zoom, bool final)
    {
        if (_instance is not { } rig) return;
        if (rig._animationData is not null && uid == rig._animationUID) return;

        if (!final) rig._animationUID = uid;
        rig._animationData = new AnimationData(uid, rig._Tilt, rig._Zoom, tilt, zoom, time, final);
    }

    public static void Shake(int type)
    {
        if (_instance?._animator is not { } animator) return;
        animator.SetInt(_shakeTypeHash, type);
        animator.SetTrigger(_shakeHash);
    }

    /// <summary>A stopped camera draws nothing, and its target keeps the last picture.</summary>
    public static void SetStop(bool stop)
    {
        if (_instance is not { _camera: { } camera } rig) return;
        rig._isStopped = stop;
        camera.SceneObject.Active = !stop;
    }

    /// <summary>Lets a stopped camera draw one more picture, because its last one is lost or out of date.</summary>
    public static void RenewStill()
    {
        if (_instance is not { _isStopped: true, _camera: { } camera } rig) return;
        rig._stillFrame = Time.Frame + 1;
        camera.SceneObject.Active = true;
    }

    /// <summary>Moves the rig so that the camera itself stands at the point.</summary>
    public static void SetCameraPos(Vector3 pos)
    {
        if (_instance is not { _camera: { } camera } rig) return;
        rig.Turn();
        rig.SceneObject.Position += pos - camera.SceneObject.Position;
    }

    /// <summary>The point of the ground in the middle of the picture.</summary>
    public static bool RaycastCenter(out Vector3 point)
    {
        point = Vector3.Zero;
        if (_Camera is not { SceneObject: var eye }) return false;

        var ground = World.MakeLayerMask(World.RaycastLayers.Scene);
        if (!Collider.Cast(new Ray(eye.Position, eye.Forward), out var hit, ground)) return false;

        point = hit.Point;
        return true;
    }

    public static void UpdateAntialias()
    {
        var option = ClientOptions.Instance._Antialias;
        if (Enum.IsDefined(option)) _Camera?.SmoothEdges = option == ClientOptions.eAntialias.FXAA;
    }

    /// <summary>Lets the camera draw into the root object's target, as soon as there is a root object.</summary>
    public static void UpdataCameraTarget() => MainSystem.AddOnLoadFinish(static () =>
    {
        _Camera?.Target = MainSystem.Instance?._MainCameraRenderTarget;
        RenewStill();
        UIManager.UpdateCameraTarget();
    });

    public void UpdateCameraPos()
    {
        if (_cameraRoot is null) return;

        if (_animationData is { } move && !World.IsPause()) Advance(move);
        _cameraRoot.LocalPosition = new Vector3(0, 0, -_Zoom);
        _cameraRoot.LocalRotation = Quaternion.Identity;
        Turn();

        if (_TargetFollow is not { Position: var target }) return;

        SceneObject.Position = _SmoothFollow ? GlideTowards(target) : target;
        _animatorBlackout?.SceneObject.Rotation = Quaternion.Identity;
        _animatorBlackout?.SceneObject.Position = target with { Y = BlackoutHeight };
    }

    protected override void OnCreate()
    {
        _instance = this;
        _originZoom = _Zoom;
        _originTilt = _Tilt;
        _camera = SceneObject.GetInChildren<Camera>(includeInactive: true);
        if (_camera is null) return;

        _animator = _camera.SceneObject.Get<Animator>();
        _camera.SceneObject.DestroyAllChildren();
        UpdateAntialias();
    }

    protected override void OnStart()
    {
        if (_camera is null) return;

        UpdataCameraTarget();
        _camera.Layers &= ~World.MakeLayerMask(World.RaycastLayers.UI);
        if (ShootGameMain.Instance is not null)
        {
            _camera.Order = BattleCameraOrder;
            _camera.SceneObject.Get<ScalePhysicsRaycaster>()?.Destroy();
        }

        LoadFileManager.LoadAndInstantiate<SceneObject>(BlackoutAddress, SceneObject).Completed +=
            overlay => _animatorBlackout = overlay?.Get<Animator>();
    }

    protected override void OnLateUpdate()
    {
        UpdateCameraPos();
        MainSystem.SetShadowDistance(MathF.Max(_Zoom + ShadowsBeyondPivot, LeastShadowDistance));
        if (_isStopped && Time.Frame > _stillFrame) _camera?.SceneObject.Active = false;
    }

    protected override void OnDestroy()
    {
        if (_instance != this) return;
        _instance = null;

        // Or the battle's last picture would stay behind the next screens.
        if (!Application.IsQuitting) MainSystem.Instance?.FitCameraTarget();
    }

    private void Turn() => SceneObject.Rotation = Angles.ToRotation(new Vector3(_Tilt, _Rotation, 0));

    private void Advance(AnimationData move)
    {
        move.Time += Time.Delta;
        var share = move.TimeMax == 0 ? 1 : MathF.Min(move.Time / move.TimeMax, 1);
        _Zoom = float.Lerp(move.PreZoom, move.ToZoom, share);
        _Tilt = float.Lerp(move.PreTilt, move.ToTilt, share);

        if (move.Time >= move.TimeMax)
        {
            _animationData = null;
            if (!move.Final) SetAnimation(ReturnMove, ReturnSeconds, _originTilt, _originZoom, final: true);
        }

        _animatorBlackout?.SetInt(Actor._StateHash, _animationData is null ? 0 : 1);
    }

    /// <summary>Brakes evenly, from the speed that makes it stop exactly on the target.</summary>
    private Vector3 GlideTowards(Vector3 target)
    {
        var seconds = Time.Delta;
        var secondsLeft = MathF.Sqrt(2 * _smoothFollowDis / Braking);
        if (secondsLeft < seconds)
        {
            _SmoothFollow = false;
            return target;
        }

        var step = Braking * secondsLeft * seconds - Braking * seconds * seconds / 2;
        _smoothFollowDis = MathF.Max(_smoothFollowDis - step, 0);
        return target + (SceneObject.Position - target).Direction() * _smoothFollowDis;
    }

    private sealed record AnimationData(
        int UID, float PreTilt, float PreZoom, float ToTilt, float ToZoom, float TimeMax, bool Final)
    {
        public float Time { get; set; }
    }
}
