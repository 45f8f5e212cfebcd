using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>
/// The process's own environment under Linux, which native libraries and a new start read. .NET only copies it.
/// </summary>
internal static partial class NativeEnvironment
{
    public static void Set(string name, string value) => _ = SetVariable(name, value, overwrite: 1);

    /// <summary>Leaves what the player has set.</summary>
    public static void SetIfMissing(string name, string value) => _ = SetVariable(name, value, overwrite: 0);

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
}
