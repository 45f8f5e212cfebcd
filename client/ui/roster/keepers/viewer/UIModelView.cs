using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

/// <summary>
/// Shows a model in its box. A drag turns the camera around it; two fingers or the wheel bring it nearer. All views
/// share one texture, so there is room for one at a time. No screen has one yet: the keepers are shown as pictures.
/// </summary>
public sealed class UIModelView : Component
{
    public const string StageAddress = "AddressableBundle/UI/Common/PrefabModelView" + Template.Extension;
    public const string TextureAddress = "AddressableBundle/UI/Common/TextureModelView" + RenderTarget.Extension;

    /// <summary>At a speed of 1.</summary>
    private const float DegreesPerPixel = 0.1f;

    /// <summary>At a speed of 1, for each pixel by which two fingers part.</summary>
    private const float CellsPerPixel = 0.002f;

    /// <summary>A notch of the wheel counts as fingers that part by so much.</summary>
    private const float PixelsPerNotch = 100;

    private const float FullTurn = 360;

    private readonly Queue<string> _loadQueue = [];

    // Distances are in cells, and the limits of the tilt in degrees above the horizon.
    [Bound] private float _minDistance = 1;
    [Bound] private float _maxDistance = 3;
    [Bound] private float _initDistance = 2;
    [Bound] private float _speedX = 10;
    [Bound] private float _speedY = 3;
    [Bound] private float _speedDistance = 1;
    [Bound] private bool _allowX = true;
    [Bound] private bool _allowYTilt = true;
    [Bound] private float _limitYMin = -45;
    [Bound] private float _limitYMax = 90;

    /// <summary>From the model's feet to the point that the camera circles.</summary>
    [Bound] private Vector3 _modelOffset = new(0, 0.8f, 0);

    private SceneObject? _stage;
    private SceneObject? _modelCamera;
    private SceneObject? _modelBase;
    private SceneObject? _model;
    private Image _rawImg = null!;
    private PointerRelay _touchEvent = null!;
    private bool _isLoading;

    private bool _touching;
    private Vector2 _startScreenPos;
    private Vector2 _touchOffset;
    private float _lastDoubleTouchDis;

    private Vector3 _initAngle;

    // The camera's yaw, tilt and distance.
    private float _controlX;
    private float _controlY;
    private float _controlDistance;

    /// <summary>The address of the model that shows or is on its way.</summary>
    public string? _strModelPath { get; private set; }

    /// <summary>Models load one after the other, and each takes the place of the one before.</summary>
    public void SetModel(string address) => _loadQueue.Enqueue(address);

    protected override void OnCreate()
    {
        _rawImg = new SceneObject("raw", SceneObject).Add<Image>();
        _rawImg.Box.FillParent();
        _rawImg.Fit = ImageFit.Cover;
        _rawImg.Enabled = false;

        // The image owns the texture, which is freed with it.
        LoadFileManager.Load<Picture>(TextureAddress, _rawImg.SceneObject).Completed += OnTextureLoaded;

        _touchEvent = SceneObject.GetOrAdd<PointerRelay>();
        _touchEvent.Add(PointerEvent.Press, OnPointerDown);
        _touchEvent.Add(PointerEvent.Release, OnPointerUp);
        _touchEvent.Add(PointerEvent.Drag, OnDrag);
        _touchEvent.Add(PointerEvent.Wheel, OnWheel);
    }

    protected override void OnUpdate()
    {
        if (_modelBase is not null && !_isLoading && _loadQueue.TryDequeue(out var address)) LoadModel(_modelBase, address);
    }

    protected override void OnDestroy()
    {
        if (_stage.IsNotNull()) _stage.Destroy();
    }

    /// <summary>The stage comes second: a camera without a texture would draw into the window.</summary>
    private void OnTextureLoaded(Picture? texture)
    {
        if (texture is not RenderTarget target) return;

        _rawImg.Picture = target;
        _rawImg.Enabled = true;
        LoadFileManager.LoadAndInstantiate<SceneObject>(StageAddress, MainSystem.Instance?.SceneObject).Completed += stage =>
        {
            if (this.IsNull()) stage?.DestroyNow();
            else if (stage is not null) SetUpStage(stage, target);
        };
    }

