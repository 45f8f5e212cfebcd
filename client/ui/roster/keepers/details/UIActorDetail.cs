/*
 * Lists the attributes in the order that UITools gives, one row each, for an actor that the player
 * owns. Open hands the base id to SetData, which draws through UpdateDetailInfo. UpdateUI draws
 * again for the same actor, as it does after a new login.
 */
namespace LanternDrift.Client;

/// <summary>The table of all attributes of an owned actor, with the weapon's share apart.</summary>
public sealed class UIActorDetail : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIActor/UIActordetail" + Template.Extension;

    [Bound] private Button _btnReturn = null!;
    [Bound] private SceneObject _bgActorDetailAttr = null!;

    /// <summary>The template gives the first row; the others are copies of it.</summary>
    [Bound] private List<ActorDetailAttr> _actorDetailAttrList = [];

    private uint _baseId;

    public static void Open(uint baseId) => UIManager.OpenUIPanel<UIActorDetail>(Address, panel => panel.SetData(baseId));

    public void SetData(uint baseId)
    {
        // The same id again draws nothing; UpdateUI is the way to show changed figures.
        if (baseId == _baseId) return;

        _baseId = baseId;
        UpdateDetailInfo();
    }

    public void UpdateUI() => UpdateDetailInfo();

    protected override void OnCreate() => _btnReturn.Clicked += Close;

    protected override void OnLoggedInAgain() => UpdateUI();

    private void UpdateDetailInfo()
    {
        if (GameDataManager.GetData<CDatasetActorData>(_baseId) is null) return;
        if (LogicActor.Instance.DataMgrBaseId.Get(_baseId) is not { } actor) return;

        var attrs = UITools.GetBattleAttrOrderList();
        // Rows are added until each attribute has one: from 1 row and 12 attributes come 11
        // copies. Later draws reuse them. The list must hold a first row, since that is the one
        // copied.
        while (_actorDetailAttrList.Count < attrs.Count)
            _actorDetailAttrList.Add(_actorDetailAttrList[0].Copy(_bgActorDetailAttr));

        foreach (var (index, attr) in attrs.Index())
            _actorDetailAttrList[index].SetBattleAttr(index, attr, _baseId, actor.Lv, actor.Rank, actor.EvoLv());
    }
}
