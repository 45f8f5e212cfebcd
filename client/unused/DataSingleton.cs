namespace LanternDrift.Client;

public abstract class DataSingleton
{
    private bool _hadInit;

    public void initSingleton()
    {
        if (_hadInit) return;
        _hadInit = true;
        onInitSingleton();
    }

    protected virtual void onInitSingleton() { }
}

/// <summary>A plain object that is made and set up on first use. Its set-up may already ask for <see cref="Inst"/>.</summary>
public abstract class DataSingleton<TSingleton> : DataSingleton where TSingleton : DataSingleton<TSingleton>, new()
{
    private static TSingleton? _Inst;

    public static bool HadInstance => _Inst is not null;

    public static TSingleton Inst
    {
        get
        {
            (_Inst ??= new TSingleton()).initSingleton();
            return _Inst;
        }
    }
}
