/*
 * Gives the library its way back into managed components. NativeStart hands over three tables of
 * function pointers, for values, transforms and functions. Each callback receives an index, which
 * IndexToReference turns into a component, and then works through GetMember, SetMember, CallMethod
 * or the component's SceneObject. An index without a component is no error: getters answer with
 * the fallback or a zero vector, and setters do nothing. Larger values travel in memory blocks
 * that the protected methods read and fill in place.
 */
using System.Runtime.InteropServices;

namespace LanternDrift.Client;

// The 19 callbacks through which the library reaches a component by its index. An exception that left one of them would end
// the process, so whatever runs a component's own code is guarded.
public abstract unsafe partial class NativeComponent
{
    /// <summary>
    /// The tables hold addresses of static methods, not delegates, so the collector can't take away
    /// anything the library still calls.
    /// </summary>
    internal static ValueCallbacks Values { get; } = new();

    internal static TransformCallbacks Transforms { get; } = new();

    internal static FunctionCallbacks Functions { get; } = new();

    /// <summary>
    /// Native.Initial runs this before it reports the library as loaded. The casts to nint drop the
    /// signatures, so the order of the arguments alone tells the library which callback is which;
    /// it has to match the parameter order in EntryPoints.
    /// </summary>
    public static void NativeStart()
    {
        var values = Values;
        var transforms = Transforms;
        EntryPoints.RegistComponentValueCallback(
            (nint)values.getString, (nint)values.getInt, (nint)values.getFloat, (nint)values.getVector3, (nint)values.getBool,
            (nint)values.setString, (nint)values.setInt, (nint)values.setFloat, (nint)values.setVector3, (nint)values.setBool);
        EntryPoints.RegistComponentTransformCallback(
            (nint)transforms.getLocaltPos, (nint)transforms.getLocalRot, (nint)transforms.getLocalScale,
            (nint)transforms.setLocalPos, (nint)transforms.setLocalRot, (nint)transforms.setLocalScale);
        EntryPoints.RegistComponentFunctionCallback(
            (nint)Functions.doCSFunciton,
            (nint)Functions.doCSFunctionByCacheName,
            (nint)Functions.doCSFunctionByCacheIndex);
    }

    /// <summary>Block: a member's name, then room for its <c>uint[]</c>, whose size is given in bytes.</summary>
    protected void _getCSIntArray(nint ptr)
    {
        // The name is read before Pack writes over the same block, and is then packed again
        // unchanged in front of the result.
        var name = ptr.ToStruct<NString>();
        // When the member is null or missing, the block stays as the library left it. Otherwise an
        // array of three uint is packed as its address and the size 12. The array is pinned, not
        // copied, so the address holds only until the next frame step.
        if (GetMember<uint[]?>(name, null) is { } array)
            TNativeStruct<NString, NArray>.Set(name, NArray.CreateNArray(array)).Pack(ptr);
    }

    /// <summary>Block: a member's name, then room for its <c>ulong</c>.</summary>
    protected void _getCSInt64(nint ptr)
    {
        // Unlike the array version, this one writes in every case: a member that isn't found gives
        // 0.
        var name = ptr.ToStruct<NString>();
        TNativeStruct<NString, ulong>.Set(name, GetMember(name, 0ul)).Pack(ptr);
    }

    /// <summary>Block: a member's name and its new <c>ulong</c>.</summary>
    protected void _setCSInt64(nint ptr)
    {
        // UnPack fills both values from the block, v0 with the name and v1 with the number, before
        // the member is set.
        var block = TNativeStruct<NString, ulong>.Data;
        block.UnPack(ptr);
        SetMember(block.v0, block.v1);
    }

    /// <summary>
    /// The fallback comes from the library and serves twice: here when no component has the index,
    /// and in GetMember when the member gives no value. T is inferred from it, so its type decides
    /// which type of member is asked for.
    /// </summary>
    private static T _getCSValue<T>(int index, NString name, T fallback) =>
        IndexToReference(index) is { } component ? component.GetMember(name, fallback) : fallback;

