namespace LanternDrift.Client;

/// <summary>A plain object that is made on first use, by whichever thread comes first.</summary>
public abstract class Singleton<T> where T : class, new()
{
    private static object? _lock = new();
    private static T? _instance;

    public static T Instance => LazyInitializer.EnsureInitialized(ref _instance, ref _lock, static () => new T());
}
