/*
 * Binds the battle library's exports to typed function pointers when the class is initialised, so
 * that later calls need no lookup by name. Each field passes its own name to Find, which searches
 * the Exports type for a public method and returns its address. The cast then gives that address
 * its signature, which nothing compares with the export. A missing export fails the initialisation
 * of the whole class, not just the call that needs it.
 */
using System.Reflection;

namespace LanternDrift.Client;

/// <summary>The battle library's 24 entry points, found by name once. Nothing else of the client touches the library.</summary>
internal static unsafe class EntryPoints
{
    /// <summary>
    /// Must stay above the pointer fields: static initialisers run in textual order, and Find would
    /// meet a null type if this one ran later.
    /// </summary>
    private static readonly Type _exports =
        Assembly.Load(Native.PlatformDllName).GetType($"{Native.PlatformDllName}.Exports", throwOnError: true)!;

    /// <summary>
    /// nameof ties the field to the export, so renaming the field alone makes the lookup fail. The
    /// argument is the address of a callback taking a text and a level.
    /// </summary>
    public static readonly delegate* unmanaged<nint, void> RegisterDebugCallback =
        (delegate* unmanaged<nint, void>)Find(nameof(RegisterDebugCallback));
    /// <summary>
    /// Ten addresses: the getters for string, int, float, Vector3 and bool, then the setters in the
    /// same order. All are plain nint, so the compiler can't notice two that are swapped; the int
    /// getter in the float getter's place would be called with the wrong signature.
    /// </summary>
    public static readonly delegate* unmanaged<nint, nint, nint, nint, nint, nint, nint, nint, nint, nint, void>
        RegistComponentValueCallback =
        (delegate* unmanaged<nint, nint, nint, nint, nint, nint, nint, nint, nint, nint, void>)
        Find(nameof(RegistComponentValueCallback));
    /// <summary>
    /// Getters for position, rotation and scale, then their setters in the same order.
    /// </summary>
    public static readonly delegate* unmanaged<nint, nint, nint, nint, nint, nint, void> RegistComponentTransformCallback =
        (delegate* unmanaged<nint, nint, nint, nint, nint, nint, void>)Find(nameof(RegistComponentTransformCallback));
    /// <summary>
    /// In order: call by name, call by name that returns a cache index, and call by that index.
    /// </summary>
    public static readonly delegate* unmanaged<nint, nint, nint, void> RegistComponentFunctionCallback =
        (delegate* unmanaged<nint, nint, nint, void>)Find(nameof(RegistComponentFunctionCallback));

    public static readonly delegate* unmanaged<byte*, nint> NewComponent =
        (delegate* unmanaged<byte*, nint>)Find(nameof(NewComponent));
    public static readonly delegate* unmanaged<nint, int, void> SetComponentIndex =
        (delegate* unmanaged<nint, int, void>)Find(nameof(SetComponentIndex));
    public static readonly delegate* unmanaged<nint, void> ComponentAwake =
        (delegate* unmanaged<nint, void>)Find(nameof(ComponentAwake));
    public static readonly delegate* unmanaged<nint, void> ComponentStart =
        (delegate* unmanaged<nint, void>)Find(nameof(ComponentStart));
    public static readonly delegate* unmanaged<nint, float, void> ComponentUpdate =
        (delegate* unmanaged<nint, float, void>)Find(nameof(ComponentUpdate));
    public static readonly delegate* unmanaged<nint, void> ComponentOnDestroy =
        (delegate* unmanaged<nint, void>)Find(nameof(ComponentOnDestroy));

    /// <summary>
    /// The byte* here and in the entry points below is a member or function name; Native.Utf8 makes
    /// such names with the closing zero byte, and the array has to stay pinned during the call.
    /// </summary>
    public static readonly delegate* unmanaged<nint, byte*, int, void> ComponentSetInt =
        (delegate* unmanaged<nint, byte*, int, void>)Find(nameof(ComponentSetInt));
    public static readonly delegate* unmanaged<nint, byte*, int, int> ComponentGetInt =
        (delegate* unmanaged<nint, byte*, int, int>)Find(nameof(ComponentGetInt));
    public static readonly delegate* unmanaged<nint, byte*, float, void> ComponentSetFloat =
        (delegate* unmanaged<nint, byte*, float, void>)Find(nameof(ComponentSetFloat));
    public static readonly delegate* unmanaged<nint, byte*, float, float> ComponentGetFloat =
        (delegate* unmanaged<nint, byte*, float, float>)Find(nameof(ComponentGetFloat));
    public static readonly delegate* unmanaged<nint, byte*, Vector3, void> ComponentSetVector3 =
        (delegate* unmanaged<nint, byte*, Vector3, void>)Find(nameof(ComponentSetVector3));
    public static readonly delegate* unmanaged<nint, byte*, Vector3, Vector3> ComponentGetVector3 =
        (delegate* unmanaged<nint, byte*, Vector3, Vector3>)Find(nameof(ComponentGetVector3));

    public static readonly delegate* unmanaged<nint, byte*, nint, void> ComponentDoFunction =
        (delegate* unmanaged<nint, byte*, nint, void>)Find(nameof(ComponentDoFunction));
    public static readonly delegate* unmanaged<nint, byte*, nint, nint> ComponentDoCacheFunctionBegin =
        (delegate* unmanaged<nint, byte*, nint, nint>)Find(nameof(ComponentDoCacheFunctionBegin));
    public static readonly delegate* unmanaged<nint, nint, nint, void> ComponentDoCacheFunction =
        (delegate* unmanaged<nint, nint, nint, void>)Find(nameof(ComponentDoCacheFunction));

    /// <summary>
    /// Returns the address of a UTF-8 text, which Mirrors wraps in an NString to read it.
    /// </summary>
    public static readonly delegate* unmanaged<SStr*, nint> STDStringToNString =
        (delegate* unmanaged<SStr*, nint>)Find(nameof(STDStringToNString));
    /// <summary>
    /// The three list conversions return nothing; they fill the NArray behind the second pointer,
    /// and its size then counts elements, not bytes.
    /// </summary>
    public static readonly delegate* unmanaged<SVecI*, NArray*, void> STDVectorToNArray_Int =
        (delegate* unmanaged<SVecI*, NArray*, void>)Find(nameof(STDVectorToNArray_Int));
    public static readonly delegate* unmanaged<SVecF*, NArray*, void> STDVectorToNArray_Float =
        (delegate* unmanaged<SVecF*, NArray*, void>)Find(nameof(STDVectorToNArray_Float));
    public static readonly delegate* unmanaged<SVecS*, NArray*, void> STDVectorToNArray_String =
        (delegate* unmanaged<SVecS*, NArray*, void>)Find(nameof(STDVectorToNArray_String));

    /// <summary>
    /// Native.End calls this after it has marked the library as not loaded.
    /// </summary>
    public static readonly delegate* unmanaged<void> NativeEnd = (delegate* unmanaged<void>)Find(nameof(NativeEnd));

    /// <summary>
    /// GetMethod sees public methods only and throws if the name is overloaded. The address can be
    /// called as unmanaged only if the export is marked UnmanagedCallersOnly.
    /// </summary>
    private static nint Find(string name) =>
        _exports.GetMethod(name)?.MethodHandle.GetFunctionPointer() ?? throw new EntryPointNotFoundException(name);
}
