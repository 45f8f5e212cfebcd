using System.Diagnostics;
using Raylib_cs;
using SkiaSharp;

namespace LanternDrift.Engine;

/// <summary>
/// The game's one window. Hand it to the run as its platform, and open it once the run has begun. Where no window can
/// be had, opening logs one line and ends the process.
/// </summary>
public sealed class Window : IPlatform, IDisposable
{
    internal const string FirstFrameLine = "The first frame shows";

    // In pixels.
    private const int LeastWidth = 640;
    private const int LeastHeight = 360;
    private const int IconSide = 128;

    private const int ShapeWidth = 16;
    private const int ShapeHeight = 9;
    private const float ShareOfMonitor = 0.85f;
    private const float SecondsBetweenLooks = 20;

    private readonly IClipboard _clipboardBefore = Clipboard.Device;
    private readonly FrameSwap _swap = new();
    private FramePainter? _painter;
    private WindowInput? _input;
    private long _frameDue;
    private double _nextLook = SecondsBetweenLooks;

    public Window() => VectorPicture.WarmUp();

    /// <summary>Whether the next frame is due already. The very first one is never kept waiting.</summary>
    private bool IsBehind => Time.Frame > 1 && Stopwatch.GetTimestamp() >= _frameDue + TicksOfFrame;

    /// <summary>0 without a cap.</summary>
    private static long TicksOfFrame => Application.TargetFrameRate > 0 ? Stopwatch.Frequency / Application.TargetFrameRate : 0;

    /// <summary>
    /// Tells why the game ends to a player who sees no console, as under Windows after a double click. Elsewhere the
    /// desktop or the terminal that started the game keeps what it prints.
    /// </summary>
    public static void ShowReason(string text)
    {
        if (OperatingSystem.IsWindows()) WindowsWindow.ShowMessage("Lantern Drift", text);
    }

    /// <summary>The slow half of opening, which shows nothing and needs no run. It can be done ahead.</summary>
    public void Create(string title)
    {
        if (_painter is not null) return;

        // Elsewhere a window is measured in real pixels anyway, and the flag would only scale the mouse.
        var dense = OperatingSystem.IsMacOS() ? ConfigFlags.HighDpiWindow : 0;
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow | ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | dense);
        Raylib.SetConfigFlags(ConfigFlags.AlwaysRunWindow);
        WindowSystem.EndInOrderWithDesktop();
        RaylibLog.WhileOpening(() => Raylib.InitWindow(LeastWidth, LeastHeight, title));
        Raylib.SetExitKey(KeyboardKey.Null);
        if (Device.DrawsOnProcessor) NativeHeap.KeepFreedMemory();

        try
        {
            _painter = new(_swap);
        }
        catch (PlatformNotSupportedException exception)
        {
            NoWindow.EndWithoutDriver(exception.Message);
        }
    }

    /// <param name="size">In pixels. Without one it takes most of the monitor, in the shape of 16 to 9.</param>
    public void Open(string title, (int Width, int Height)? size = null)
    {
        Create(title);
        var monitor = Raylib.GetCurrentMonitor();
        Vector2 room = new(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        var (width, height) = size ?? UsualSizeIn(room);
        var corner = Raylib.GetMonitorPosition(monitor) + Vector2.Max((room - new Vector2(width, height)) / 2, Vector2.Zero);

        Raylib.SetWindowMinSize(Math.Min(width, LeastWidth), Math.Min(height, LeastHeight));
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        FollowMonitor();

        _input = new();
        Clipboard.Device = _input;
        PollEvents();
    }

    /// <summary>For pictures of any size: the window never shows, and frames are drawn only by <see cref="SavePng"/>.</summary>
    public void OpenHidden(int width, int height)
    {
        Create("");
        Screen.Resize(width, height);
    }

    public unsafe void SetIcon(Picture picture)
    {
        // There a window has none.
        if (OperatingSystem.IsMacOS()) return;

        using SKBitmap drawn = new(IconSide, IconSide, SKColorType.Rgba8888, SKAlphaType.Premul);
        using SKCanvas canvas = new(drawn);
        canvas.Clear();
        canvas.Scale(IconSide / picture.Size.X, IconSide / picture.Size.Y);
        picture.Draw(canvas);

        using SKBitmap plain = new(drawn.Info.WithAlphaType(SKAlphaType.Unpremul));
        using var pixels = drawn.PeekPixels();
        pixels.ReadPixels(plain.Info, plain.GetPixels(), plain.RowBytes);
        Raylib.SetWindowIcon(new()
        {
            Data = (void*)plain.GetPixels(),
            Width = IconSide,
            Height = IconSide,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        });
    }

    /// <summary>Draws the game as it stands, at the screen's size, into a file.</summary>
    public void SavePng(string path) =>
        (_painter ?? throw new InvalidOperationException("The window is not open.")).SavePng(path);

    public void PollEvents()
    {
        if (_input is null) return;
        Raylib.PollInputEvents();
        if (Raylib.WindowShouldClose()) Application.Quit();
        Application.SetPaused(Raylib.IsWindowMinimized());
        Application.SetFocus(Raylib.IsWindowFocused());
        if (!Application.IsPaused) Screen.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        _input.Report();
        LookAfterScreen();
    }

    public void Draw()
    {
        if (_input is null) return;
        if (!Application.IsPaused)
        {
            _painter!.PaintWindow();
            _swap.Show(IsBehind);
            if (Time.Frame == 1) Log.Info($"{FirstFrameLine}: {Screen.Width} x {Screen.Height} on {Device.GraphicsName}");
        }

        WaitForNextFrame();
    }

    public void Dispose()
    {
        if (_painter is null) return;
        _painter.Dispose();
        _painter = null;
        _input = null;
        Clipboard.Device = _clipboardBefore;
        Raylib.CloseWindow();
    }

    private static (int Width, int Height) UsualSizeIn(Vector2 monitor)
    {
        var fitting = (int)(MathF.Min(monitor.X / ShapeWidth, monitor.Y / ShapeHeight) * ShareOfMonitor);
        var unit = Math.Max(fitting, LeastWidth / ShapeWidth);
        return (ShapeWidth * unit, ShapeHeight * unit);
    }

    /// <summary>Raylib crashes when it is asked for the rate of a monitor that has just gone. Such a one is 0 wide.</summary>
    private static void FollowMonitor()
    {
        var monitor = Raylib.GetCurrentMonitor();
        if (Raylib.GetMonitorWidth(monitor) > 0) Application.FollowMonitor(Raylib.GetMonitorRefreshRate(monitor));
    }

    /// <summary>What asks the system, and so would take too long in each frame.</summary>
    private void LookAfterScreen()
    {
        if (Time.UnscaledNow < _nextLook || Application.IsPaused) return;
        _nextLook = Time.UnscaledNow + SecondsBetweenLooks;

        // A battle can play itself for minutes without a touch, and the player may move the window to another monitor.
        WindowSystem.KeepScreenAwake();
        FollowMonitor();
    }

    private void WaitForNextFrame()
    {
        if (Application.TargetFrameRate <= 0) return;
        var now = Stopwatch.GetTimestamp();
        // Counted from when this frame was due, so that oversleeping evens out. A late frame is not made up for.
        _frameDue = Math.Max(_frameDue + TicksOfFrame, now);
        Thread.Sleep(Stopwatch.GetElapsedTime(now, _frameDue));
    }
}
