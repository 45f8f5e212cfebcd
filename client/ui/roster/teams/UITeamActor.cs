/*
 * Keeps the cards of one team in step with what LogicTeam stores. SetTeamID switches teams and
 * redraws tab, name, cards and note. A drag, a reset or a recommendation first writes BaseId on
 * the cards, then calls SaveTeamActor, which sends the seats if they differ from the stored ones;
 * picks from UITeamActorList go straight to saving. _isSaving lasts from sending until
 * ProcesseTeamSetOneSc or OnUpdate clears it. UpdateTeamActor discards whatever the cards held and
 * reads the stored seats again.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>
/// Seats the teams, one at a time. Every change goes to the server at once; the cards show it ahead of the reply, and
/// go back to what is stored if that doesn't come or is a refusal.
/// </summary>
[UITypeArribute(eUIType.UITeamActor)]
public sealed partial class UITeamActor : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UITeam/UITeamActor" + Template.Extension;

    /// <summary>In bytes of UTF-8.</summary>
    private const int _teamNameLengthMax = 16;

    private readonly RecommendSort_Actor _recommendSort_Actor = new();

    [Bound] private Button _btnReturn = null!;
    [Bound] private Button _btnEdit = null!;
    [Bound] private Button _btnReset = null!;
    [Bound] private Button _btnRecommend = null!;
    [Bound] private Button _btnLeft = null!;
    [Bound] private Button _btnRight = null!;
    [Bound] private Label _textTeamName = null!;

    /// <summary>Says that the team has set out already.</summary>
    [Bound] private SceneObject _noteAtSea = null!;
    [Bound] private Box _imgTabSelect = null!;
    [Bound] private List<SceneObject> _imgTabList = [];
    [Bound] private List<UICellTeamActor> _cellTeamActorList = [];

    /// <summary>The seats beneath the cards, in the same order.</summary>
    [Bound] private List<UICellTeamActorNone> _cellTeamActorNoneList = [];

    private uint _teamId = GlobalDefine.TeamIdMin;
    /// <summary>
    /// The seat where the current drag began, counted from 0. OnDrop is told only the seat it ends
    /// on, so OnBeginDrag has to note this one.
    /// </summary>
    private int _indexDropDrag;
    private int _indexDropSlot;
    /// <summary>
    /// True while the cards may be ahead of the stored team.
    /// </summary>
    private bool _isSaving;

    public uint TeamId => _teamId;

    public static void Open(uint teamID) => UIManager.OpenUIPanel<UITeamActor>(Address, panel => panel.SetTeamID(teamID));

    public void SetTeamID(uint teamID)
    {
        // An id out of range becomes the nearest valid one, which also keeps the index in
        // UpdateTab from running below 0.
        _teamId = Math.Clamp(teamID, GlobalDefine.TeamIdMin, GlobalDefine.TeamIdMax);
        UpdateTab();
        UpdateTeamName();
        UpdateTeamActor();
        UpdateNote();
    }

    /// <summary>A member may have grown on the actor screen, which the gear leads to.</summary>
    public override void OnTopEvent(bool onTop)
    {
        // During a save the stored seats are still the old ones, and redrawing from them would
        // take the change off the cards before the reply is in.
        if (onTop && !_isSaving) UpdateTeamActor();
    }

    protected override void OnCreate()
    {
        _btnReturn.Clicked += Close;
        _btnLeft.Clicked += () => ShiftTeam(next: false);
        _btnRight.Clicked += () => ShiftTeam(next: true);
        _btnEdit.Clicked += OnBtnEdit;
        _btnReset.Clicked += OnBtnReset;
        _btnRecommend.Clicked += OnBtnRecommand;
        InitDrop();
        SetTeamID(_teamId);
    }

    protected override void OnUpdate()
    {
        // The screen lock ends with the reply, or gives up on it.
        if (!_isSaving || UIScreenBlock.IsLock()) return;

        // A reply would have cleared the flag already, so here the save is given up and the cards
        // return to the stored seats.
        _isSaving = false;
        UpdateTeamActor();
    }

    protected override void OnLoggedInAgain() => SetTeamID(_teamId);

    private void ShiftTeam(bool next)
    {
        // The step wraps from the last team to the first and back. It has to be done here, since
        // SetTeamID clamps and would stay at the end.
        if (next) SetTeamID(_teamId < GlobalDefine.TeamIdMax ? _teamId + 1 : GlobalDefine.TeamIdMin);
        else SetTeamID(_teamId > GlobalDefine.TeamIdMin ? _teamId - 1 : GlobalDefine.TeamIdMax);
    }

    private void UpdateTab()
    {
        // Tabs are in the order of the team ids, the lowest id at index 0. The marker moves by
        // changing its parent, and its position is then zeroed so that it sits at its anchor on
        // the new tab.
        _imgTabSelect.SceneObject.SetParent(_imgTabList[(int)(_teamId - GlobalDefine.TeamIdMin)]);
        _imgTabSelect.AnchoredPosition = Vector2.Zero;
    }

    private void UpdateTeamName()
    {
        // A team that isn't stored and one with an empty name both get the default name.
        var name = LogicTeam.Instance.DataMgrTeamId.Get(_teamId)?.TeamName;
        _textTeamName.Text =
            string.IsNullOrEmpty(name) ? UITools.GetLocalizeText(UITools.GetDefaultTeamName(_teamId)) : Markup.Literal(name);
    }

    private void UpdateNote() => _noteAtSea.Active = LogicWorld.Instance.IsTeamAtSea(_teamId);

    private void UpdateTeamActor()
    {
        // Cards and seats are paired by position. Each assignment redraws its card even if the
        // member is the same, which brings in new levels and weapons.
        foreach (var (card, member) in _cellTeamActorList.Zip(TeamSeats.Of(_teamId)))
            card.BaseId = member;
    }

    private void ResetTeamActor()
    {
        foreach (var card in _cellTeamActorList)
            card.BaseId = 0;
    }

    private void SaveTeamActor() =>
        SaveTeamActor(_teamId, _cellTeamActorList[0].BaseId, _cellTeamActorList[1].BaseId, _cellTeamActorList[2].BaseId);

    private void SaveTeamActor(uint teamId, uint actorId1, uint actorId2, uint actorId3)
    {
        // The order counts, so 7, 8, 0 against 8, 7, 0 is a change. An unchanged line-up sends
        // nothing and must not set _isSaving, as no reply would come to clear it.
        if (TeamSeats.Of(teamId).SequenceEqual([actorId1, actorId2, actorId3])) return;

        _isSaving = true;
        LogicTeam.Instance.SendSetOne(teamId, actorId1, actorId2, actorId3);
    }

    private void OnBtnReset()
    {
        // The cards are emptied first because SaveTeamActor reads the seats from them.
        ResetTeamActor();
        SaveTeamActor();
    }

    private void OnBtnRecommand()
    {
        // The ranking is made anew on each press, since actors and their levels may have changed
        // since the last one.
        _recommendSort_Actor.Remake();
        _recommendSort_Actor.Resort();

        HashSet<uint> seated = [];
        foreach (var (seat, card) in _cellTeamActorList.Index())
        {
            // With too few actors a seat keeps its member, unless that one has just moved up.
            var member = _recommendSort_Actor.GetSortParam(seat)?.BaseId ?? card.BaseId;
            // Say only A and B are ranked, in that order, and the seats hold B, nobody, A. Seats 1
            // and 2 become A and B; seat 3 has no ranked actor and would keep A, but A is already
            // in the set, so it becomes 0.
            card.BaseId = seated.Add(member) ? member : 0;
        }

        SaveTeamActor();
    }

    private void OnBtnEdit()
    {
        // The id is copied so that the name goes to the team shown when the input opened,
        // whichever team is current when it is confirmed.
        var teamId = _teamId;
        var title = UITools.GetLocalizeText("ui_team_1");
        UIInput.Open(
            name => LogicTeam.Instance.SendChangeName(teamId, name), onCancel: null, UITools.GetLocalizeText("ui_team_3"),
            minBytes: 0, _teamNameLengthMax, title, placeholder: title);
    }

    private void InitDrop()
    {
        foreach (var (seat, card) in _cellTeamActorList.Index())
        {
            // Cards and seats are numbered alike from 0, so the numbers from a drag and from a
            // drop both serve as indexes into the card list.
            card.dropDrag.userData = new DropUserData(seat);
            card.dropDrag.onBeginDrag = OnBeginDrag;
            card.dropDrag.onEndDrag = OnEndDrag;
        }

        foreach (var (seat, slot) in _cellTeamActorNoneList.Index())
        {
            slot.dropSlot.userData = new DropUserData(seat);
            slot.dropSlot.onDrop = OnDrop;
        }
    }

    /// <summary>The drop has to get through the cards to the seat beneath.</summary>
    private void OnBeginDrag(DropUserData dragged)
    {
        _indexDropDrag = dragged.userDataInt;
        foreach (var card in _cellTeamActorList)
            card.SetBlockRaycast(false);
    }

    private void OnDrop(DropUserData slot)
    {
        _indexDropSlot = slot.userDataInt;
        // A drop on the seat where the drag began changes nothing.
        if (_indexDropSlot != _indexDropDrag)
        {
            // The two members swap, and an empty seat takes part as 0: with 7, 8, 0, dragging the
            // first card to the third seat gives 0, 8, 7. The cards must have changed before the
            // save reads them.
            var from = _cellTeamActorList[_indexDropDrag];
            var to = _cellTeamActorList[_indexDropSlot];
            (from.BaseId, to.BaseId) = (to.BaseId, from.BaseId);
            SaveTeamActor();
        }

        _indexDropDrag = 0;
        _indexDropSlot = 0;
    }

    private void OnEndDrag(DropUserData dragged)
    {
        // Undoes OnBeginDrag; until then the cards let the pointer through and can't be pressed or
        // dragged.
        foreach (var card in _cellTeamActorList)
            card.SetBlockRaycast(true);
    }
}
