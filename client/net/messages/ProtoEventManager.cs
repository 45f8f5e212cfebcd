using System.Reflection;
using Google.Protobuf;

namespace LanternDrift.Client;

/// <summary>
/// Hands a received message to the live objects whose classes have a <see cref="RegistProtoEvent"/> handler for it: state
/// managers first, then panels, then other UI parts. All get the same parsed object.
/// </summary>
public static class ProtoEventManager
{
    private const int ManagerPriority = 100;
    private const int PanelPriority = 90;
    private const BindingFlags InstanceMethods = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly Dictionary<eMsgID, List<DoEventData>> _eventPool = [];

    // An array is replaced and never changed, so a handler may open and close panels while a delivery walks it.
    private static readonly Dictionary<Type, IProtoReceiver[]> _objPool = [];

    public static void RegistEventObject<T>(T obj) where T : class, IProtoReceiver
    {
        var live = LiveObjectsOf(obj.GetType());
        if (!live.Contains(obj)) _objPool[obj.GetType()] = [.. live, obj];
    }

    public static void UnregistEventObject<T>(T obj) where T : class, IProtoReceiver =>
        _objPool[obj.GetType()] = Array.FindAll(LiveObjectsOf(obj.GetType()), live => live != obj);

    /// <summary>A handler that throws is logged and the others still run. A malformed body is logged and reaches none.</summary>
    public static void OnDoEvent(eMsgID id, ByteBuffer buffer)
    {
        if (!_eventPool.TryGetValue(id, out var entries)) return;

        IMessage? message = null;
        try
        {
            foreach (var entry in entries)
            {
                var receivers = LiveObjectsOf(entry.type);
                if (receivers.Length == 0) continue;
                message = entry.doEvent.MessageFrom(buffer, message);
                Serve(entry, receivers, message);
            }
        }
        catch (InvalidProtocolBufferException exception)
        {
            Log.Error($"Net: message {(int)id} is malformed and skipped: {exception.Message}");
        }
    }

    [RunHook(RunMoment.AfterFirstScene)]
    public static void Initial()
    {
        Log.Info("ProtoEventManager.Initial()");
        AddHandlers(GameTypes.All);
    }

    internal static void AddHandlers(IEnumerable<Type> types)
    {
        var receivers = types
            .Where(type => type is { IsAbstract: false, IsClass: true, ContainsGenericParameters: false })
            .Where(type => type.IsAssignableTo(typeof(IProtoReceiver)));
        foreach (var type in receivers)
        {
            foreach (var method in type.GetMethods(InstanceMethods))
            {
                if (method.GetCustomAttribute<RegistProtoEvent>() is { } mark && DoEvent.Bind(type, method) is { } handler)
                    Add(mark._ID, new DoEventData(type, PriorityOf(type), handler));
            }
        }
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget()
    {
        _eventPool.Clear();
        _objPool.Clear();
    }

    private static void Add(eMsgID id, DoEventData entry)
    {
        if (!_eventPool.TryGetValue(id, out var entries)) _eventPool[id] = entries = [];
        entries.Insert(entries.FindLastIndex(earlier => earlier.priority >= entry.priority) + 1, entry);
    }

    private static int PriorityOf(Type type) =>
        type.IsAssignableTo(typeof(ILogicBase)) ? ManagerPriority : type.IsAssignableTo(typeof(IProtoPanel)) ? PanelPriority : 0;

    private static IProtoReceiver[] LiveObjectsOf(Type type) => _objPool.GetValueOrDefault(type, []);

    private static void Serve(DoEventData entry, IProtoReceiver[] receivers, IMessage message)
    {
        foreach (var receiver in receivers)
        {
            var live = LiveObjectsOf(entry.type);
            if (live != receivers && !live.Contains(receiver)) continue;
            try
            {
                entry.doEvent.Call(receiver, message);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, receiver);
            }
        }
    }

    private readonly record struct DoEventData(Type type, int priority, DoEvent doEvent);
}
