/*
 * Turns marked methods into listeners by reflection, which runs once per runtime type. Register
 * and Unregister walk the same cached handlers, so what one adds the other can take away. The
 * cache holds methods and no receivers, so it keeps no panel alive.
 */
using System.Reflection;

namespace LanternDrift.Client;

/// <summary>Binds an object's methods that are marked <see cref="RegistUIMsgAttribute"/> as listeners.</summary>
public sealed class UIMsgDispatcher : EventDispatcher<UIMsgId>
{
    private const BindingFlags InstanceMethods = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly Dictionary<Type, Handler[]> _handlers = [];

    public void Register(object receiver)
    {
        foreach (var (id, method, isWellFormed) in HandlersOf(receiver.GetType()))
        {
            // CreateDelegate throws on a signature that doesn't fit, so a misfit is only logged
            // and the receiver's other handlers are still bound.
            if (isWellFormed) AddListener(id, method.CreateDelegate<EventCallback>(receiver));
            else Log.Error($"RegistUIMsgAttribute parameter error {receiver.GetType().Name} {method.Name}");
        }
    }

    public void Unregister(object receiver)
    {
        foreach (var (id, method, isWellFormed) in HandlersOf(receiver.GetType()))
        {
            // A fresh delegate will do, since it has the same target and method as the added one
            // and therefore equals it.
            if (isWellFormed) RemoveListener(id, method.CreateDelegate<EventCallback>(receiver));
        }
    }

    private static Handler[] HandlersOf(Type type)
    {
        if (!_handlers.TryGetValue(type, out var handlers))
        {
            handlers = FindHandlers(type);
            _handlers[type] = handlers;
        }

        return handlers;
    }

    /// <summary>
    /// GetMethods leaves out the private methods of base classes, so a handler that subclasses
    /// share must be at least protected.
    /// </summary>
    private static Handler[] FindHandlers(Type type) =>
    [
        .. from method in type.GetMethods(InstanceMethods)
           let mark = method.GetCustomAttribute<RegistUIMsgAttribute>()
           where mark is not null
           select new Handler(mark._ID, method, FitsCallback(method)),
    ];

    private static bool FitsCallback(MethodInfo method) =>
        method.ReturnType == typeof(void) && method.GetParameters() is [var only] && only.ParameterType == typeof(EventParamBase);

    private readonly record struct Handler(UIMsgId Id, MethodInfo Method, bool IsWellFormed);
}
