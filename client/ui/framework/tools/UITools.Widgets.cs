namespace LanternDrift.Client;

public static partial class UITools
{
    private const string _warningIconPath = "AddressableBundle/Icon/Stage/BattleType_Warning.png";

    private static readonly HashSet<string> _emptyIconPaths = [];

    /// <summary>Sets the first text at or below the widget.</summary>
    public static void SetCaption(this Widget widget, string caption) =>
        widget.SceneObject.GetInChildren<Label>(includeInactive: true)?.Text = caption;

    /// <summary>
    /// Loads a picture into the image, or the warning icon if that fails. Of several requests the latest wins, so a
    /// re-used cell never shows its former entry's picture late.
    /// </summary>
    /// <param name="hideWhenFailed">Keeps the image from being drawn until there is something to show.</param>
    /// <param name="check">Gets the address on arrival, and may refuse the picture.</param>
    public static void SetRawImage(Image? image, string? address, bool hideWhenFailed = false, Func<string, bool>? check = null)
    {
        if (image.IsNull()) return;
        var requests = image.SceneObject.GetOrAdd<PictureRequests>();
        var number = ++requests.Latest;
        if (string.IsNullOrEmpty(address)) return;

        var isKnownToFail = _emptyIconPaths.Contains(address);
        if (hideWhenFailed && !isKnownToFail) image.Enabled = false;
        Load(isKnownToFail ? _warningIconPath : address);

        void Load(string file) => LoadFileManager.Load<Picture>(file, image.SceneObject).Completed += picture =>
        {
            if (picture is null && _emptyIconPaths.Add(file)) Log.Warn($"The picture {file} could not be loaded.");
            if (image.IsNull() || number != requests.Latest) return;
            if (picture is null)
            {
                if (file != _warningIconPath) Load(_warningIconPath);
            }
            else if (check?.Invoke(address) ?? true)
            {
                if (hideWhenFailed) image.Enabled = true;
                image.Picture = picture;
            }
        };
    }

    /// <summary>
    /// Loads a picture, hidden until it arrives, unless it is the one last asked for: that would blink at every redraw.
    /// </summary>
    public static void ChangeRawImage(Image? image, ref string currentAddress, string address)
    {
        if (address == currentAddress) return;

        currentAddress = address;
        SetRawImage(image, address, hideWhenFailed: true);
    }

    /// <summary>Loads a template under the parent, for an owner who may want another one by the time it arrives.</summary>
    /// <param name="wanted">The address that the owner wants now.</param>
    /// <param name="onArrival">Gets null when the load has failed, or the object came too late and was destroyed.</param>
    public static void LoadPiece(string address, SceneObject parent, Func<string> wanted, Action<SceneObject?> onArrival) =>
        LoadFileManager.LoadAndInstantiate<SceneObject>(address, parent).Completed += piece =>
        {
            var isLate = wanted() != address;
            if (isLate) piece?.DestroyNow();
            onArrival(isLate ? null : piece);
        };

    /// <summary>In the window's pixels, from the lower left corner. Empty while there is no root object.</summary>
    public static Rect GetScreenCoordinates(Box box) => MainSystem.Instance is null ? default : box.ScreenRect;

    /// <summary>Scrolls a list of equal cells so that one comes first. The view needs a scroll bar along that axis.</summary>
    /// <param name="padding">Left, top, right, bottom.</param>
    public static void SetScrollRectAlign(
        ScrollView? view, float cellSize, int index, int count, bool vertical, float spacing = 0, Vector4 padding = default)
    {
        if (view.IsNull() || (vertical ? view.VerticalBar : view.HorizontalBar) is not { } bar) return;

        var step = cellSize + spacing;
        var range = step * (count - 1) + cellSize - (vertical ? view.Box.Height : view.Box.Width);
        var way = step * index + (vertical ? padding.Y : padding.X);
        var share = index >= 1 && index < count && range > 0 ? Math.Min(1, way / range) : 0;
        if (vertical) view.VerticalPosition = bar.Direction == BarDirection.BottomToTop ? 1 - share : share;
        else view.HorizontalPosition = bar.Direction == BarDirection.RightToLeft ? 1 - share : share;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _emptyIconPaths.Clear();

    private sealed class PictureRequests : Component
    {
        public int Latest { get; set; }
    }
}
