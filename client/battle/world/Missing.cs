namespace LanternDrift.Client;

/// <summary>Tells of a missing file or row once a battle, however many units ask for it.</summary>
internal static class Missing
{
    private static readonly HashSet<string> _told = [];

    public static void Tell(string line)
    {
        if (_told.Add(line)) Log.Error(line);
    }

    /// <summary>For what the battle can do without: false, and told, when the catalog lacks the template.</summary>
    public static bool IsThere(string address)
    {
        if (Assets.Exists(address)) return true;

        if (_told.Add(address)) Log.Warn($"The battle goes on without {address}, which is not in the catalog.");
        return false;
    }

    [RunHook(RunMoment.AfterQuit)]
    public static void Forget() => _told.Clear();
}
