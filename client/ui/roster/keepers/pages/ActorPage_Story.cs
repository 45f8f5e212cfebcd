namespace LanternDrift.Client;

/// <summary>The same page for every actor: it shows what its template holds.</summary>
public sealed class ActorPage_Story : ActorPageBase
{
    public override ActorPageMgr.ePageType GetPageType() => ActorPageMgr.ePageType.Story;

    public override void UpdateUI() { }
}
