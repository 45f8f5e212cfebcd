namespace LanternDrift.Client;

public abstract class BaseMonoSingleton : CacheComponent
{
    public static bool isApplicationQuit { get; private set; }

    /// <summary>Whether the instance's object survives a change of scene.</summary>
    protected abstract bool dontDestroyOnLoad { get; }

    /// <summary>Whether a second component of the class is destroyed, together with its object.</summary>
    protected abstract bool destroyWhenRepeated { get; }

    protected override void OnQuit() => isApplicationQuit = true;

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => isApplicationQuit = false;
}

/// <summary>The first one created is the instance. The three variants say how a missing one is got.</summary>
public abstract class BaseMonoSingleton<T> : BaseMonoSingleton where T : BaseMonoSingleton<T>
{
    public static bool HadInstance => !isApplicationQuit && _inst is not null;

    protected static T? _inst { get => field.IsNull() ? null : field; private set; }

    /// <summary>Registers the component unless there is an instance already, which is what true says.</summary>
    protected static bool setInst(T? inst)
    {
        if (_inst is { } registered)
        {
            if (inst != registered && registered.destroyWhenRepeated) inst?.SceneObject.Destroy();
            return true;
        }

        _inst = inst;
        if (inst.IsNull()) return false;
        if (inst.dontDestroyOnLoad) inst.SceneObject.SurvivesScenes = true;
        inst.onReferenceInst();
        return false;
    }

    protected virtual void onReferenceInst() { }

    /// <summary>The creation step of the instance. A repeat doesn't get it.</summary>
    protected virtual void onAwake() { }

    protected virtual void onDestroy() { }

    protected sealed override void OnCreate()
    {
        if (!setInst((T)this)) onAwake();
    }

    protected sealed override void OnDestroy()
    {
        if (_inst == this) _inst = null;
        onDestroy();
    }
}
