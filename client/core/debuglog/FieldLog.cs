/*
 * Turns an object graph into indented text by reflection. GetFieldLoopLog starts Loop, whose local
 * Walk opens objects depth first and passes a LoopData per member to the callback; the callback
 * indents by layer and has Describe write the line. MembersOf decides what counts as a member:
 * entries for lists and dictionaries, fields and properties for other objects. Loop and
 * GetFieldLoopLog keep separate number maps, one for the callback's data and one for the printed
 * marks.
 */
using System.Collections;
using System.Reflection;
using System.Text;

namespace LanternDrift.Client;

/// <summary>Writes any object's members as an indented tree, for debugging. Only the depth limit ends a cycle.</summary>
public static class FieldLog
{
    public const int UsualMaxLayer = 10;

    private const string TypeTagTitle = "    <";
    private const int IndentOfLayer = 2;

    /// <summary>
    /// Printed but not opened. The match is by exact type; opening a DateTime, for one, would
    /// follow its Date property to another DateTime, down to the depth limit.
    /// </summary>
    private static readonly HashSet<Type> IgnoreStructTypes =
    [
        typeof(Guid), typeof(bool), typeof(string), typeof(int), typeof(ushort), typeof(uint), typeof(ulong), typeof(float),
        typeof(long), typeof(byte), typeof(DateTime), typeof(Matrix4x4),
    ];

    /// <summary>
    /// Matched by assignability, so derived types stay closed too.
    /// </summary>
    private static readonly Type[] IgnoreClassTypes =
        [typeof(Delegate), typeof(Assembly), typeof(Type), typeof(System.Reflection.Pointer), typeof(SceneObject)];

    public static void LogFieldLoop(string title, object? target, int maxLayer = UsualMaxLayer, EngineObject? context = null) =>
        Log.Info($"{title}:\n{GetFieldLoopLog(target, maxLayer)}", context);

    public static string GetFieldLoopLog(object? target, int maxLayer = UsualMaxLayer)
    {
        var text = new StringBuilder("尋訪物件所有變數值（[F] Field, [P] Property, [M] Member）：\n");
        text.Append(target is null ? "null" : WithType(target));

        var printed = new Dictionary<object, int>();
        // One layer more than asked, so that the limit can be reported: with 10, members of layers
        // 1 to 9 are described and layer 10 yields the limit text.
        Loop(target, maxLayer + 1, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, member =>
        {
            text.Append('\n').Append(' ', IndentOfLayer * member.memberOwnerLayer);
            if (member.memberOwnerLayer >= maxLayer)
            {
                text.Append("超出最大遞迴次數");
                // Ends an object after one such line. For a list or dictionary Loop goes on, so
                // each entry gets one.
                return LoopFuncResult.NextOwner;
            }

            text.Append(Describe(member, printed));
            return LoopFuncResult.Continue;
        });
        return text.Append("\n<End>\n").ToString();
    }

    /// <summary>Visits the members of the target and, depth first, theirs. An object at depth maxLayer is not opened.</summary>
    public static void Loop(object? target, int maxLayer, BindingFlags flags, Func<LoopData, LoopFuncResult> loopFunc)
    {
        var numbers = new Dictionary<object, int>();
        Walk(target, 1);

        bool Walk(object? owner, int layer)
        {
            // True means carry on with the next member; false comes only from Break and ends the
            // walk through the callers.
            if (owner is null || layer >= maxLayer || IsIgnored(owner.GetType())) return true;
            foreach (var member in MembersOf(owner, layer, flags))
            {
                var answer = loopFunc(member with { memberLoopData = GetObjIdxFunc(numbers, member.memberVal) });
                if (answer == LoopFuncResult.NextOwner && owner is not (IList or IDictionary)) break;
                if (answer == LoopFuncResult.Break || !Walk(member.memberVal, layer + 1)) return false;
            }

            return true;
        }
    }

    private static bool IsIgnored(Type type) => IgnoreStructTypes.Contains(type) || IgnoreClassTypes.Any(type.IsAssignableTo);

