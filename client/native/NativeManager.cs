using System.Reflection;
using System.Runtime.InteropServices;

namespace LanternDrift.Client;

/// <summary>
/// The start-up of the game's managers, and the owner of the memory that is lent to the battle library. Its object carries
/// every <see cref="MonoSingleton"/> until the game quits.
/// </summary>
public sealed class NativeManager : Component
{
    // Decides between equal priorities, since the compiler promises no order of types.
    private static readonly string[] _order =
    [
        "AudioManager", "UIManager",
        "SDKManager", "LocalNotification", "HotfixManager", "MathManager", "LogicManager", "TimerManager", "SceneManager",
        "NetManager",
    ];

    private static readonly List<nint> _StringBufferList = [];
    private static readonly List<GCHandle> _pinnedArrays = [];
    private static NativeManager? _instance;

    /// <summary>Starts the library, then the managers: each has finished its creation step before the next is added.</summary>
    [RunHook(RunMoment.AfterFirstScene)]
    public static void Initial() => Initial(GameTypes.All);

    /// <summary>The same with only the managers among these types, for a program or a test that needs no more.</summary>
    public static void Initial(params IEnumerable<Type> types)
    {
        if (_instance.IsNotNull()) return;

        Native.Initial();
        var host = new SceneObject(nameof(NativeManager)) { SurvivesScenes = true };
        _instance = host.Add<NativeManager>();
        foreach (var manager in InOrderOfCreation(types))
            host.Add(manager);
    }

    internal static IEnumerable<Type> InOrderOfCreation(IEnumerable<Type> types) =>
        from type in types
        let mark = type.GetCustomAttribute<MonoSingleton>()
        where mark is not null
        orderby mark.Priority descending, PlaceInOrder(type), type.Name
        select type;

    internal static nint ReleaseSoon(nint text)
    {
        _StringBufferList.Add(text);
        return text;
    }

    internal static nint PinBriefly(Array array)
    {
        _pinnedArrays.Add(GCHandle.Alloc(array, GCHandleType.Pinned));
        return _pinnedArrays[^1].AddrOfPinnedObject();
    }

    protected override void OnUpdate() => ClearStringBuffer();

    protected override void OnDestroy()
    {
        if (_instance == this) _instance = null;
        ClearStringBuffer();
        Native.End();
    }

    private static int PlaceInOrder(Type manager)
    {
        var place = Array.IndexOf(_order, manager.Name);
        return place >= 0 ? place : int.MaxValue;
    }

    // Managers that are destroyed after this one can still make texts.
    [RunHook(RunMoment.AfterQuit)]
    private static void ClearStringBuffer()
    {
        foreach (var text in _StringBufferList)
            Marshal.FreeCoTaskMem(text);

        foreach (var pin in _pinnedArrays)
            pin.Free();

        _StringBufferList.Clear();
        _pinnedArrays.Clear();
    }
}
