namespace LanternDrift.Client;

/// <summary>A field that makes its object on first use. In a readonly field it would make a new one each time.</summary>
public struct SingletonObj<TSingleton> where TSingleton : class, new()
{
    private TSingleton? _Inst;

    public TSingleton Inst => _Inst ??= new TSingleton();

    public readonly bool HadInstance => _Inst is not null;
}
