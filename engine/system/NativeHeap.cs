using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>The C library's heap, where pictures and a software renderer's buffers lie.</summary>
internal static unsafe class NativeHeap
{
    /// <summary>Gives free memory back to the system. Only glibc needs to be asked.</summary>
    public static void Trim()
    {
        var trim = (delegate* unmanaged<nuint, int>)FunctionOfGlibc("malloc_trim");
        if (trim is not null) trim(0);
    }

    /// <summary>0 where there is no such library.</summary>
    private static nint FunctionOfGlibc(string name) =>
        NativeLibrary.TryLoad("libc.so.6", out var library) && NativeLibrary.TryGetExport(library, name, out var function)
            ? function
            : 0;
}
