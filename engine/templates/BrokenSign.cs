namespace LanternDrift.Engine;

/// <summary>Marks the placeholder of a broken template. It has none of the components that the template promised.</summary>
public sealed class BrokenSign : Component
{
    private const float SecondsToRead = 8;

    /// <summary>Destroys an instance that is of no use to the one who asked for it. A placeholder gets time to be read.</summary>
    public static void Discard(SceneObject instance)
    {
        if (instance.Get<BrokenSign>() is null) instance.DestroyNow();
        else instance.Destroy(SecondsToRead);
    }
}
