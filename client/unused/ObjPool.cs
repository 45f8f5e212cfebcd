namespace LanternDrift.Client;

/// <summary>What the two pools share: the objects that wait, longest first, and those in use.</summary>
public abstract class ObjPoolBase<TObj>(Action<TObj>? onRecycle) where TObj : class
{
    private readonly Queue<TObj> _objsPool = [];
    private readonly HashSet<TObj> _objsHash = [];
    private readonly List<TObj> _usingObjs = [];

    public int UsingObjCount => _usingObjs.Count;

    /// <summary>Takes any object, also one that the pool never handed out. One that waits already is skipped.</summary>
    public void recycleObj(TObj? obj)
    {
        if (obj is null) return;
        if (obj.IsNotNull() && !_objsHash.Contains(obj))
        {
            onRecycle?.Invoke(obj);
            _objsPool.Enqueue(obj);
            _objsHash.Add(obj);
        }

        _usingObjs.Remove(obj);
    }

    public void recycleAll()
    {
        while (_usingObjs is [var first, ..])
        {
            if (first is null) _usingObjs.RemoveAt(0);
            else recycleObj(first);
        }
    }

    private protected TObj? TakeWaiting()
    {
        if (_objsPool.TryDequeue(out var obj)) _objsHash.Remove(obj);
        return obj;
    }

    private protected TObj HandOut(TObj obj)
    {
        _usingObjs.Add(obj);
        return obj;
    }
}

/// <param name="onGetObjFunc">Called at every hand-out; the flag tells a new object.</param>
public sealed class ObjPool<TObj>(
    Func<TObj> createFunc, Action<bool, TObj>? onGetObjFunc = null, Action<TObj>? onRecycleObjFunc = null)
    : ObjPoolBase<TObj>(onRecycleObjFunc) where TObj : class
{
    public TObj getObj() => getObj(out _);

    public TObj getObj(out bool isNewCreate)
    {
        var obj = TakeWaiting();
        isNewCreate = obj is null;
        obj ??= createFunc();
        onGetObjFunc?.Invoke(isNewCreate, obj);
        return HandOut(obj);
    }
}

/// <param name="onGetObjFunc">Prepares an object that is used again. A new one gets its parameters when it is made.</param>
public sealed class ObjPool_CreateParams<TObj, T1, T2, T3>(
    Func<T1, T2, T3, TObj> onCreateFunc, Action<TObj, T1, T2, T3>? onGetObjFunc, Action<TObj>? onRecycleFunc = null)
    : ObjPoolBase<TObj>(onRecycleFunc) where TObj : class
{
    public TObj getObj(T1 p1, T2 p2, T3 p3)
    {
        if (TakeWaiting() is not { } obj) return HandOut(onCreateFunc(p1, p2, p3));
        onGetObjFunc?.Invoke(obj, p1, p2, p3);
        return HandOut(obj);
    }
}
