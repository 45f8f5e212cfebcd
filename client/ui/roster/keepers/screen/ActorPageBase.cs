namespace LanternDrift.Client;

/// <summary>A page of the actor screen. It lives as long as the screen, and is only shown and hidden.</summary>
public abstract class ActorPageBase : UICommonBase
{
    private ActorPageMgr _parent = null!;

    /// <summary>The actor that the screen shows; 0 until it has one.</summary>
    protected uint BaseId => _parent.GetBaseId();

    /// <summary>Null for an actor that isn't owned.</summary>
    protected ActorObj? OwnedActor => LogicActor.Instance.DataMgrBaseId.Get(BaseId);

    protected CDatasetActorData? ActorRow => GameDataManager.GetData<CDatasetActorData>(BaseId);

    public abstract ActorPageMgr.ePageType GetPageType();

    public virtual void ShowUI()
    {
        SceneObject.Active = true;
        UpdateUI();
    }

    public virtual void HideUI() => SceneObject.Active = false;

    public virtual void SetPageParam(ulong param) { }

    public abstract void UpdateUI();

    public void SetParent(ActorPageMgr parent) => _parent = parent;
}
