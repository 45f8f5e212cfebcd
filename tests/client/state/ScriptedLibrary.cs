using System.Reflection;
using Block = GameCenterPlugin.Block;
using Twin = GameCenterPlugin.Twin;
using TwinClass = GameCenterPlugin.TwinClass;

namespace LanternDrift.Tests;

/// <summary>Lets a test answer for functions of the battle library. The calls still cross the real boundary.</summary>
internal sealed class ScriptedLibrary : IDisposable
{
    private static readonly List<Action<Twin, Block>?> _functions = (List<Action<Twin, Block>?>)
        typeof(TwinClass).GetField(nameof(_functions), BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;

    private readonly Action<Twin, Block>?[] _real = [.. _functions];

    public void On<T>(string function, Action<T, Block> answer) where T : NativeComponent
    {
        var handle = (int)TwinClass.Named(typeof(T).Name)!.FunctionHandle(function);
        Assert.NotEqual(0, handle);
        _functions[handle] = (twin, block) => answer((T)NativeComponent.IndexToReference(twin.ComponentIndex)!, block);
    }

    public void Dispose()
    {
        _functions.Clear();
        _functions.AddRange(_real);
    }
}
