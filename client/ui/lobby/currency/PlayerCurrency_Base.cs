namespace LanternDrift.Client;

/// <summary>One amount in a <see cref="UIPlayerCurrency"/>. With no shop, an add button only logs and may be left out.</summary>
public abstract class PlayerCurrency_Base : Widget
{
    public abstract bool IsWatching(GlobalEnum.eAttrID attrId);

    /// <summary>The first drawing.</summary>
    public virtual void Init() => AttrUpdate();

    /// <summary>Twice a second of real time.</summary>
    public virtual void FrameUpdate() { }

    /// <summary>An attribute that it watches has changed.</summary>
    public virtual void AttrUpdate() { }
}
