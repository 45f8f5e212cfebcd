using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>
/// Has workers draw the pictures of all images below it, also of the hidden ones, and keeps the pixels while it runs.
/// For a screen whose large pictures appear in the middle of a motion. Images that are added later are not looked after.
/// </summary>
public sealed class DrawsAhead : Component
{
    /// <summary>While the player drags the window's edge, each new size would order everything again.</summary>
    private const int FramesAfterResize = 30;

    private static readonly List<DrawsAhead> _running = [];

    private List<Image> _images = [];

    /// <summary>What was last ordered for each image.</summary>
    private (Picture? Picture, SKSizeI Size)[] _orders = [];

    private Vector2 _screenSize;
    private int _pausedUntilFrame;

    internal static void OrderAll(RasterCache rasters)
    {
        foreach (var screen in _running)
            screen.Order(rasters);
    }

    protected override void OnEnable()
    {
        _images = SceneObject.GetAllInChildren<Image>(includeInactive: true);
        _orders = new (Picture?, SKSizeI)[_images.Count];
        _screenSize = Screen.Size;
        _running.Add(this);
    }

    protected override void OnDisable() => _running.Remove(this);

    private void Order(RasterCache rasters)
    {
        if (_screenSize != Screen.Size)
        {
            _screenSize = Screen.Size;
            _pausedUntilFrame = Time.Frame + FramesAfterResize;
            Array.Clear(_orders);
        }

        if (Time.Frame < _pausedUntilFrame) return;

        for (var i = 0; i < _images.Count; i++)
        {
            if (_images[i] is not { IsDestroyed: false, Picture: VectorPicture picture } image) continue;

            if (_orders[i].Picture != picture) _orders[i] = (picture, image.RasterSizeAtRest());
            rasters.Order(picture, _orders[i].Size);
        }
    }
}