    private void SetUpStage(SceneObject stage, RenderTarget target)
    {
        _stage = stage;
        if (stage.Find("ModelBase") is not { } modelBase || stage.Find("ModelCamera")?.Get<Camera>() is not { } camera)
        {
            Log.Error("load prefabModelView fail!!!");
            return;
        }

        camera.Target = target;
        camera.Enabled = true;
        _modelBase = modelBase;
        _modelCamera = camera.SceneObject;
        _initAngle = Angles.Of(_modelCamera.Rotation);
        ResetCamera();
    }

    private void LoadModel(SceneObject modelBase, string address)
    {
        _model?.Destroy();
        _model = null;
        ResetCamera();
        _isLoading = true;
        _strModelPath = address;
        LoadFileManager.LoadAndInstantiate<SceneObject>(address, modelBase).Completed += model =>
        {
            _isLoading = false;
            if (model.IsNull()) return;

            _model = model;
            EngineUtil.ChangeLayerDeepChild(modelBase, modelBase.Layer);
            PlaceCamera();
        };
    }

    private void ResetCamera()
    {
        _controlX = _initAngle.Y;
        _controlY = ClampTilt(_initAngle.X);
        _controlDistance = _initDistance;
        PlaceCamera();
    }

    private void PlaceCamera()
    {
        if (_modelCamera.IsNull() || _modelBase.IsNull()) return;

        var rotation = Angles.ToRotation(new Vector3(_controlY, _controlX, 0));
        var behind = Vector3.Transform(new Vector3(0, 0, -_controlDistance), rotation);
        _modelCamera.Rotation = rotation;
        _modelCamera.Position = _modelBase.Position + behind + _modelOffset;
    }

    private float ClampTilt(float degrees)
    {
        if (degrees < -FullTurn) degrees += FullTurn;
        if (degrees > FullTurn) degrees -= FullTurn;
        return Math.Clamp(degrees, _limitYMin, _limitYMax);
    }

    private void OnPointerDown(Pointer pointer)
    {
        _touching = true;
        _startScreenPos = pointer.Position;
    }

    private void OnPointerUp(Pointer pointer)
    {
        _touching = false;
        _startScreenPos = Vector2.Zero;
        _touchOffset = Vector2.Zero;
        _lastDoubleTouchDis = 0;
    }

    private void OnDrag(Pointer pointer)
    {
        // There is one last position for all fingers. It means nothing while two are down, nor after one of them has left.
        var isPinch = Input.PointersDown == 2;
        _touchOffset = _touching && !isPinch ? pointer.Position - _startScreenPos : Vector2.Zero;
        _startScreenPos = pointer.Position;
        _touching = true;

        if (isPinch) Pinch();
        else _lastDoubleTouchDis = 0;
        Turn();
        PlaceCamera();
    }

    private void OnWheel(Pointer pointer)
    {
        Zoom(pointer.Wheel.Y * PixelsPerNotch);
        PlaceCamera();
    }

    private void Turn()
    {
        if (_allowX) _controlX += _touchOffset.X * _speedX * DegreesPerPixel;
        if (_allowYTilt) _controlY = ClampTilt(_controlY - _touchOffset.Y * _speedY * DegreesPerPixel);
    }

    private void Pinch()
    {
        var fingers = Input.Pointers.Where(pointer => pointer.IsDown).ToArray();
        var apart = Vector2.Distance(fingers[0].Position, fingers[1].Position);
        if (_lastDoubleTouchDis != 0) Zoom(apart - _lastDoubleTouchDis);
        _lastDoubleTouchDis = apart;
    }

    private void Zoom(float partedPixels)
    {
        var nearer = partedPixels * _speedDistance * CellsPerPixel;
        _controlDistance = Math.Clamp(_controlDistance - nearer, _minDistance, _maxDistance);
    }
}
