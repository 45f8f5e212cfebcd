/*
 * Lets a native client drive managed twins through plain handles. RegisterDebugCallback must come
 * first, because it creates the one shared Library that the other calls look up; the callback
 * tables are then stored on its Client. NewComponent turns a class name into a twin and hands back
 * its handle, and later calls resolve that handle through Find. Lifecycle calls and functions pass
 * through Run, which logs an exception instead of letting it out. NativeEnd drops the Library, and
 * the twins and callbacks are dropped with it.
 */
using System.Runtime.InteropServices;

namespace GameCenterPlugin;

/// <summary>
/// The library's 24 entry points. A zero, stale or foreign handle makes a call do nothing and return its default, and so
/// does any call after <see cref="NativeEnd"/>. An exception that left one of these would end the process.
/// </summary>
public static class Exports
{
    /// <summary>
    /// Null before the first call and after NativeEnd. The null checks on it are what turn calls
    /// outside a run into no-ops.
    /// </summary>
    private static Library? _library;

    /// <summary>The first call of a run: it starts the library.</summary>
    [UnmanagedCallersOnly]
    public static void RegisterDebugCallback(nint callback) => (_library ??= new Library()).Log.Sink = callback;

    /// <summary>
    /// Replaces all ten pointers together. With no library the assignment is skipped, so a
    /// registration made too early is lost and must be repeated.
    /// </summary>
    [UnmanagedCallersOnly]
    public static void RegistComponentValueCallback(
        nint getString, nint getInt, nint getFloat, nint getVector3, nint getBool,
        nint setString, nint setInt, nint setFloat, nint setVector3, nint setBool) =>
        _library?.Client.Values = new(
            getString, getInt, getFloat, getVector3, getBool, setString, setInt, setFloat, setVector3, setBool);

    [UnmanagedCallersOnly]
    public static void RegistComponentTransformCallback(
        nint getLocalPos, nint getLocalRot, nint getLocalScale, nint setLocalPos, nint setLocalRot, nint setLocalScale) =>
        _library?.Client.Transforms = new(getLocalPos, getLocalRot, getLocalScale, setLocalPos, setLocalRot, setLocalScale);

    [UnmanagedCallersOnly]
    public static void RegistComponentFunctionCallback(nint byName, nint byCacheName, nint byCacheIndex) =>
        _library?.Client.Functions = new(byName, byCacheName, byCacheIndex);

    /// <summary>
    /// Has its own try because Run needs a twin to log through, and here none exists yet.
    /// </summary>
    [UnmanagedCallersOnly]
    public static nint NewComponent(nint name)
    {
        try
        {
            if (_library is not { } library) return 0;
            if (TwinClass.Named(Text(name)) is not { } type) return 0;

            // The twin is built before it is added, so a constructor that throws leaves no entry
            // behind and the client gets 0.
            return library.Twins.Add(type.New(library));
        }
        catch (Exception failure)
        {
            _library?.Log.Error($"NewComponent {Text(name)} failed: {failure}");
            return 0;
        }
    }

    [UnmanagedCallersOnly]
    public static void SetComponentIndex(nint twin, int index) => Find(twin)?.ComponentIndex = index;

    [UnmanagedCallersOnly]
    public static void ComponentAwake(nint twin) => Run(Find(twin), 0, static (twin, _) => twin.Awake());

    [UnmanagedCallersOnly]
    public static void ComponentStart(nint twin) => Run(Find(twin), 0, static (twin, _) => twin.Start());

    /// <summary>
    /// The seconds travel as Run's argument, so the static lambda captures nothing and a frame
    /// allocates no closure.
    /// </summary>
    [UnmanagedCallersOnly]
    public static void ComponentUpdate(nint twin, float seconds) =>
        Run(Find(twin), seconds, static (twin, seconds) => twin.Update(seconds));

    /// <summary>
    /// The removal comes before OnDestroy, so the handle is already given up when the twin's own
    /// code runs, even if that code throws.
    /// </summary>
    [UnmanagedCallersOnly]
    public static void ComponentOnDestroy(nint twin) =>
        Run(_library?.Twins.Remove(twin), 0, static (twin, _) => twin.OnDestroy());

    [UnmanagedCallersOnly]
    public static void ComponentSetInt(nint twin, nint name, int value) => Find(twin)?.SetValue(Text(name), value);

    /// <summary>
    /// The fallback is returned when the twin is not found and when GetValue yields null; a stored
    /// 0 comes back as 0.
    /// </summary>
    [UnmanagedCallersOnly]
    public static int ComponentGetInt(nint twin, nint name, int fallback) => Find(twin)?.GetValue<int>(Text(name)) ?? fallback;

