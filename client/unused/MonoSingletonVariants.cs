using System.Reflection;

namespace LanternDrift.Client;

/// <summary>Makes a missing instance on a new object.</summary>
public abstract class MonoSingletonA<T> : BaseMonoSingleton<T> where T : MonoSingletonA<T>
{
    public static T Inst => _inst ?? new SceneObject(typeof(T).FullName!).Add<T>();
}

/// <summary>Looks for a missing instance in the scene, and never makes one.</summary>
public abstract class MonoSingletonB<T> : BaseMonoSingleton<T> where T : MonoSingletonB<T>
{
    public static T? Inst
    {
        get
        {
            if (_inst is null) setInst(Scenes.Find<T>());
            return _inst;
        }
    }
}

/// <summary>Has a missing instance made by the class's own static method <c>GetInstByMonoSingletonC</c>.</summary>
public abstract class MonoSingletonC<T> : BaseMonoSingleton<T> where T : MonoSingletonC<T>
{
    public static T? Inst => _inst ?? Make();

    private static T? Make()
    {
        const BindingFlags statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        if (typeof(T).GetMethod("GetInstByMonoSingletonC", statics) is not { } maker)
        {
            Log.Error($"無法取得 {typeof(T).FullName} 單例物件建立的建立方法：CreateInst()");
            return null;
        }

        var made = maker.Invoke(null, null) as T;
        if (_inst is null) Log.Error($"自動建立 {typeof(T).FullName} 單例物件失敗！");
        else setInst(made);
        return _inst;
    }
}
