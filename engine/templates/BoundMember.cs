/*
 * Reaches one member of an object in two ways. Get and Set use reflection on each call, while
 * Setter and Getter compile a delegate on first use and keep it. The Emit methods each write one
 * step of IL for Compile, and the copier in BoundMembers strings the same steps together.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace LanternDrift.Engine;

/// <summary>A field or property that carries <see cref="BoundAttribute"/>.</summary>
internal sealed class BoundMember(MemberInfo info)
{
    private Delegate? _setter;
    private Delegate? _getter;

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
        // Without the flag below, an exception from a property's setter would arrive wrapped in a
        // TargetInvocationException.
        if (Info is FieldInfo field) field.SetValue(owner, value);
        else ((PropertyInfo)Info).SetValue(owner, value, BindingFlags.DoNotWrapExceptions, null, null, null);
    }

    /// <summary>For what is set every frame: no boxing, no reflection.</summary>
    public Action<object, T> Setter<T>() =>
        (Action<object, T>)(_setter ??= Compile<Action<object, T>>(null, [typeof(object), Type], code =>
        {
            EmitOwner(code, OpCodes.Ldarg_0);
            code.Emit(OpCodes.Ldarg_1);
            EmitSet(code);
        }));

    public Func<object, T> Getter<T>() => (Func<object, T>)(_getter ??= Compile<Func<object, T>>(Type, [typeof(object)], code =>
    {
        EmitOwner(code, OpCodes.Ldarg_0);
        EmitGet(code);
    }));

    /// <summary>
    /// Emit the target owner before the value, since EmitSet takes the value from the top of the
    /// stack and the owner from beneath it.
    /// </summary>
    public void EmitOwner(ILGenerator code, OpCode argument)
    {
        code.Emit(argument);
        code.Emit(OpCodes.Castclass, Info.DeclaringType!);
    }

    public void EmitGet(ILGenerator code)
    {
        if (Info is FieldInfo field) code.Emit(OpCodes.Ldfld, field);
        else code.Emit(OpCodes.Callvirt, ((PropertyInfo)Info).GetMethod!);
    }

    public void EmitSet(ILGenerator code)
    {
        if (Info is FieldInfo field) code.Emit(OpCodes.Stfld, field);
        else code.Emit(OpCodes.Callvirt, ((PropertyInfo)Info).SetMethod!);
    }

    public static TDelegate Compile<TDelegate>(Type? result, Type[] parameters, Action<ILGenerator> write)
        where TDelegate : Delegate
    {
        // Skipping visibility checks lets the code reach private members. Ret is added below, so
        // the callback must leave only the result on the stack, or nothing where the result is
        // null.
        var method = new DynamicMethod("Bound", result, parameters, typeof(BoundMember).Module, skipVisibility: true);
        var code = method.GetILGenerator();
        write(code);
        code.Emit(OpCodes.Ret);
        return method.CreateDelegate<TDelegate>();
    }
}
