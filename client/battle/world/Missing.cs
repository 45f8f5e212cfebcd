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

        GoOnWithout(address, "is not in the catalog");
        return false;
    }

    /// <summary>The row, or none, which is told. The id 0 names nothing, and that is no fault.</summary>
    public static CDatasetRes_prefabData? EffectRow(int id)
    {
        var row = GameDataManager.GetData<CDatasetRes_prefabData>(id);
        if (row is null && id != 0) GoOnWithout($"effect {id}", "has no row");
        return row;
    }

    [RunHook(RunMoment.AfterQuit)]
    public static void Forget() => _told.Clear();

    private static void GoOnWithout(string what, string reason)
    {
        if (_told.Add(what)) Log.Warn($"The battle goes on without {what}, which {reason}.");
    }
}
