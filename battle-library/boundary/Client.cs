using System.Text;

namespace GameCenterPlugin;

internal readonly record struct ValueCallbacks(
    nint GetString, nint GetInt, nint GetFloat, nint GetVector3, nint GetBool,
    nint SetString, nint SetInt, nint SetFloat, nint SetVector3, nint SetBool);

internal readonly record struct TransformCallbacks(
    nint GetLocalPos, nint GetLocalRot, nint GetLocalScale, nint SetLocalPos, nint SetLocalRot, nint SetLocalScale);

internal readonly record struct FunctionCallbacks(nint ByName, nint ByCacheName, nint ByCacheIndex);

/// <summary>The way back to a twin's component. Use it only while the client is inside one of our entry points.</summary>
internal sealed unsafe class Client
{
    // The client numbers its methods for each class.
    private readonly Dictionary<(TwinClass, string), int> _methodIndices = [];

    public ValueCallbacks Values { get; set; }

    public TransformCallbacks Transforms { get; set; }

    public FunctionCallbacks Functions { get; set; }

    /// <summary>Reads a field of the twin's component.</summary>
    public int GetInt(Twin twin, string field, int fallback)
    {
        if (Values.GetInt == 0) return fallback;

        var getInt = (delegate* unmanaged<int, byte*, int, int>)Values.GetInt;
        fixed (byte* name = Encoding.UTF8.GetBytes(field + '\0'))
            return getInt(twin.ComponentIndex, name, fallback);
    }

    /// <summary>Calls a method of the twin's component with a block: by name the first time, by its index from then on.</summary>
    public void Call<T>(Twin twin, string method, T block) where T : unmanaged
    {
        if (Functions.ByCacheName == 0) return;

        if (_methodIndices.TryGetValue((twin.Class, method), out var index))
        {
            var callByIndex = (delegate* unmanaged<int, int, void*, void>)Functions.ByCacheIndex;
            callByIndex(twin.ComponentIndex, index, &block);
            return;
        }

        var callByName = (delegate* unmanaged<int, byte*, void*, int>)Functions.ByCacheName;
        fixed (byte* name = Encoding.UTF8.GetBytes(method + '\0'))
            index = callByName(twin.ComponentIndex, name, &block);

        // A component that has just been destroyed answers -1 too, so a failure is not remembered.
        if (index >= 0) _methodIndices[(twin.Class, method)] = index;
        else twin.Library.Log.Warning($"The client's {twin.Class.Name} did not answer to {method}");
    }
}
