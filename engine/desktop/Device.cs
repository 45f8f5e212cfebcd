namespace LanternDrift.Engine;

/// <summary>What the game knows of the machine. A test may set each fact; it holds until the run ends.</summary>
public static class Device
{
    private static readonly string[] _softwareRenderers =
        ["llvmpipe", "softpipe", "SwiftShader", "Software", "Basic Render", "GDI Generic"];

    private static int? _megahertz;
    private static int? _megabytes;

    /// <summary>Empty without a window.</summary>
    public static string GraphicsName
    {
        get;
        set
        {
            field = value;
            DrawsOnProcessor = _softwareRenderers.Any(value.Contains);
        }
    } = "";

    /// <summary>No graphics card is at work: the driver is a software renderer.</summary>
    public static bool DrawsOnProcessor { get; private set; }

    /// <summary>The processor's highest clock; 0 where the system doesn't tell.</summary>
    public static int ProcessorMegahertz
    {
        get => _megahertz ??= ReadMegahertz();
        set => _megahertz = value;
    }

    /// <summary>How many threads can run at once.</summary>
    public static int Processors { get; set; } = Environment.ProcessorCount;

    public static int MemoryMegabytes
    {
        get => _megabytes ??= (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
        set => _megabytes = value;
    }

    private static int ReadMegahertz()
    {
        const string highest = "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq";
        const string processors = "/proc/cpuinfo";

        // Windows tells the nominal clock, which on a laptop is often less than half of the highest.
        if (!OperatingSystem.IsLinux()) return 0;
        if (File.Exists(highest) && int.TryParse(File.ReadAllText(highest), out var kilohertz)) return kilohertz / 1000;

        // Virtual machines only tell the clock of the moment.
        var lines = File.Exists(processors) ? File.ReadLines(processors) : [];
        var line = lines.FirstOrDefault(each => each.StartsWith("cpu MHz", StringComparison.Ordinal));
        return float.TryParse(line?.Split(':')[^1], out var megahertz) ? (int)megahertz : 0;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        GraphicsName = "";
        Processors = Environment.ProcessorCount;
        _megahertz = null;
        _megabytes = null;
    }
}
