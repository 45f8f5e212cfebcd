namespace LanternDrift.Tests;

/// <summary>Says to the views what the battle library would.</summary>
internal static class Reports
{
    /// <summary>The argument of a callback. It lasts until the next block of its type.</summary>
    public static nint Block<T>(T value) where T : unmanaged => TNativeStruct<T>.Set(value).Pack();

    public static void Raise(World.EventType type, int num = 0) =>
        World.Instance!.SendEventCS(Block(new World.SendEventData { EventType = (int)type, num = num }));
}
