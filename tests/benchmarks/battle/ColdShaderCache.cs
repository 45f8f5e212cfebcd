using System.Runtime.InteropServices;

namespace LanternDrift.Tests;

/// <summary>A window that opens meanwhile has to compile all its shaders, as on a player's very first start.</summary>
internal sealed partial class ColdShaderCache : IDisposable
{
    // The driver reads the C library's environment, of which .NET only changes its own copy.
    private const string Variable = "MESA_SHADER_CACHE_DISABLE";

    public ColdShaderCache() => _ = Set(Variable, "true", overwrite: 1);

    public void Dispose() => _ = Unset(Variable);

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Set(string name, string value, int overwrite);

    [LibraryImport("libc", EntryPoint = "unsetenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Unset(string name);
}
