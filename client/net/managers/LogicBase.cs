using System.Collections;

namespace LanternDrift.Client;

/// <summary>The base of every state manager. <see cref="LogicManager"/> finds all that derive from it.</summary>
public abstract class LogicBase<T> : ILogicBase where T : LogicBase<T>, new()
{
    /// <summary>Made on first use, and the same for the whole run.</summary>
    public static T Instance => LogicManager.InstanceOf<T>();

    /// <summary>An override calls this, or its manager gets no messages.</summary>
    public virtual IEnumerator? Init()
    {
        ProtoEventManager.RegistEventObject(this);
        return null;
    }

    public virtual int InitPriority() => 0;

    public virtual void Update() { }

    public void ResetLogicData() => ResetData();

    public virtual void ResetData() { }

    public virtual void ResetAccountData() { }

    public virtual void RequestNetMsg() { }
}
