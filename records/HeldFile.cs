namespace LanternDrift.Records;

/// <summary>
/// A virus scanner, a backup or a sync tool may have a file open for a moment. Under Windows nobody can replace it meanwhile, and
/// if it is locked, nobody can even read it, on any system. The engine has no other code of this room, and compiles this file for
/// itself.
/// </summary>
internal static class HeldFile
{
    private const int Attempts = 50;
    private const int MillisecondsBetweenAttempts = 20;

    // Error numbers of Windows. The last is what replacing a file says when the old one can't be taken away.
    private const int AccessDenied = 5;
    private const int SharingViolation = 32;
    private const int OldFileStays = 1175;

    // What a lock is called elsewhere.
    private const int LinuxWouldBlock = 11;
    private const int MacWouldBlock = 35;

    /// <summary>Tries again for about a second. Any other failure, such as a full disk, comes through at once.</summary>
    public static void Insist(Action replace) => Insist(() =>
    {
        replace();
        return true;
    });

    /// <inheritdoc cref="Insist(Action)"/>
    public static T Insist<T>(Func<T> open)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return open();
            }
            catch (Exception failure) when (attempt < Attempts && IsHeld(failure))
            {
                Thread.Sleep(MillisecondsBetweenAttempts);
            }
        }
    }

    private static bool IsHeld(Exception failure)
    {
        var error = failure.HResult & 0xFFFF;
        if (OperatingSystem.IsWindows()) return error is AccessDenied or SharingViolation or OldFileStays;

        return error == (OperatingSystem.IsMacOS() ? MacWouldBlock : LinuxWouldBlock);
    }
}