    /// <summary>
    /// Without a component at that index the value is dropped silently.
    /// </summary>
    private static void _setCSValue<T>(int index, NString name, T value) => IndexToReference(index)?.SetMember(name, value);

    /// <summary>
    /// Keeps a missing text apart from an empty one, since _String would read the zero address as
    /// "".
    /// </summary>
    private static string? TextOrNull(NString text) => text.IsNull() ? null : text._String;

    /// <summary>
    /// Null when no component has the index, which the transform callbacks below rely on.
    /// </summary>
    private static SceneObject? ObjectAt(int index) => IndexToReference(index)?.SceneObject;

    /// <summary>
    /// The field types check each method's signature at compile time, the last such check before
    /// NativeStart turns the pointers into plain addresses.
    /// </summary>
    internal sealed class ValueCallbacks
    {
        /// <summary>The library releases the text that it gets.</summary>
        public readonly delegate* unmanaged<int, NString, NString, nint> getString = &OnGetString;
        public readonly delegate* unmanaged<int, NString, int, int> getInt = &OnGetInt;
        public readonly delegate* unmanaged<int, NString, float, float> getFloat = &OnGetFloat;
        public readonly delegate* unmanaged<int, NString, Vector3, Vector3> getVector3 = &OnGetVector3;
        public readonly delegate* unmanaged<int, NString, int, int> getBool = &OnGetBool;
        public readonly delegate* unmanaged<int, NString, NString, void> setString = &OnSetString;
        public readonly delegate* unmanaged<int, NString, int, void> setInt = &OnSetInt;
        public readonly delegate* unmanaged<int, NString, float, void> setFloat = &OnSetFloat;
        public readonly delegate* unmanaged<int, NString, Vector3, void> setVector3 = &OnSetVector3;
        public readonly delegate* unmanaged<int, NString, int, void> setBool = &OnSetBool;

        /// <summary>
        /// The text is copied into memory of its own, because the library frees it. A null string
        /// becomes the zero address, so null survives the way back as well.
        /// </summary>
        [UnmanagedCallersOnly]
        private static nint OnGetString(int index, NString name, NString fallback) =>
            Marshal.StringToCoTaskMemUTF8(_getCSValue(index, name, TextOrNull(fallback)));

        [UnmanagedCallersOnly]
        private static int OnGetInt(int index, NString name, int fallback) => _getCSValue(index, name, fallback);

        [UnmanagedCallersOnly]
        private static float OnGetFloat(int index, NString name, float fallback) => _getCSValue(index, name, fallback);

        [UnmanagedCallersOnly]
        private static Vector3 OnGetVector3(int index, NString name, Vector3 fallback) => _getCSValue(index, name, fallback);

        /// <summary>
        /// Bools cross as int, since bool isn't blittable and an UnmanagedCallersOnly method can't
        /// take it. Any fallback but 0 counts as true, so a fallback of 2 comes back as 1.
        /// </summary>
        [UnmanagedCallersOnly]
        private static int OnGetBool(int index, NString name, int fallback) => _getCSValue(index, name, fallback != 0) ? 1 : 0;

        [UnmanagedCallersOnly]
        private static void OnSetString(int index, NString name, NString value) => _setCSValue(index, name, TextOrNull(value));

        [UnmanagedCallersOnly]
        private static void OnSetInt(int index, NString name, int value) => _setCSValue(index, name, value);

        [UnmanagedCallersOnly]
        private static void OnSetFloat(int index, NString name, float value) => _setCSValue(index, name, value);

        [UnmanagedCallersOnly]
        private static void OnSetVector3(int index, NString name, Vector3 value) => _setCSValue(index, name, value);

        /// <summary>
        /// Compared with 0 so that SetMember receives a real bool and not an int.
        /// </summary>
        [UnmanagedCallersOnly]
        private static void OnSetBool(int index, NString name, int value) => _setCSValue(index, name, value != 0);
    }

