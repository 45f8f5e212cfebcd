namespace LanternDrift.Client;

// The frame rate and a few figures of the battle. They stay when the body closes.
public sealed partial class UICmd
{
    private const int FrameRateWithOverlay = 60;
    private const int FrameRateWithoutOverlay = 30;
    private const long Kilobyte = 1024;
    private const long Megabyte = 1024 * Kilobyte;

    /// <summary>Seconds between two readings.</summary>
    private const float _UpdateFPSInterval = 0.5f;

    [Bound] private SceneObject _bgFPS = null!;
    [Bound] private Label _textFPS = null!;

    private double _LastUpdateFPSTime;
    private int _Frames;
    private float _FPS;

    /// <summary>Such as "500K" or "1M512K".</summary>
    public static string MemSizeToString(long num) =>
        num < Megabyte ? $"{num / Kilobyte}K" : $"{num / Megabyte}M{num % Megabyte / Kilobyte}K";

    /// <summary>The first reading counts the frames of two intervals for one, and so comes out doubled.</summary>
    private void ToggleOverlay()
    {
        _bgFPS.Active = !_bgFPS.Active;
        _LastUpdateFPSTime = Time.UnscaledNow + _UpdateFPSInterval;
        Application.TargetFrameRate = _bgFPS.Active ? FrameRateWithOverlay : FrameRateWithoutOverlay;
    }

    private void UpdateOverlay()
    {
        _Frames++;
        var now = Time.UnscaledNow;
        if (_LastUpdateFPSTime + _UpdateFPSInterval >= now) return;

        _FPS = (float)(_Frames / (now - _LastUpdateFPSTime));
        _Frames = 0;
        _LastUpdateFPSTime = now;
        _textFPS.Text = string.Join('\n', Figures());
    }

    private IEnumerable<string> Figures()
    {
        yield return $"FPS: {_FPS:F2}";
        yield return $"ActorCount:{World.ActorCount}";
        yield return $"MobLimitCount:{World._MobShowLimitCount}";
        if (CameraController._Instance is { } camera)
        {
            yield return $"Tilt:{camera._Tilt:F1}";
            yield return $"Zoom:{camera._Zoom:F1}";
        }

        yield return $"Mem:{MemSizeToString(GC.GetTotalMemory(forceFullCollection: false))}";
    }
}
