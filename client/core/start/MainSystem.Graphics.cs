using LanternDrift.Engine.Drawing;

namespace LanternDrift.Client;

public sealed partial class MainSystem
{
    /// <summary>The most lines that the main camera draws, at the high level.</summary>
    private const float ReferenceHeight = 960;

    private const int LowFrameRate = 30;
    private const int MegahertzIfUnknown = 3000;

    // With these a software renderer was measured at 57 to 72 frames a second on the middle level, and it needs 45.
    private const int ProcessorsForMiddleLevel = 8;
    private const int MegahertzForMiddleLevel = 2000;

    private static bool _levelSuggested;

    [Bound] public GroundShading _terrainMaterialHigh = GroundShading.Fine;
    [Bound] public GroundShading _terrainMaterialLow = GroundShading.Simple;
    [Bound] private PostProcessing _Volume = null!;
    [Bound] private RenderQuality _URP_High = null!;
    [Bound] private RenderQuality _URP_Middle = null!;
    [Bound] private RenderQuality _URP_Low = null!;
    [Bound] private LookProfile _PostProcess_High = null!;
    [Bound] private LookProfile _PostProcess_Middle = null!;
    [Bound] private LookProfile _PostProcess_Low = null!;
    [Bound] private LookProfile _PostProcess_Night_High = null!;
    [Bound] private LookProfile _PostProcess_Night_Middle = null!;
    [Bound] private LookProfile _PostProcess_Night_Low = null!;

    public enum eURP_LV { eHigh = 1, eMiddle, eLow }

    /// <summary>What the main camera draws into and the canvas shows. Every change of level or window size replaces it.</summary>
    public RenderTarget? _MainCameraRenderTarget { get; private set; }

    /// <summary>The graphics level. Setting it applies it.</summary>
    public eURP_LV _URP_LV
    {
        get;
        set
        {
            field = value;
            UpdateBloom();
            RenderQuality.Current = value switch { eURP_LV.eHigh => _URP_High, eURP_LV.eMiddle => _URP_Middle, _ => _URP_Low };
            FitCameraTarget();
            World.UpdateTerrainMaterial(prePixelNormal: value == eURP_LV.eHigh);
            if (value != eURP_LV.eLow && Application.TargetFrameRate == LowFrameRate)
                Application.TargetFrameRate = Application.UsualFrameRate;
        }
    } = eURP_LV.eHigh;

    /// <summary>The level that suits this machine, judged by the processor's clock and by what draws.</summary>
    public static eURP_LV GetAndroidLevel()
    {
        var frequency = Device.ProcessorMegahertz > 0 ? Device.ProcessorMegahertz : MegahertzIfUnknown;
        var score = frequency * GraphicsFactor();
        Log.Info($"Processor frequency {frequency} MHz");
        Log.Info($"Graphics device {Device.GraphicsName}");
        Log.Info($"GetAndroidLevel score={score}");

        if (Device.DrawsOnProcessor)
        {
            // However fast the processor is, it can't draw the high level smoothly by itself.
            var isFast = Device.Processors >= ProcessorsForMiddleLevel && frequency >= MegahertzForMiddleLevel;
            return isFast ? eURP_LV.eMiddle : eURP_LV.eLow;
        }

        return score switch
        {
            < 2000 => eURP_LV.eLow,
            < 2400 => eURP_LV.eMiddle,
            _ => eURP_LV.eHigh,
        };
    }

    public static void SetShadowDistance(float distance)
    {
        if (Instance is { _URP_LV: not eURP_LV.eLow }) RenderQuality.Current.ShadowDistance = distance;
    }

    public LookProfile GetVolumeProfile(bool night) => _URP_LV switch
    {
        eURP_LV.eHigh => night ? _PostProcess_Night_High : _PostProcess_High,
        eURP_LV.eMiddle => night ? _PostProcess_Night_Middle : _PostProcess_Middle,
        _ => night ? _PostProcess_Night_Low : _PostProcess_Low,
    };

    /// <summary>Chooses the profile for the level and the open scene. No other profile may bloom.</summary>
    public void UpdateBloom()
    {
        _Volume.Profile = GetVolumeProfile(Scenes.ActiveName.Contains("night", StringComparison.OrdinalIgnoreCase));
        foreach (var each in PostProcessing.Running)
            each.Blooms = each == _Volume;
    }

    /// <summary>A new target in the window's shape: so many lines high, times the rate, but no larger than the window.</summary>
    public void UpdateCameraTarget(float fullPixel, float rate)
    {
        var size = Screen.Size * Math.Min(fullPixel / Screen.Height * rate, 1);
        _MainCameraRenderTarget?.Dispose();
        _MainCameraRenderTarget = new RenderTarget((int)size.X, (int)size.Y, highRange: _URP_LV == eURP_LV.eHigh);
        CameraController.UpdataCameraTarget();
    }

    /// <summary>A new, empty target of the size that window and level ask for.</summary>
    public void FitCameraTarget() =>
        UpdateCameraTarget(ReferenceHeight, _URP_LV switch { eURP_LV.eMiddle => 0.6375f, eURP_LV.eLow => 0.525f, _ => 1 });

    /// <summary>How much of the processor's clock counts. Chips of phones need the discount; a desktop's card doesn't.</summary>
    private static float GraphicsFactor()
    {
        if (Device.DrawsOnProcessor || Device.GraphicsName.Contains("PowerVR")) return 0.6f;
        if (Device.GraphicsName.Contains("Mali")) return 0.8f;

        return 1;
    }

    private void ApplyOptions()
    {
        var options = ClientOptions.Instance;
        options.Read();

        // Once only: a return to the login scene must not overrule what the player has chosen since.
        if (options._PlayTimes < 2 && !_levelSuggested)
        {
            _levelSuggested = true;
            options._URP_LV = GetAndroidLevel();
            if (options._URP_LV == eURP_LV.eLow) Application.TargetFrameRate = LowFrameRate;
        }

        options.UpdateData();
    }
}
