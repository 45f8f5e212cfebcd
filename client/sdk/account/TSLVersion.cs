namespace LanternDrift.Client.Sdk;

public sealed class TSLVersion(IReadOnlyDictionary<string, string?> info)
{
    public int Major { get; } = int.Parse(info["major"]!);

    public int Minor { get; } = int.Parse(info["minor"]!);

    public int Patch { get; } = int.Parse(info["patch"]!);

    public string? PreRelease { get; } = info["pre_release"];

    public string? Build { get; } = info["build"];

    public int Update { get; } = int.Parse(info["update"]!);

    /// <summary>"Beta 2" becomes "beta.2".</summary>
    public static string CompactPreRelease(string raw) =>
        raw.Split(' ') is [var stage, var number] ? $"{stage.ToLowerInvariant()}.{number}" : raw;

    public string SemanticVersion() => $"{Major}.{Minor}.{Patch}"
        + (string.IsNullOrEmpty(PreRelease) ? "" : $"-{CompactPreRelease(PreRelease)}")
        + (string.IsNullOrEmpty(Build) ? "" : $"+{Build}");

    public string GeneralName() => Update < 1 ? SemanticVersion() : $"{SemanticVersion()} with SU{Update}";

    public string UnqualifiedName() => Update < 1 ? PreRelease ?? "Original Release" : WithUpdate(PreRelease ?? "Release");

    public string QualifiedName() => Update < 1 ? $"{SemanticVersion()} Original Release" : WithUpdate(SemanticVersion());

    private string WithUpdate(string name) => $"{name} with Supplemental Update {Update}";
}
