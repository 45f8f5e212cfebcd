namespace LanternDrift.Records;

/// <summary>
/// Under Windows a virus scanner, a backup or a sync tool may have a file open for a moment, and nobody can replace it
/// meanwhile. The engine has no other code of this room, and compiles this file for itself.
/// </summary>
internal static class HeldFile
{
    private const int Attempts = 50;
    private const int MillisecondsBetweenAttempts = 20;

    // Error numbers of Windows. The last is what replacing a file says when the old one can't be taken away.
    private const int AccessDenied = 5;
    private const int SharingViolation = 32;
    private const int OldFileStays = 1175;

    /// <summary>Tries again for about a second. Any other failure, such as a full disk, comes through at once.</summary>
    public static void Insist(Action replace)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                replace();
                return;
            }
            catch (Exception failure) when (attempt < Attempts && IsHeld(failure))
            {
                Thread.Sleep(MillisecondsBetweenAttempts);
            }
        }
    }

    private static bool IsHeld(Exception failure) =>
        OperatingSystem.IsWindows() && (failure.HResult & 0xFFFF) is AccessDenied or SharingViolation or OldFileStays;
}
