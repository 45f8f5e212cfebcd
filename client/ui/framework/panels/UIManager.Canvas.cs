namespace LanternDrift.Client;

// The canvas, and the 3D world that shows behind all panels.
public sealed partial class UIManager
{
    private const string _canvasPath = "AddressableBundle/Default/UICanvas" + Template.Extension;
    private const int _downScale = 8;

    private Canvas? _canvas;
    private Image? _imageNormal3D;
    private Image? _imageBlur3D;

    public static Canvas? GetCanvas() => _instance?._canvas is { IsDestroyed: false } canvas ? canvas : null;

    /// <summary>Asks for a new canvas under the root object. The opens that have waited for it run when it arrives.</summary>
    /// <param name="onFailed">Gets the address of the template if it doesn't load.</param>
    public static void LoadCanvas(Action<string>? onFailed = null)
    {
        if (_instance is null) return;
        RemoveCanvas();
        LoadFileManager.LoadAndInstantiate<Canvas>(_canvasPath, MainSystem.Instance?.SceneObject).Completed += canvas =>
        {
            if (canvas is null) onFailed?.Invoke(_canvasPath);
            if (canvas is null || _instance is null) return;
            RemoveCanvas();
            _instance._canvas = canvas;
            UpdateCameraTarget();
            ActionTool.DoOnce(ref _onStartEvent);
        };
    }

    public static void RemoveCanvas()
    {
        if (_instance is null) return;
        GetCanvas()?.SceneObject.Destroy();
        _instance._canvas = null;
        _instance._imageNormal3D = null;
        _instance._imageBlur3D = null;
    }

    /// <summary>Shows the main camera's target behind the panels. To be called whenever that target is replaced.</summary>
    public static void UpdateCameraTarget()
    {
        if (GetCanvas() is not { } canvas) return;
        if (_instance!._imageNormal3D is null || _instance._imageBlur3D is null)
        {
            _instance._imageNormal3D = canvas.SceneObject.Find("Layer3D/UICameraRenderTarget")?.Get<Image>();
            _instance._imageBlur3D = canvas.SceneObject.Find("Layer3D/UICameraRenderTarget_Blur")?.Get<Image>();
            _instance._imageBlur3D.SetActive(false);
        }

        _instance._imageNormal3D?.Picture = MainSystem.Instance?._MainCameraRenderTarget;

        // A blurred still is one of the target that has gone.
        if (_instance._imageBlur3D is { SceneObject.Active: true }) SetBlur3D(true);
    }

    /// <summary>Puts a blurred still of the world in the live picture's place, or the other way round.</summary>
    public static void SetBlur3D(bool blur)
    {
        if (_instance is null) return;
        _instance._imageNormal3D.SetActive(!blur);
        _instance._imageBlur3D.SetActive(blur);
        if (blur) _instance._imageBlur3D?.Picture = MainSystem.Instance?._MainCameraRenderTarget?.Blurred(_downScale);
    }
}
