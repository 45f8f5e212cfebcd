using System.Linq.Expressions;
using System.Reflection;

namespace LanternDrift.Client;

// A component's members as the battle library names them: instance members, public or not, inherited too unless private to a
// base class, of exactly the type that is asked for. Each is searched for once. A failure inside one is logged and goes no
// further.
public abstract partial class NativeComponent
{
    private const BindingFlags _fieldFlags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly Dictionary<(Type Class, string Name, Type Value), MemberInfo?> _valueMembers = [];
    private static readonly Dictionary<(Type Class, string Name), MethodCacheData> _csMethodCacheDic = [];
    private static readonly List<MethodCacheData> _csMethodCacheList = [];

    /// <summary>The lasting number of a class's method that takes one address, or -1. No other method can be called.</summary>
    internal static int MethodIndex(Type type, string name)
    {
        if (_csMethodCacheDic.TryGetValue((type, name), out var known)) return known._Index;

        var method = type.GetMethods(_fieldFlags).FirstOrDefault(method =>
            method.Name == name && !method.IsGenericMethod
            && method.GetParameters() is [var only] && only.ParameterType == typeof(nint));
        if (method is null) return -1;

        var entry = new MethodCacheData(method, _csMethodCacheList.Count, $"{type.Name}.{name}");
        _csMethodCacheList.Add(entry);
        _csMethodCacheDic[(type, name)] = entry;
        return entry._Index;
    }

    internal void CallMethod(int methodIndex, nint block)
    {
        try
        {
            if ((uint)methodIndex < (uint)_csMethodCacheList.Count) _csMethodCacheList[methodIndex].Invoke(this, block);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }

    private T GetMember<T>(string name, T fallback)
    {
        try
        {
            return FindValue<T>(name) switch
            {
                FieldInfo field => (T)field.GetValue(this)!,
                PropertyInfo property => (T)property.GetValue(this)!,
                _ => fallback,
            };
        }
        catch (Exception exception)
        {
            Log.Exception(exception.InnerException ?? exception, this);
            return fallback;
        }
    }

    private void SetMember<T>(string name, T value)
    {
        try
        {
            var member = FindValue<T>(name);
            (member as FieldInfo)?.SetValue(this, value);
            (member as PropertyInfo)?.SetValue(this, value);
        }
        catch (Exception exception)
        {
            Log.Exception(exception.InnerException ?? exception, this);
        }
    }

    private MemberInfo? FindValue<T>(string name)
    {
        var type = GetType();
        if (_valueMembers.TryGetValue((type, name, typeof(T)), out var member)) return member;

        member = type.GetFields(_fieldFlags).FirstOrDefault(field => field.Name == name && field.FieldType == typeof(T));
        member ??= type.GetProperties(_fieldFlags).FirstOrDefault(found => found.Name == name && found.PropertyType == typeof(T));
        return _valueMembers[(type, name, typeof(T))] = member;
    }

    private sealed record MethodCacheData(MethodInfo _MethodInfo, int _Index, string _Name)
    {
        /// <summary>Compiled once, since the battle calls some of these many times a frame.</summary>
        public Action<NativeComponent, nint> Invoke { get; } = Compile(_MethodInfo);

        private static Action<NativeComponent, nint> Compile(MethodInfo method)
        {
            var component = Expression.Parameter(typeof(NativeComponent));
            var block = Expression.Parameter(typeof(nint));
            var call = Expression.Call(Expression.Convert(component, method.ReflectedType!), method, block);
            return Expression.Lambda<Action<NativeComponent, nint>>(call, component, block).Compile();
        }
    }
}
