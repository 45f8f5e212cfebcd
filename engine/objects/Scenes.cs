namespace LanternDrift.Engine;

/// <summary>The one scene that is open, and the way to the next.</summary>
public static class Scenes
{
    public const string Extension = ".scene";

    internal static readonly List<SceneObject> RootList = [];

    /// <summary>The open scene's file name without its extension; empty before the first.</summary>
    public static string ActiveName { get; private set; } = "";

    /// <summary>The objects without a parent, those that survive scenes included.</summary>
    public static IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>
    /// Replaces the open scene at the beginning of the next frame. When that fails, as with a broken file, the open one stays.
    /// </summary>
    public static Operation Load(string address)
    {
        var operation = new Operation();
        GameLoop.Post(() =>
        {
            if (Assets.TryGet<Template>(address, out var scene, out var error))
            {
                if (scene.IsBroken) error = $"{address}: broken";
                else Open(scene);
            }

            operation.Finish(error);
        });
        return operation;
    }

    /// <summary>The first such component on an active object.</summary>
    public static T? Find<T>() where T : class
    {
        foreach (var root in RootList)
        {
            if (root.Active && root.GetInChildren<T>() is { } found) return found;
        }

        return null;
    }

    /// <summary>Every such component on an active object.</summary>
    public static List<T> FindAll<T>() where T : class =>
        [.. RootList.Where(root => root.Active).SelectMany(root => root.GetAllInChildren<T>())];

    internal static void Open(Template scene)
    {
        // The old scene leaves first: a battle may load its own scene again.
        DestroyRoots(root => !root.SurvivesScenes);

        // What its destruction steps have made, a dying unit's effect for one, belongs to it too.
        DestroyRoots(root => !root.SurvivesScenes);
        ActiveName = Path.GetFileNameWithoutExtension(scene.Address);

        var roots = Copying.Dormant(scene.Root).Children.ToArray();
        foreach (var root in roots)
            root.Attach(null);

        foreach (var root in roots)
            root.RefreshActivity();
    }

    internal static void Close()
    {
        // What survives scenes serves the rest, so it leaves last.
        DestroyRoots(root => !root.SurvivesScenes);
        DestroyRoots(_ => true);

        // Whatever the destruction steps have made.
        DestroyRoots(_ => true);
        RootList.Clear();
        ActiveName = "";
    }

    private static void DestroyRoots(Func<SceneObject, bool> which)
    {
        foreach (var root in RootList.Where(which).Reverse().ToArray())
            root.DestroyNow();
    }
}
