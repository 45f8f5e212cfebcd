using LanternDrift.Engine.Drawing;
using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>
/// Brings painted frames to the screen. A software renderer makes a swap wait for the last pixel. So a frame that has no
/// time to spare is shown a few milliseconds later, and the main thread begins the next one meanwhile.
/// </summary>
internal sealed class FrameSwap
{
    private bool _isPutOff;

    public void Show(bool isBehind)
    {
        _isPutOff = isBehind && Device.DrawsOnProcessor;

        // Not EndDrawing: that would also poll the events a second time, and save a screenshot on F12.
        if (_isPutOff) Gl.HandOver();
        else Raylib.SwapScreenBuffer();
    }

    /// <summary>Has to come before anything is painted into the window again.</summary>
    public void CatchUp()
    {
        if (!_isPutOff) return;

        _isPutOff = false;
        Raylib.SwapScreenBuffer();
    }
}