    /// <summary>Local values; rotations are angles in degrees.</summary>
    internal sealed class TransformCallbacks
    {
        public readonly delegate* unmanaged<int, Vector3> getLocaltPos = &_getLoaclPos;
        public readonly delegate* unmanaged<int, Vector3> getLocalRot = &_getLoaclRot;
        public readonly delegate* unmanaged<int, Vector3> getLocalScale = &_getLoaclScale;
        public readonly delegate* unmanaged<int, Vector3, void> setLocalPos = &_setLoaclPos;
        public readonly delegate* unmanaged<int, Vector3, void> setLocalRot = &_setLoaclRot;
        public readonly delegate* unmanaged<int, Vector3, void> setLocalScale = &_setLoaclScale;

        [UnmanagedCallersOnly]
        private static Vector3 _getLoaclPos(int index) => ObjectAt(index)?.LocalPosition ?? default;

        /// <summary>
        /// Reads LocalAngles, not LocalRotation, so the library gets three angles in a Vector3.
        /// </summary>
        [UnmanagedCallersOnly]
        private static Vector3 _getLoaclRot(int index) => ObjectAt(index)?.LocalAngles ?? default;

        /// <summary>
        /// An index without a component gives (0, 0, 0) here too, not a scale of one.
        /// </summary>
        [UnmanagedCallersOnly]
        private static Vector3 _getLoaclScale(int index) => ObjectAt(index)?.LocalScale ?? default;

        /// <summary>
        /// The assignment is skipped altogether when ObjectAt gives null.
        /// </summary>
        [UnmanagedCallersOnly]
        private static void _setLoaclPos(int index, Vector3 value) => ObjectAt(index)?.LocalPosition = value;

        [UnmanagedCallersOnly]
        private static void _setLoaclRot(int index, Vector3 value) => ObjectAt(index)?.LocalAngles = value;

        [UnmanagedCallersOnly]
        private static void _setLoaclScale(int index, Vector3 value) => ObjectAt(index)?.LocalScale = value;
    }

    /// <summary>
    /// Three ways to run a component's method with a block of arguments. The library can call by
    /// name and keep the returned index, then use that index to spare the lookup.
    /// </summary>
    internal sealed class FunctionCallbacks
    {
        public readonly delegate* unmanaged<int, NString, nint, void> doCSFunciton = &_doCSFunction;

        /// <summary>Calls the method and returns its cache index, or -1.</summary>
        public readonly delegate* unmanaged<int, NString, nint, int> doCSFunctionByCacheName = &_doCSFunctionByCache;
        /// <summary>
        /// Shares its method name with the field above; the pointer type, with an int in second
        /// place, picks the overload.
        /// </summary>
        public readonly delegate* unmanaged<int, int, nint, void> doCSFunctionByCacheIndex = &_doCSFunctionByCache;

        [UnmanagedCallersOnly]
        private static void _doCSFunction(int index, NString name, nint block)
        {
            // Only a method that isn't found is logged; a missing component is passed over in
            // silence.
            if (IndexToReference(index) is { } component && Call(component, name, block) < 0)
                Log.Error($"CSFunction error : {name}");
        }

        /// <summary>
        /// -1 also stands for a missing component, so the library can't tell that case from a
        /// missing method by this value.
        /// </summary>
        [UnmanagedCallersOnly]
        private static int _doCSFunctionByCache(int index, NString name, nint block) =>
            IndexToReference(index) is { } component ? Call(component, name, block) : -1;

        /// <summary>
        /// Takes an index that an earlier call by name returned, and reports nothing back.
        /// </summary>
        [UnmanagedCallersOnly]
        private static void _doCSFunctionByCache(int index, int method, nint block) =>
            IndexToReference(index)?.CallMethod(method, block);

        /// <summary>
        /// Looks the method up by the component's runtime type, so methods of derived classes
        /// count. A negative index also reaches CallMethod, and the callers judge it only
        /// afterwards.
        /// </summary>
        private static int Call(NativeComponent component, string name, nint block)
        {
            var method = MethodIndex(component.GetType(), name);
            component.CallMethod(method, block);
            return method;
        }
    }
}
