using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>The C library of most Linux systems. Nothing may depend on it, since other systems have another.</summary>
internal static class Glibc
{
    /// <summary>The function's address; 0 where there is no such library.</summary>
    public static nint Find(string function) =>
        NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, function, out var address)
            ? address
            : 0;
}
