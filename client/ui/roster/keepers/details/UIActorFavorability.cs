/*
 * Hands each cell of the ladder its actor and level when SetData gets a new id, provided that the
 * tables know the actor and the player owns it.
 */
namespace LanternDrift.Client;

/// <summary>A ladder of an actor's levels of friendship. The tables hold no friendship, and no screen leads here.</summary>
public sealed class UIActorFavorability : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIActor/UIActorFavorability" + Template.Extension;

    [Bound] private Button _btnReturn = null!;
    [Bound] private List<ActorFavorabilityCell> _actorFavorabilityCellList = [];

    private uint _baseId;

    public void SetData(uint baseId)
    {
        if (baseId == _baseId) return;

        _baseId = baseId;
        UpdateList();
    }

    public void UpdateList()
    {
        if (GameDataManager.GetData<CDatasetActorData>(_baseId) is null) return;
        if (LogicActor.Instance.DataMgrBaseId.Get(_baseId) is null) return;

        // The list counts from 0 and the levels from 1, so the first cell gets level 1 and the
        // fifth level 5. The number of cells sets how many levels there are.
        foreach (var (index, cell) in _actorFavorabilityCellList.Index())
            cell.SetData(_baseId, (uint)index + 1);
    }

    protected override void OnCreate() => _btnReturn.Clicked += Close;
}