    /// <summary>
    /// Arrays and lists match IList first. A collection's own properties, such as Count, are left
    /// out.
    /// </summary>
    private static IEnumerable<LoopData> MembersOf(object owner, int layer, BindingFlags flags) => owner switch
    {
        IList list => EntriesOf(list, layer),
        IDictionary map => EntriesOf(map, layer),
        _ => FieldsOf(owner, layer, flags).Concat(PropertiesOf(owner, layer, flags)),
    };

    private static IEnumerable<LoopData> EntriesOf(IList list, int layer)
    {
        var index = 0;
        foreach (var entry in list)
            yield return new LoopData(layer, list, entry, stuffData_listStuff: new(index++));
    }

    private static IEnumerable<LoopData> EntriesOf(IDictionary map, int layer)
    {
        var index = 0;
        foreach (var key in map.Keys)
        {
            // Key and value are separate members with the same index, shown as [0 key] and [0
            // val].
            yield return new LoopData(layer, map, key, stuffData_dictionaryStuff: new(index, isKeyElseVal: true));
            yield return new LoopData(layer, map, map[key], stuffData_dictionaryStuff: new(index, isKeyElseVal: false));
            index++;
        }
    }

    /// <summary>
    /// An auto-property turns up twice, as its backing field here and again among the properties.
    /// Private fields declared in a base class are not returned by GetFields.
    /// </summary>
    private static IEnumerable<LoopData> FieldsOf(object owner, int layer, BindingFlags flags) =>
        from field in owner.GetType().GetFields(flags)
        select new LoopData(layer, owner, field.GetValue(owner), stuffData_field: new(field));

    private static IEnumerable<LoopData> PropertiesOf(object owner, int layer, BindingFlags flags) =>
        from property in owner.GetType().GetProperties(flags)
        select ReadProperty(owner, layer, property);

    private static LoopData ReadProperty(object owner, int layer, PropertyInfo property)
    {
        try
        {
            // Runs the getter, with whatever it does. An indexer needs arguments and so throws
            // here, which the catch turns into a null marked as failed; a property without a
            // getter gives an unmarked null.
            var value = property.CanRead ? property.GetValue(owner) : null;
            return new LoopData(layer, owner, value, stuffData_property: new(property, isReadFail: false));
        }
        catch (Exception)
        {
            return new LoopData(layer, owner, null, stuffData_property: new(property, isReadFail: true));
        }
    }

    private static LoopIdxData? GetObjIdxFunc(Dictionary<object, int> numbers, object? obj)
    {
        if (obj is null or ValueType) return null;
        // The count before adding becomes the number, so the first object gets 0. Keys compare by
        // Equals, so two equal strings share a number.
        var looped = !numbers.TryAdd(obj, numbers.Count);
        return new LoopIdxData(numbers[obj], looped);
    }

    private static string Describe(LoopData member, Dictionary<object, int> printed)
    {
        var (label, declared) = LabelOf(member);
        // Null has no runtime type, so the declared one is shown, which for collection entries is
        // object.
        if (member.memberVal is not { } value) return $"{label} = null{TypeTagTitle}{declared.Name}>";
        if (GetObjIdxFunc(printed, value) is not { } number) return $"{label} = {WithType(value)}";
        if (number.looped) return $"{label} = 同 ~{number.idx}~";

        return $"{label} = {WithType(value)} ~{number.idx}~";
    }

    private static (string Label, Type Declared) LabelOf(LoopData member)
    {
        if (member.stuffData_field?.fieldInfo is { } field) return ($"[F] {field.Name}", field.FieldType);
        if (member.stuffData_property?.propertyInfo is { } property) return ($"[M] {property.Name}", property.PropertyType);
        if (member.stuffData_dictionaryStuff is not { } entry) return ($"[{member.stuffData_listStuff?.index}]", typeof(object));

        var half = entry.isKeyElseVal ? "key" : "val";
        return ($"[{entry.index} {half}]", typeof(object));
    }

    private static string WithType(object value) => $"{value}{TypeTagTitle}{value.GetType().FullName}>";
}
