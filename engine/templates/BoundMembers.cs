using System.Reflection;
using System.Reflection.Emit;

namespace LanternDrift.Engine;

/// <summary>The bound members of a class, those of its bases first, private ones included.</summary>
internal sealed class BoundMembers
{
    private const BindingFlags Own =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly Dictionary<Type, BoundMembers> _known = [];

    private readonly Dictionary<string, BoundMember> _byName = new(StringComparer.OrdinalIgnoreCase);

    private BoundMembers(Type type)
    {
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

    public static BoundMembers Of(Type type) =>
        _known.TryGetValue(type, out var known) ? known : _known[type] = new BoundMembers(type);

    /// <summary>The type of the items of an array or a list; null for anything else.</summary>
    public static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GenericTypeArguments[0]
        : null;

    /// <summary>Templates write "font-size" for FontSize.</summary>
    public static string WithoutHyphens(string name) => name.Replace("-", "", StringComparison.Ordinal);

    public BoundMember? Find(string name) => _byName.GetValueOrDefault(WithoutHyphens(name));

    // Every bullet and damage number is a copy, so this is compiled code and not reflection.
    private Action<object, object> MakeCopier() =>
        BoundMember.Compile<Action<object, object>>(null, [typeof(object), typeof(object)], code =>
        {
            foreach (var member in All.Where(member => member.CanRead))
            {
                member.EmitOwner(code, OpCodes.Ldarg_1);
                member.EmitOwner(code, OpCodes.Ldarg_0);
                member.EmitGet(code);
                if (!member.Type.IsValueType && member.Type != typeof(string))
                {
                    code.Emit(OpCodes.Call, ((Func<object?, object?>)Copying.CopyValue).Method);
                    code.Emit(OpCodes.Castclass, member.Type);
                }

                member.EmitSet(code);
            }
        });
}