    [UnmanagedCallersOnly]
    public static void ComponentSetFloat(nint twin, nint name, float value) => Find(twin)?.SetValue(Text(name), value);

    [UnmanagedCallersOnly]
    public static float ComponentGetFloat(nint twin, nint name, float fallback) =>
        Find(twin)?.GetValue<float>(Text(name)) ?? fallback;

    [UnmanagedCallersOnly]
    public static void ComponentSetVector3(nint twin, nint name, Vector3 value) => Find(twin)?.SetValue(Text(name), value);

    [UnmanagedCallersOnly]
    public static Vector3 ComponentGetVector3(nint twin, nint name, Vector3 fallback) =>
        Find(twin)?.GetValue<Vector3>(Text(name)) ?? fallback;

    [UnmanagedCallersOnly]
    public static void ComponentDoFunction(nint twin, nint name, nint data) => RunByName(twin, name, data);

    /// <summary>Runs the function once and returns its handle, which serves every twin of that class for good.</summary>
    [UnmanagedCallersOnly]
    public static nint ComponentDoCacheFunctionBegin(nint twin, nint name, nint data) => RunByName(twin, name, data);

    /// <summary>
    /// Skips the name lookup of RunByName. The function is resolved by TwinClass, outside the
    /// library, but the twin is not, so after NativeEnd Run receives null and does nothing.
    /// </summary>
    [UnmanagedCallersOnly]
    public static void ComponentDoCacheFunction(nint twin, nint function, nint data)
    {
        if (TwinClass.FunctionAt(function) is { } call) Run(Find(twin), new Block(data), call);
    }

    [UnmanagedCallersOnly]
    public static nint STDStringToNString(nint image) =>
        _library is null || image == 0 ? 0 : new Block(image).Read<SStr>(0).Address;

    /// <summary>
    /// Writes the new array into the first slot at the given address. If either pointer is 0,
    /// nothing is written and the slot keeps what it held.
    /// </summary>
    [UnmanagedCallersOnly]
    public static void STDVectorToNArray_Int(nint image, nint array)
    {
        if (CanConvert(image, array)) new Block(array).Write(0, NArray.Of(new Block(image).Read<SVecI>(0).Span));
    }

    [UnmanagedCallersOnly]
    public static void STDVectorToNArray_Float(nint image, nint array)
    {
        if (CanConvert(image, array)) new Block(array).Write(0, NArray.Of(new Block(image).Read<SVecF>(0).Span));
    }

    [UnmanagedCallersOnly]
    public static void STDVectorToNArray_String(nint image, nint array)
    {
        if (CanConvert(image, array)) new Block(array).Write(0, NArray.Of(new Block(image).Read<SVecS>(0).Span));
    }

    /// <summary>
    /// Calls no OnDestroy on twins that remain. A later RegisterDebugCallback starts with a new
    /// Client, so the other callbacks have to be registered again.
    /// </summary>
    [UnmanagedCallersOnly]
    public static void NativeEnd() => _library = null;

    internal static Twin? Find(nint twin) => _library?.Twins.Find(twin);

    private static bool CanConvert(nint image, nint array) => _library is not null && image != 0 && array != 0;

    /// <summary>
    /// A null pointer becomes an empty string, so name lookups never receive null.
    /// </summary>
    private static string Text(nint utf8) => Marshal.PtrToStringUTF8(utf8) ?? "";

    private static nint RunByName(nint handle, nint name, nint data)
    {
        if (Find(handle) is not { } twin) return 0;

        var function = twin.Class.FunctionHandle(Text(name));
        if (TwinClass.FunctionAt(function) is { } call) Run(twin, new Block(data), call);
        else twin.Library.Log.Warning($"{twin.Class.Name} has no function {Text(name)}");
        // Returned even if the function threw, since Run has caught that: the handle tells that
        // the name was resolved, not that the call succeeded.
        return function;
    }

    /// <summary>
    /// Logs through the twin's own library instead of the static field, so a failure is still
    /// reported if the action itself led to NativeEnd.
    /// </summary>
    private static void Run<T>(Twin? twin, T argument, Action<Twin, T> action)
    {
        if (twin is null) return;
        try
        {
            action(twin, argument);
        }
        catch (Exception failure)
        {
            twin.Library.Log.Error($"A call to {twin.Class.Name} failed: {failure}");
        }
    }
}
