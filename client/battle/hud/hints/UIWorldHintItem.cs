namespace LanternDrift.Client;

/// <summary>Points to a thing that is off the screen, from a frame inside the screen's edge.</summary>
public sealed class UIWorldHintItem : Component
{
    /// <summary>How far the frame lies from the screen's middle, as a share of its width and of its height.</summary>
    private const float FrameShare = 0.35f;

    /// <summary>A thing that is no more pixels from the middle has no direction.</summary>
    private const float ShortestWay = 1e-5f;

    /// <summary>Between the pin and a plate of the HUD, in units of the canvas. Some pins swell by 6.</summary>
    private const float GapToPlates = 10;

    [Bound] private Image _icon = null!;
    [Bound] private List<Image> _BGImages = [];

    /// <summary>Drawn pointing to the right.</summary>
    [Bound] private SceneObject _BGRoot = null!;

    [Bound] private SceneObject _root = null!;

    public WorldHint? _worldHint { get; private set; }

    public void Setup(WorldHint? hint, Picture icon, Color color)
    {
        if (hint.IsNull()) return;

        _worldHint = hint;
        _icon.Picture = icon;
        _BGImages.ForEach(image => image.Color = color);
        SceneObject.Get<Animator>()?.Enabled = hint._Type == WorldHint.Type.Location;
    }

    protected override void OnUpdate()
    {
        var camera = CameraController._Camera;
        if (_worldHint.IsNull() || camera.IsNull() || Actor.MyActor is null) return;

        var point = camera.ToPixels(_worldHint.SceneObject.Position);
        var way = point.AsVector2() - camera.PixelSize / 2;
        var isBehind = point.Z < 0;
        var isOnScreen = !isBehind && Vector2.LessThanOrEqualAll(Vector2.Abs(way), camera.PixelSize / 2);
        var hasDirection = way.Length() is > ShortestWay and < float.PositiveInfinity;

        // The projection mirrors what lies behind the camera.
        _root.Active = !isOnScreen && hasDirection && TryPointAlong(isBehind ? -way : way, point.Z);
    }

    private bool TryPointAlong(Vector2 way, float depth)
    {
        var angle = MathF.Acos(way.X / new Vector3(way, depth).Length());
        _BGRoot.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, way.Y > 0 ? angle : -angle);

        var inScreens = Vector2.Abs(way) / Screen.Size;
        var onFrame = Screen.Size / 2 + way * FrameShare / Math.Max(inScreens.X, inScreens.Y);
        if (SceneObject.Parent?.Get<Box>() is not { } overlay || !overlay.TryToLocal(onFrame, out var local)) return false;

        SceneObject.LocalPosition = new Vector3(local, 0);
        if (overlay.TryToLocal(BesidePlates(onFrame), out var free)) _root.LocalPosition = new Vector3(free - local, 0);
        return true;
    }

    /// <summary>Goes from the frame towards the screen's middle until the pin hides nothing that must stay readable.</summary>
    private Vector2 BesidePlates(Vector2 place)
    {
        if (UIBattle.Instance is not { } hud || SceneObject.Get<Box>() is not { } box) return place;

        var room = box.ScreenRect.Size + new Vector2(2 * GapToPlates * Canvas.WindowScale);
        for (var steps = 0; steps < hud.Plates.Count; steps++)
        {
            if (PlateAt(hud.Plates, place, room) is not { } plate) break;

            place = Leave(plate, place, Screen.Size / 2 - place);
        }

        return place;
    }

    /// <summary>The plate that a pin there would touch, grown by half the pin.</summary>
    private static Rect? PlateAt(List<Box> plates, Vector2 place, Vector2 room)
    {
        foreach (var plate in plates)
        {
            if (!plate.SceneObject.IsActiveInHierarchy) continue;

            var rect = plate.ScreenRect;
            var grown = new Rect(rect.Min - room / 2, rect.Size + room);
            if (rect is { Width: > 0, Height: > 0 } && grown.Contains(place)) return grown;
        }

        return null;
    }

    private static Vector2 Leave(Rect rect, Vector2 place, Vector2 way)
    {
        const float JustOutside = 1e-3f;
        var corner = new Vector2(way.X > 0 ? rect.Right : rect.X, way.Y > 0 ? rect.Top : rect.Y);
        var shareX = way.X == 0 ? float.PositiveInfinity : (corner.X - place.X) / way.X;
        var shareY = way.Y == 0 ? float.PositiveInfinity : (corner.Y - place.Y) / way.Y;
        return place + way * (Math.Min(shareX, shareY) + JustOutside);
    }
}
