using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;

namespace LanternDrift.Client;

/// <summary>
/// Tells what a component holds without running any of its code: a getter may load, lay out or call the battle library.
/// It reads no static field and never looks into another object, and those are where keys and the device's id are kept.
/// </summary>
internal static partial class FieldReader
{
    private const BindingFlags OwnFields =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Characters.</summary>
    private const int LongestText = 200;

    /// <summary>Levels of structs within structs.</summary>
    private const int DeepestStruct = 2;

    /// <summary>The component's own fields first, then those of its base classes.</summary>
    public static IEnumerable<(string Name, string Value)> Read(Component component)
    {
        for (var type = component.GetType(); type != typeof(Component); type = type.BaseType!)
        {
            foreach (var field in type.GetFields(OwnFields))
                yield return (NameOf(field), ValueOf(field, component, depth: 0));
        }
    }

    public static string Describe(object? value, int depth = 0) => value switch
    {
        null => "none",
        string text => Quoted(text),
        float or double => $"{value:0.###}",
        IConvertible or Color or nint when value is ValueType => $"{value}",
        EngineObject { IsDestroyed: true } => "destroyed",
        SceneObject other => other.Name,
        Component other => $"{NameOf(other.GetType())} on {other.SceneObject.Name}",
        ICollection items when IsFromRuntime(items.GetType()) => $"{NameOf(items.GetType())} of {items.Count}",
        ValueType when depth < DeepestStruct => Parts(value, depth + 1),
        _ => NameOf(value.GetType()),
    };

    private static string ValueOf(FieldInfo field, object owner, int depth) =>
        SecretName().IsMatch(field.Name) ? "(hidden)" : Describe(field.GetValue(owner), depth);

    private static string Parts(object value, int depth)
    {
        var parts = from field in value.GetType().GetFields(OwnFields)
                    select $"{NameOf(field)} {ValueOf(field, value, depth)}";
        return $"({string.Join(", ", parts)})";
    }

    private static string Quoted(string text)
    {
        if (text.Length > LongestText) text = $"{text[..LongestText]}…";
        return $"\"{text.ReplaceLineEndings("\\n")}\"";
    }

    private static bool IsFromRuntime(Type type) => type.IsArray || type.Namespace == typeof(List<>).Namespace;

    /// <summary>The compiler calls a property's field "&lt;Name&gt;k__BackingField".</summary>
    private static string NameOf(FieldInfo field) => field.Name.TrimStart('<').Split('>')[0];

    private static string NameOf(Type type) => type.Name.Split('`')[0];

    [GeneratedRegex("secret|token|udid|deviceid|(session|survey|gateway|app)key", RegexOptions.IgnoreCase)]
    private static partial Regex SecretName();
}
