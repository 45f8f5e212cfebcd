using System.Text;

namespace GameCenterPlugin;

/// <summary>Writes to the client's log.</summary>
internal sealed unsafe class Log
{
    public nint Sink { get; set; }

    public void Info(string text) => Write(text, 0);

    public void Warning(string text) => Write(text, 1);

    public void Error(string text) => Write(text, 2);

    private void Write(string text, int level)
    {
        if (Sink == 0) return;

        var write = (delegate* unmanaged<byte*, int, void>)Sink;
        fixed (byte* utf8 = Encoding.UTF8.GetBytes(text + '\0'))
            write(utf8, level);
    }
}
