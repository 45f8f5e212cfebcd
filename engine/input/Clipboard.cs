namespace LanternDrift.Engine;

public interface IClipboard
{
    string Text { get; set; }
}

/// <summary>The system's clipboard while there is a window, else one of the process's own.</summary>
public static class Clipboard
{
    public static IClipboard Device { get; set; } = new Private();

    public static string Text
    {
        get => Device.Text;
        set => Device.Text = value;
    }

    private sealed class Private : IClipboard
    {
        public string Text { get; set; } = "";
    }
}
