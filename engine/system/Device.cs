namespace LanternDrift.Engine;

/// <summary>What the machine can do. A test sets the facts that it needs.</summary>
public static class Device
{
    private const int UsualMegahertz = 3000;

    static Device() => Forget();

    public static int MemoryMegabytes { get; set; }

    /// <summary>The processor's top clock, or a usual one where the system doesn't tell.</summary>
    public static int ProcessorMegahertz { get; set; }

    /// <summary>What draws the window, as its driver names it. Empty without a window.</summary>
    public static string GraphicsName { get; set; } = "";

    /// <summary>How often the sides of a picture are halved before it is kept, to spare memory.</summary>
    public static int TextureLimit { get; set; }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        MemoryMegabytes = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
        (ProcessorMegahertz, GraphicsName, TextureLimit) = (ReadMegahertz() ?? UsualMegahertz, "", 0);
    }

    private static int? ReadMegahertz()
    {
        const string topClock = "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq", summary = "/proc/cpuinfo";
        const string windowsKey = @"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\CentralProcessor\0";
        try
        {
            if (OperatingSystem.IsWindows()) return Microsoft.Win32.Registry.GetValue(windowsKey, "~MHz", null) as int?;
            if (File.Exists(topClock) && int.TryParse(File.ReadAllText(topClock), out var kilohertz)) return kilohertz / 1000;

            // A virtual machine knows only its present clock.
            var line = File.ReadLines(summary).FirstOrDefault(line => line.StartsWith("cpu MHz", StringComparison.Ordinal));
            return float.TryParse(line?.Split(':')[^1], out var megahertz) ? (int)megahertz : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
