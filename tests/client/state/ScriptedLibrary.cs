using Block = GameCenterPlugin.Block;
using Twin = GameCenterPlugin.Twin;
using TwinClass = GameCenterPlugin.TwinClass;

namespace LanternDrift.Tests;

/// <summary>Lets a test answer for functions of the battle library. The calls still cross the real boundary.</summary>
internal sealed class ScriptedLibrary : IDisposable
{
    private readonly Action<Twin, Block>?[] _real = [.. TwinClass.Functions];

    public void On<T>(string function, Action<T, Block> answer) where T : NativeComponent
    {
        var handle = (int)TwinClass.Named(typeof(T).Name)!.FunctionHandle(function);
        Assert.NotEqual(0, handle);
        TwinClass.Functions[handle] = (twin, block) => answer((T)NativeComponent.IndexToReference(twin.ComponentIndex)!, block);
    }

    public void Dispose()
    {
        TwinClass.Functions.Clear();
        TwinClass.Functions.AddRange(_real);
    }
}
