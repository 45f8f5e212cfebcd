using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace LanternDrift.Server;

internal static class Secret
{
    /// <summary>Takes the same time wherever the two differ.</summary>
    public static bool Matches(string given, string expected) =>
        CryptographicOperations.FixedTimeEquals(MemoryMarshal.AsBytes(given.AsSpan()), MemoryMarshal.AsBytes(expected.AsSpan()));
}
