namespace LanternDrift.Client;

/// <summary>An actor's head in the frame of its rarity. Its template is UI/Common/ActorIcon.include.</summary>
public sealed class UIActorIcon : UIIconBase
{
    [Bound] private Image _icon = null!;

    private string _currentIconPath = "";

    /// <param name="actorObj">Whether to show level and evolution, if the player owns the actor.</param>
    public void SetupSmall(int actorID, bool actorObj)
    {
        if (GameDataManager.GetData<CDatasetActorData>(actorID) is not { } row) return;

        UITools.ChangeRawImage(_icon, ref _currentIconPath, row.SmallIcon);
        UpdateUI(row, actorObj);
    }

    public void UpdateUI(in CDatasetActorData row, bool actorObj)
    {
        SetRarity((uint)row.Rarity);
        SetElement(row.DMType);
        SetWeaponType(row.WeaponType);

        var owned = actorObj ? LogicActor.Instance.DataMgrBaseId.Get((uint)row.ID) : null;
        SetEnableEvo(owned is not null);
        if (owned is null) return;

        SetLV(owned.Lv);
        SetEvoLV(owned.EvoLv());
    }
}
