/*
 * Lets the player mark actors in a sorted list and keeps the choice in _selectedActorBaseIdList,
 * where the position is the seat. The rows come from _actorSort_Team, which is remade when the
 * data or filter changes and only resorted when the direction does. A press on a cell calls back
 * to take or free a seat, and the cell then shows the number it was given. Confirming sends the
 * seats as a UI message and closes the panel.
 */
namespace LanternDrift.Client;

/// <summary>Picks the three members of a team. It only hands them to <see cref="UITeamActor"/>, which saves them.</summary>
public sealed class UITeamActorList : UIListPanel
{
    public const string Address = "AddressableBundle/UI/UITeam/UITeamActorList" + Template.Extension;

    private readonly ActorSort_Team _actorSort_Team = new();

    [Bound] private Button _btnOk = null!;

    /// <summary>Says how to free a seat.</summary>
    [Bound] private Label _noteFull = null!;

    private uint _teamId;

    /// <summary>Who takes each seat; 0 for a free one.</summary>
    private List<uint> _selectedActorBaseIdList = [0, 0, 0];

    public static void Open(uint teamId) => UIManager.OpenUIPanel<UITeamActorList>(Address, panel => panel.SetData(teamId));

    public void SetData(uint teamId)
    {
        _teamId = teamId;
        // The sort gets its team before RebuildList remakes it, and the seats are loaded before
        // the cells are filled, as ScrollViewCallBack reads them.
        _actorSort_Team.TeamId = teamId;
        RemakeSelectedActorBaseIdList();
        RebuildList();
    }

    public override void ShowFilter() => UIActorFilter.Open();

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnOk.Clicked += OnBtnConfirm;
        _scrollView.SetFill<UICellTeamActorList>(ScrollViewCallBack);
    }

    protected override void OnDirectionChanged()
    {
        ResortActorList();
        UpdateUI();
    }

    /// <summary>
    /// Only the rows are rebuilt, so seats picked but not yet confirmed are kept.
    /// </summary>
    protected override void OnLoggedInAgain() => RebuildList();

    private void RebuildList()
    {
        RemakeSortedActorList();
        ResortActorList();
        UpdateUI();
    }

    private void RemakeSelectedActorBaseIdList()
    {
        // TeamSeats.Of builds a new list on each call, so picking and freeing seats here doesn't
        // touch the stored team.
        _selectedActorBaseIdList = TeamSeats.Of(_teamId);
        UpdateNote();
    }

    private void UpdateNote() => _noteFull.SetActive(!_selectedActorBaseIdList.Contains(0));

    private void RemakeSortedActorList()
    {
        _textFilter?.Text = UITools.GetFilterName_SortByActor(UIActorFilter.SortBy);
        _actorSort_Team.Remake();
    }

    private void ResortActorList() => _actorSort_Team.Resort(IsReverse);

    private void UpdateUI() => ShowRows(_actorSort_Team.GetCount());

    private void ScrollViewCallBack(UICellTeamActorList cell, int index)
    {
        if (_actorSort_Team.GetSortParam(index) is not { } key) return;

        cell.BaseId = key.BaseId;
        cell.GetTeamOrder = OnGetTeamOrder;
        cell.ReleaseTeamOrder = OnReleaseTeamOrder;

        // IndexOf gives -1 for an actor without a seat, so the order is 0 and the cell is drawn
        // unselected. With seats 7, 0, 9 actor 9 gets order 3.
        var order = _selectedActorBaseIdList.IndexOf(key.BaseId) + 1;
        cell.SetSelected(order != 0, order);
    }

    /// <summary>Gives the actor the first free seat and returns its number, from 1 on; 0 when all are taken.</summary>
    private int OnGetTeamOrder(uint actorId)
    {
        // With seats 7, 0, 9 the free one is at index 1, and the actor gets number 2. With none
        // free the index is -1, the list stays as it is, and the returned 0 tells the cell to
        // remain unselected.
        var seat = _selectedActorBaseIdList.IndexOf(0);
        if (seat >= 0) _selectedActorBaseIdList[seat] = actorId;
        UpdateNote();
        return seat + 1;
    }

    private void OnReleaseTeamOrder(uint actorId)
    {
        var seat = _selectedActorBaseIdList.IndexOf(actorId);
        // The seat is left as a gap and the others don't move up, so the numbers on the other
        // chosen cards stay right.
        if (seat >= 0) _selectedActorBaseIdList[seat] = 0;
        UpdateNote();
    }

    private void OnBtnConfirm()
    {
        // Free seats go along as 0. UITeamActor reads the four values by position, so their order
        // has to match OnApplyTeamActor.
        var seats = _selectedActorBaseIdList;
        var picked = EventParam<uint, uint, uint, uint>.Set(_teamId, seats[0], seats[1], seats[2]);
        UIManager.SendUIMsg(UIMsgId.ApplyTeamActor, picked);
        Close();
    }

    /// <summary>
    /// The choice is held apart from the rows, so a picked actor keeps its seat even if the new
    /// filter leaves it without a row.
    /// </summary>
    [RegistUIMsg(UIMsgId.ApplyActorFilter)]
    private void OnApplyActorFilter(EventParamBase param) => RebuildList();
}
