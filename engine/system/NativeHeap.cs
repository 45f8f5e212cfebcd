namespace LanternDrift.Engine;

/// <summary>The C library's heap, where pictures and a software renderer's buffers lie.</summary>
internal static unsafe class NativeHeap
{
    public const int LargestBlockBytes = 32 << 20;

    // The numbers of mallopt's two options.
    private const int TrimThreshold = -1;
    private const int MapThreshold = -3;

    private const int MostFreeBytesKept = 256 << 20;

    /// <summary>
    /// A software renderer frees its buffers after every frame. By itself glibc may give them back to the system each
    /// time, and thousands of page faults then fetch them again.
    /// </summary>
    public static void KeepFreedMemory()
    {
        var setOption = (delegate* unmanaged<int, int, int>)Glibc.Find("mallopt");
        if (setOption is null) return;

        setOption(TrimThreshold, MostFreeBytesKept);
        setOption(MapThreshold, LargestBlockBytes);
    }

    /// <summary>Gives free memory back to the system. Only glibc needs to be asked.</summary>
    public static void Trim()
    {
        var trim = (delegate* unmanaged<nuint, int>)Glibc.Find("malloc_trim");
        if (trim is not null) trim(0);
    }
}
