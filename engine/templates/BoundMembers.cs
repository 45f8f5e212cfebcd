using System.Reflection;
using System.Reflection.Emit;

namespace LanternDrift.Engine;

/// <summary>A field or property that carries <see cref="BoundAttribute"/>.</summary>
internal sealed class BoundMember(MemberInfo info)
{
    public MemberInfo Info { get; } = info;

    public string Name { get; } = info.GetCustomAttribute<BoundAttribute>()!.Name ?? info.Name;

    public Type Type { get; } = (info as FieldInfo)?.FieldType ?? ((PropertyInfo)info).PropertyType;

    public bool CanRead => Info is not PropertyInfo { CanRead: false };

    /// <summary>Whether a template must fill it, if the class itself doesn't.</summary>
    public bool IsRequired =>
        Info is FieldInfo { FieldType.IsValueType: false } bound
        && new NullabilityInfoContext().Create(bound).ReadState == NullabilityState.NotNull;

    public object? Get(object owner) => Info is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)Info).GetValue(owner);

    public void Set(object owner, object? value)
    {
        if (Info is FieldInfo field) field.SetValue(owner, value);
        else ((PropertyInfo)Info).SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
    }
}

/// <summary>The bound members of a class, those of its bases first, private ones included.</summary>
internal sealed class BoundMembers
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, BoundMembers> _known = [];

    private readonly Type _type;
    private readonly Dictionary<string, BoundMember> _byName = new(StringComparer.OrdinalIgnoreCase);

    private BoundMembers(Type type)
    {
        _type = type;
        var own = type.GetFields(Own).Concat<MemberInfo>(type.GetProperties(Own))
            .Where(member => member.IsDefined(typeof(BoundAttribute), inherit: false))
            .Select(member => new BoundMember(member));
        All = [.. type.BaseType is null ? [] : Of(type.BaseType).All, .. own];

        foreach (var member in All)
        {
            if (member.Info is PropertyInfo { CanWrite: false })
                throw new InvalidOperationException($"{type.Name}.{member.Name} is [Bound] but has no setter.");
            _byName[WithoutHyphens(member.Name)] = member;
        }
    }

    public IReadOnlyList<BoundMember> All { get; }

    /// <summary>Carries every readable member from the first object to the second.</summary>
    public Action<object, object> Copy => field ??= MakeCopier();

    public static BoundMembers Of(Type type) => _known.TryGetValue(type, out var known) ? known : _known[type] = new BoundMembers(type);

    /// <summary>The type of the items of an array or a list; null for anything else.</summary>
    public static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GenericTypeArguments[0]
        : null;

    /// <summary>Templates write "font-size" for FontSize.</summary>
    public static string WithoutHyphens(string name) => name.Replace("-", "", StringComparison.Ordinal);

    public BoundMember? Find(string name) => _byName.GetValueOrDefault(WithoutHyphens(name));

    // Every bullet and damage number is a copy, so this is compiled code and not reflection.
    private Action<object, object> MakeCopier()
    {
        var copyValue = typeof(Copying).GetMethod(nameof(Copying.CopyValue), BindingFlags.Static | BindingFlags.NonPublic)!;
        var method = new DynamicMethod($"Copy{_type.Name}", null, [typeof(object), typeof(object)], _type.Module, skipVisibility: true);
        var code = method.GetILGenerator();
        foreach (var member in All.Where(member => member.CanRead))
        {
            var (field, property) = (member.Info as FieldInfo, member.Info as PropertyInfo);
            code.Emit(OpCodes.Ldarg_1);
            code.Emit(OpCodes.Castclass, _type);
            code.Emit(OpCodes.Ldarg_0);
            code.Emit(OpCodes.Castclass, _type);
            if (field is not null) code.Emit(OpCodes.Ldfld, field);
            else code.Emit(OpCodes.Callvirt, property!.GetMethod!);

            if (!member.Type.IsValueType && member.Type != typeof(string))
            {
                code.Emit(OpCodes.Call, copyValue);
                code.Emit(OpCodes.Castclass, member.Type);
            }

            if (field is not null) code.Emit(OpCodes.Stfld, field);
            else code.Emit(OpCodes.Callvirt, property!.SetMethod!);
        }

        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<Action<object, object>>();
    }
}
