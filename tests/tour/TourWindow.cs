using Raylib_cs;

namespace LanternDrift.Tests.Tour;

/// <summary>
/// The game's window, for one run after another. It draws only when it is asked to, and the real mouse, keys and focus
/// don't reach the game: whoever watches may go on working.
/// </summary>
internal sealed class TourWindow((int Width, int Height) size) : IPlatform, IDisposable
{
    private readonly Window _window = new();
    private string? _graphicsName;

    /// <summary>A run begins without knowing of a window.</summary>
    public void JoinRun()
    {
        if (_graphicsName is null) Open();

        Device.GraphicsName = _graphicsName!;
        Application.SetFocus(true);
        Screen.Resize(size.Width, size.Height);
    }

    public void ShowAndSave(string file)
    {
        _window.SavePng(file);
        _window.Draw();
    }

    public void Dispose() => _window.Dispose();

    void IPlatform.PollEvents() => Raylib.PollInputEvents();

    void IPlatform.Draw() { }

    private void Open()
    {
        // The tour presses the lobby's Copy button, and that is not to touch the real clipboard.
        var clipboard = Clipboard.Device;
        _window.Open("Lantern Drift: the tour", size);
        Clipboard.Device = clipboard;
        _graphicsName = Device.GraphicsName;
    }
}
