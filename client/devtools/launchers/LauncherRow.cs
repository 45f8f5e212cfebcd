namespace LanternDrift.Client;

/// <summary>A row of a launcher: what it starts, and the scene's address. Without its records it stays blank.</summary>
public abstract class LauncherRow : Component
{
    [Bound] protected Button _btnEnter = null!;
    [Bound] protected Label _textID = null!;
    [Bound] protected Label _textPath = null!;

    protected static string AsId(int id) => $"<color=#00ff4d>{id}</color>";

    protected static string AsName(string name) => $"(<color=yellow>{name}</color>)";
}
