using System.Collections;
using System.Reflection;

namespace LanternDrift.Engine;

/// <summary>Turns the text of an attribute into a value of the type that its member has.</summary>
public static class TemplateValues
{
    private static readonly Type[] _madeOfNumbers = [typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion)];
    private static readonly MethodInfo _getAsset = typeof(Assets).GetMethod(nameof(Assets.Get))!;

    /// <param name="near">The object from which "#name" is looked for.</param>
    /// <exception cref="ContentException">The text is no such value.</exception>
    public static object? Parse(Type type, TemplateValue value, SceneObject near)
    {
        try
        {
            return Parse(type, value.Text, near);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ContentException)
        {
            throw value.Origin.Error($"{value.Name}=\"{value.Text}\": {exception.Message}");
        }
    }

    /// <summary>The object of that name: at or below <paramref name="near"/>, else below its parent, and so on up.</summary>
    public static SceneObject FindNear(SceneObject near, string path)
    {
        var steps = path.Split('/', 2);
        for (var scope = near; scope is not null; scope = scope.Parent)
        {
            var named = scope.Tree().Where(each => each.Name == steps[0]);
            var reached = named.Select(each => steps.Length == 1 ? each : each.Find(steps[1]));
            if (reached.FirstOrDefault(each => each is not null) is { } found) return found;
        }

        throw new FormatException($"no object is named \"{path}\"");
    }

    /// <summary>The object itself or its component, whichever a member of that type holds.</summary>
    internal static object? PartOf(SceneObject sceneObject, Type type) =>
        type == typeof(SceneObject) ? sceneObject : sceneObject.Get(type);

    internal static object NewList(Type type, IReadOnlyList<object?> items)
    {
        var array = Array.CreateInstance(BoundMembers.ItemType(type)!, items.Count);
        for (var i = 0; i < items.Count; i++)
            array.SetValue(items[i], i);

        return type.IsArray ? array : (IList)Activator.CreateInstance(type, [array])!;
    }

    private static object? Parse(Type type, string text, SceneObject near)
    {
        if (type == typeof(string)) return text.Replace(@"\n", "\n", StringComparison.Ordinal);

        // Whoever goes through a list counts on there being one.
        if (text == "none" && BoundMembers.ItemType(type) is not null) return NewList(type, []);
        if (text == "none" && (!type.IsValueType || Nullable.GetUnderlyingType(type) is not null)) return null;

        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsEnum) return ParseEnum(type, text);
        if (type == typeof(Color)) return StyleSheet.Current.ParseColor(text);
        if (_madeOfNumbers.Contains(type)) return ParseNumbers(type, text);
        if (BoundMembers.ItemType(type) is { } itemType)
            return NewList(type, [.. Items(text).Select(item => Parse(itemType, item, near))]);
        if (type.IsAssignableTo(typeof(EngineObject))) return ParseReference(type, text, near);
        if (IsAsset(type)) return Call(_getAsset.MakeGenericMethod(type), text);

        return Call(type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)])
            ?? throw new FormatException($"a {type.Name} can't be written as text"), text);
    }

    private static string[] Items(string text) =>
        text.Contains(',')
            ? text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            : TextLines.Words(text);

    private static object ParseEnum(Type type, string text) =>
        Enum.TryParse(type, text.StartsWith('-') ? text : BoundMembers.WithoutHyphens(text), ignoreCase: true, out var value)
            ? value
            : throw new FormatException($"it must be one of {string.Join(", ", Enum.GetNames(type))}");

    private static object ParseNumbers(Type type, string text) =>
        (type.Name, TextLines.Words(text).Select(float.Parse).ToArray()) switch
        {
            (nameof(Vector2), [var both]) => new Vector2(both),
            (nameof(Vector2), [var x, var y]) => new Vector2(x, y),
            (nameof(Vector3), [var all]) => new Vector3(all),
            (nameof(Vector3), [var x, var y, var z]) => new Vector3(x, y, z),
            (nameof(Vector4), [var all]) => new Vector4(all),
            (nameof(Vector4), [var x, var y]) => new Vector4(x, y, x, y),
            (nameof(Vector4), [var x, var y, var z, var w]) => new Vector4(x, y, z, w),
            (nameof(Quaternion), [var roll]) => Angles.ToRotation(new Vector3(0, 0, roll)),
            (nameof(Quaternion), [var pitch, var yaw, var roll]) => Angles.ToRotation(new Vector3(pitch, yaw, roll)),
            var (_, numbers) => throw new FormatException($"{numbers.Length} numbers make no {type.Name}"),
        };

    private static object ParseReference(Type type, string text, SceneObject near)
    {
        var target = text is ['#', .. var name] ? FindNear(near, name) : Assets.Get<Template>(text).Root;
        return PartOf(target, type) ?? throw new FormatException($"{target.Name} has no {type.Name}");
    }

    private static bool IsAsset(Type type) =>
        type.GetInterfaces().Any(each =>
            each.IsGenericType && each.GetGenericTypeDefinition() == typeof(IAsset<>) && each.GenericTypeArguments[0] == type);

    private static object? Call(MethodInfo parser, string text) =>
        parser.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null);
}
