/*
 * Sorts the scanned game types into lookups by class name and by tag, and a list of implied
 * components. Only concrete, non-generic subclasses of Component get in. Named and Tagged throw an
 * error from the template's origin when nothing matches, while ImpliedBy gives null.
 */
using System.Reflection;

namespace LanternDrift.Engine;

/// <summary>
/// The components that a template can ask for. It can name no other class, so a template is data and never code.
/// </summary>
internal sealed class ComponentNames
{
    private static ComponentNames? _current;

    private readonly IReadOnlyList<Type> _scanned = GameTypes.All;
    private readonly Dictionary<string, Type> _byName = [];
    private readonly Dictionary<string, Type> _byTag = [];
    private readonly List<Type> _implied = [];

    private ComponentNames()
    {
        var components = _scanned.Where(type => type.IsSubclassOf(typeof(Component)));
        foreach (var type in components.Where(type => !type.IsAbstract && !type.IsGenericType))
        {
            // When two classes share a simple name, the first one scanned keeps it.
            _byName.TryAdd(type.Name, type);
            if (type.GetCustomAttribute<TagAttribute>() is { } tag) _byTag.TryAdd(tag.Name, type);
            if (type.IsDefined(typeof(ImpliedAttribute))) _implied.Add(type);
        }
    }

    /// <summary>
    /// Compares the lists by reference, so the tables are rebuilt once GameTypes.All returns
    /// another list.
    /// </summary>
    public static ComponentNames Current => _current?._scanned == GameTypes.All ? _current : _current = new ComponentNames();

    public Type Named(string name, Origin origin) =>
        _byName.GetValueOrDefault(name) ?? throw origin.Error($"there is no component \"{name}\"");

    public Type Tagged(string tag, Origin origin) =>
        _byTag.GetValueOrDefault(tag)
            ?? throw origin.Error($"there is no <{tag}>, only object, include, {string.Join(", ", _byTag.Keys.Order())}");

    /// <summary>
    /// Takes the first match in scan order; hyphens and case don't count, so "font-size" finds
    /// FontSize.
    /// </summary>
    public Type? ImpliedBy(string attribute) => _implied.Find(type => BoundMembers.Of(type).Find(attribute) is not null);
}
