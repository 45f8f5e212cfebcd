namespace LanternDrift.Client;

/// <summary>Handlers by message name. The last one registered is called first.</summary>
public class CommonEventSet
{
    private readonly Dictionary<string, List<BaseCommonCallFun>> _MsgMap = [];

    public virtual void RegisterMsg(string name, BaseCommonCallFun cb)
    {
        if (!_MsgMap.TryGetValue(name, out var handlers)) _MsgMap[name] = handlers = [];
        handlers.Add(cb);
    }

    public virtual void RemoveMsg(string name, BaseCommonCallFun cb) => _MsgMap.GetValueOrDefault(name)?.Remove(cb);

    /// <summary>A handler may remove itself or others meanwhile; one that it adds waits for the next fire.</summary>
    public virtual void FireMsg(string name, object? value)
    {
        if (!_MsgMap.TryGetValue(name, out var handlers)) return;

        // A copy: in the list itself, removing an earlier handler would slide the running one into the next turn.
        foreach (var handler in handlers.ToArray().Reverse())
        {
            if (handlers.Contains(handler)) EventMsgCenter.Guarded(() => handler?.Invoke(value));
        }
    }

    /// <summary>For any thread: the fire waits for <see cref="EventMsgCenter.Update"/>.</summary>
    public virtual void FireMsgThread(string name, object? value) =>
        EventMsgCenter.Instance.FireMsgMainThread(() => FireMsg(name, value));

    public virtual bool HasMsg(string name, BaseCommonCallFun cb) => _MsgMap.GetValueOrDefault(name)?.Contains(cb) ?? false;

    public virtual void RemoveAll() => _MsgMap.Clear();
}
