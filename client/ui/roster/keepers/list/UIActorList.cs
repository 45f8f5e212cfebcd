/*
 * Fills a scroll view with one card per entry of a sorted list of actors, and shows how many are
 * owned out of the table's count. Rebuild makes the list, sorts it and redraws; it runs at the
 * start, after a new login, when a filter is applied and after a successful reply about an actor.
 * The scroll view asks ScrollViewCallBack for a cell by index, so the sorter's order is the order
 * on screen.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The cards of all actors, those that the player owns first.</summary>
[UITypeArribute(eUIType.UIActorList)]
public sealed class UIActorList : UIListPanel
{
    public const string Address = "AddressableBundle/UI/UIActorList/UIActorList" + Template.Extension;

    private const float SecondsBetweenCards = 0.05f;

    private readonly ActorSort_Normal _actorSort_Normal = new();
    private readonly AnimateRewardItem _arrivals = new(SecondsBetweenCards);

    [Bound] private Label _textActorCount = null!;

    public ActorSort_Normal ActorSortNormal => _actorSort_Normal;

    public static void Open() => UIManager.OpenUIPanel<UIActorList>(Address);

    public void RemakeSortedActorList() => _actorSort_Normal.Remake();

    public void ResortActorList() => _actorSort_Normal.Resort(IsReverse);

    public void UpdateUI()
    {
        var owned = LogicActor.Instance.DataMgrBaseId.Count;
        _textActorCount.Text = UITools.GetLocalizeText("ui_general_4", owned, GameDataManager.GetTableCount<CDatasetActorData>());
        _textFilter?.Text = UITools.GetFilterName_SortByActor(UIActorFilter.SortBy);
        ShowRows(_actorSort_Normal.GetCount());
    }

    public override void ShowFilter() => UIActorFilter.Open();

    protected override void OnCreate()
    {
        base.OnCreate();
        _scrollView.SetFill(ScrollViewCallBack);
    }

    protected override void OnStart()
    {
        // The rows come first, since the loop takes cells from index 0 until CellAt gives null and
        // queues their cards for the arrival animation.
        Rebuild();
        for (var index = 0; _scrollView.CellAt(index) is { } cell; index++)
            _arrivals.AddItem(CardIn(cell)?.SceneObject);
    }

    protected override void OnUpdate() => _arrivals.Update();

    protected override void OnDirectionChanged()
    {
        // A new direction keeps the same set of actors, so sorting is enough and nothing is
        // remade.
        ResortActorList();
        UpdateUI();
    }

    protected override void OnLoggedInAgain() => Rebuild();

    private static ActorIconItem? CardIn(SceneObject cell) => cell.GetInChildren<ActorIconItem>(includeInactive: true);

    private void ScrollViewCallBack(SceneObject cell, int index)
    {
        if (CardIn(cell) is not { } card) return;
        // Without an entry at this index the card keeps the actor it had.
        if (_actorSort_Normal.GetSortParam(index) is not { } key) return;

        card.BaseId = key.BaseId;
    }

    private void Rebuild()
    {
        // The order matters: the sort works on the remade list, and UpdateUI takes its row count
        // from the result.
        RemakeSortedActorList();
        ResortActorList();
        UpdateUI();
    }

    private void RebuildAfter(eErrCode answer)
    {
        if (answer == eErrCode.eErrCode_Success) Rebuild();
    }

    [RegistUIMsg(UIMsgId.ApplyActorFilter)]
    private void OnApplyActorFilter(EventParamBase _) => Rebuild();

    [RegistProtoEvent(eMsgID.eMsg_Actor_Create_SC)]
    private void ProcesseActorCreateSc(Actor_Create_SC reply) => RebuildAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Actor_Upgrade_SC)]
    private void ProcesseActorUpgradeSc(Actor_Upgrade_SC reply) => RebuildAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Actor_RankUp_SC)]
    private void ProcesseActorRankUpSc(Actor_RankUp_SC reply) => RebuildAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Actor_Evolution_SC)]
    private void ProcesseActorEvolutionSc(Actor_Evolution_SC reply) => RebuildAfter(reply.ErrCode);
}
