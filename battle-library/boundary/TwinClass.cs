using System.Reflection;

namespace GameCenterPlugin;

/// <summary>A class of twins with its functions, found by reflection once.</summary>
internal sealed class TwinClass
{
    /// <summary>A function's handle is its place here; 0 means none.</summary>
    internal static readonly List<Action<Twin, Block>?> Functions = [null];

    private static readonly Dictionary<string, TwinClass> _classes = typeof(Twin).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(Twin)) && !type.IsAbstract)
        .Select(type => new TwinClass(type))
        .ToDictionary(type => type.Name);

    private readonly Type _type;
    private readonly Dictionary<string, nint> _handles = [];

    private TwinClass(Type type)
    {
        _type = type;
        Name = type.Name[..^nameof(Twin).Length];

        var bind = typeof(TwinClass).GetMethod(nameof(Bind), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(type).CreateDelegate<Func<MethodInfo, Action<Twin, Block>>>();
        foreach (var method in type.GetMethods(BindingFlags.Public | BindingFlags.Instance))
        {
            if (method.GetParameters() is not [var only] || only.ParameterType != typeof(Block)) continue;
            _handles.Add(method.Name, Functions.Count);
            Functions.Add(bind(method));
        }
    }

    public string Name { get; }

    public static TwinClass? Named(string name) => _classes.GetValueOrDefault(name);

    /// <summary>The function does nothing on a twin of another class.</summary>
    public static Action<Twin, Block>? FunctionAt(nint handle) =>
        (nuint)handle < (nuint)Functions.Count ? Functions[(int)handle] : null;

    public nint FunctionHandle(string name) => _handles.GetValueOrDefault(name);

    public Twin New(Library library)
    {
        var twin = (Twin)Activator.CreateInstance(_type)!;
        twin.Library = library;
        twin.Class = this;
        return twin;
    }

    private static Action<Twin, Block> Bind<T>(MethodInfo method) where T : Twin
    {
        var function = method.CreateDelegate<Action<T, Block>>();
        return (twin, block) =>
        {
            if (twin is T own) function(own, block);
        };
    }
}
