using System.Text;

namespace LanternDrift.Server;

internal static class Names
{
    public static bool Fits(string name, int minBytes, int maxBytes) =>
        Encoding.UTF8.GetByteCount(name) is var bytes && bytes >= minBytes && bytes <= maxBytes;

    public static bool IsPrintable(string name) => !name.Any(char.IsControl);
}
