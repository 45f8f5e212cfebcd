namespace LanternDrift.Client;

public static class VersionManager
{
    public const int Number1 = 0;
    public const int Number2 = 6;
    public const int Number3 = 2;
    public const int Revision = 16405;

    public static bool IsDeveloperBuild =>
#if DEBUG
        true;
#else
        false;
#endif

    public static string VersionTextWithoutSVN { get; } = $"{Number1}.{Number2}.{Number3}";

    public static string VersionText { get; } = $"{VersionTextWithoutSVN}.{Revision}";
}
