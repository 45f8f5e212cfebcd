using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>Starts the program anew in its own process, for a graphics card whose driver fails under Linux.</summary>
internal static partial class SecondStart
{
    private const string DrawOnProcessor = "LIBGL_ALWAYS_SOFTWARE";
    private const string DriverVendor = "__GLX_VENDOR_LIBRARY_NAME";
    private const string OwnArguments = "/proc/self/cmdline";

    /// <summary>Returns only where that can't be done, or has been done already.</summary>
    public static void WithoutGraphicsCard()
    {
        if (!OperatingSystem.IsLinux()) return;
        if (!string.IsNullOrEmpty(Environment.GetEnvironmentVariable(DrawOnProcessor))) return;

        Log.Warn("The graphics card's driver fails. Trying again without it, which is slower.");

        NativeEnvironment.Set(DrawOnProcessor, "1");
        NativeEnvironment.Set(DriverVendor, "mesa");

        // Each argument ends in a zero, and the list in a null.
        string?[] arguments = File.ReadAllText(OwnArguments).Split('\0');
        arguments[^1] = null;
        _ = Execute(Environment.ProcessPath!, arguments);
    }

    [LibraryImport("libc", EntryPoint = "execv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Execute(string program, string?[] arguments);
}
