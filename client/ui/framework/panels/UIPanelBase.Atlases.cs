/*
 * Shares atlases among the panels by name and counts their users. SetupPanelBase registers a
 * panel's atlases and takes them back; a request for a name that isn't held waits for the
 * registration that brings it.
 */
namespace LanternDrift.Client;

// The atlases of all registered panels, counted by name.
public abstract partial class UIPanelBase
{
    private static readonly Dictionary<string, AtlasData> _atlasDataMap = [];
    private static readonly Dictionary<string, LateAtlasEvent> _lateAtlasEvent = [];

    [Bound] private SpriteAtlas?[] _usedAtlas = [];

    /// <summary>Answers at once if a panel holds the atlas, else when the first one registers it.</summary>
    public static void RequestAtlas(string name, Action<SpriteAtlas> callback)
    {
        if (_atlasDataMap.TryGetValue(name, out var held)) callback(held.atlas);
        else _lateAtlasEvent[name] = new(_lateAtlasEvent.GetValueOrDefault(name).callback + callback);
    }

    /// <summary>
    /// Only the name counts: while an entry exists, its first atlas stays the one handed out. With
    /// two panels the counter goes 1, 2, 1, and the last removal drops the entry instead of storing
    /// 0. Taking back an unknown name does nothing.
    /// </summary>
    public static void RegistAtlas(SpriteAtlas atlas, bool register)
    {
        var key = atlas.Name;
        if (_atlasDataMap.TryGetValue(key, out var held))
        {
            var count = held.counter + (register ? 1 : -1);
            if (count > 0) _atlasDataMap[key] = held with { counter = count };
            else _atlasDataMap.Remove(key);
        }
        else if (register)
        {
            _atlasDataMap[key] = new AtlasData(atlas, 1);
            // The entry is stored by now, so a callback that asks for the same name again is
            // answered at once.
            if (_lateAtlasEvent.Remove(key, out var waiting)) waiting.callback(atlas);
        }
    }

    public void RegistAtlas(bool register)
    {
        for (var slot = 0; slot < _usedAtlas.Length; slot++)
        {
            if (_usedAtlas[slot] is { } atlas) RegistAtlas(atlas, register);
            else Log.Error($"Atlas Missing {GetType().Name} {slot}");
        }
    }

    /// <summary>
    /// Until this has run, SpriteAtlas.Request finds no provider and the request is lost.
    /// </summary>
    [RunHook(RunMoment.BeforeFirstScene)]
    public static void Initial() => SpriteAtlas.Provider = RequestAtlas;

    private readonly record struct AtlasData(SpriteAtlas atlas, int counter);

    private readonly record struct LateAtlasEvent(Action<SpriteAtlas> callback);
}
