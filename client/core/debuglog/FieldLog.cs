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

    private static readonly HashSet<Type> IgnoreStructTypes =
    [
        typeof(Guid), typeof(bool), typeof(string), typeof(int), typeof(ushort), typeof(uint), typeof(ulong), typeof(float),
        typeof(long), typeof(byte), typeof(DateTime), typeof(Matrix4x4),
    ];

    private static readonly Type[] IgnoreClassTypes =
        [typeof(Delegate), typeof(Assembly), typeof(Type), typeof(System.Reflection.Pointer), typeof(SceneObject)];

    public static void LogFieldLoop(string title, object? target, int maxLayer = UsualMaxLayer, EngineObject? context = null) =>
        Log.Info($"{title}:\n{GetFieldLoopLog(target, maxLayer)}", context);

    public static string GetFieldLoopLog(object? target, int maxLayer = UsualMaxLayer)
    {
        var text = new StringBuilder("尋訪物件所有變數值（[F] Field, [P] Property, [M] Member）：\n");
        text.Append(target is null ? "null" : WithType(target));

        var printed = new Dictionary<object, int>();
        Loop(target, maxLayer + 1, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, member =>
        {
            text.Append('\n').Append(' ', IndentOfLayer * member.memberOwnerLayer);
            if (member.memberOwnerLayer >= maxLayer)
            {
                text.Append("超出最大遞迴次數");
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

    private static IEnumerable<LoopData> MembersOf(object owner, int layer, BindingFlags flags) => owner switch
    {
        IList list => list.Cast<object?>().Select((entry, i) => new LoopData(layer, owner, entry, stuffData_listStuff: new(i))),
        IDictionary map => map.Keys.Cast<object>().SelectMany((key, i) => (LoopData[])
        [
            new(layer, owner, key, stuffData_dictionaryStuff: new(i, isKeyElseVal: true)),
            new(layer, owner, map[key], stuffData_dictionaryStuff: new(i, isKeyElseVal: false)),
        ]),
        _ => owner.GetType().GetFields(flags)
            .Select(each => new LoopData(layer, owner, each.GetValue(owner), stuffData_field: new(each)))
            .Concat(owner.GetType().GetProperties(flags).Select(each => ReadProperty(owner, layer, each))),
    };

    private static LoopData ReadProperty(object owner, int layer, PropertyInfo property)
    {
        try
        {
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
        var looped = !numbers.TryAdd(obj, numbers.Count);
        return new LoopIdxData(numbers[obj], looped);
    }

    private static string Describe(LoopData member, Dictionary<object, int> printed)
    {
        var (label, declared) = member switch
        {
            { stuffData_field.fieldInfo: { } field } => ($"[F] {field.Name}", field.FieldType),
            { stuffData_property.propertyInfo: { } property } => ($"[M] {property.Name}", property.PropertyType),
            { stuffData_dictionaryStuff: { } entry } =>
                ($"[{entry.index} {(entry.isKeyElseVal ? "key" : "val")}]", typeof(object)),
            _ => ($"[{member.stuffData_listStuff?.index}]", typeof(object)),
        };
        if (member.memberVal is not { } value) return $"{label} = null{TypeTagTitle}{declared.Name}>";

        return GetObjIdxFunc(printed, value) switch
        {
            { looped: true, idx: var number } => $"{label} = 同 ~{number}~",
            { idx: var number } => $"{label} = {WithType(value)} ~{number}~",
            null => $"{label} = {WithType(value)}",
        };
    }

    private static string WithType(object value) => $"{value}{TypeTagTitle}{value.GetType().FullName}>";
}
