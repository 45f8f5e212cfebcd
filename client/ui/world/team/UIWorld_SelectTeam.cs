namespace LanternDrift.Client;

/// <summary>The window that lists the player's teams. A click chooses one and closes it.</summary>
[Needs(typeof(UIPopup))]
public sealed class UIWorld_SelectTeam : Component
{
    [Bound] private Button _buttonExit = null!;
    [Bound] private ScrollView _list = null!;
    [Bound] private UIWorld_Team _item = null!;

    /// <summary>The widget that a choice sets.</summary>
    [Bound] private UIWorld_Team? _targetTeam;

    /// <summary>All that lies beside the window.</summary>
    [Bound] private Button? _BG;

    /// <summary>The player has clicked the team with this id.</summary>
    public event Action<uint>? Chosen;

    public void Open()
    {
        Setup();
        SceneObject.Active = true;
    }

    public void Setup()
    {
        var list = _list.Emptied();
        UIWorld_Team? last = null;
        foreach (var team in LogicTeam.Instance.DataMgrTeamId.All)
        {
            last = list.AddCloneChild(_item);
            last.SetTeamID(team.TeamId);
            last.SetSelected(team.TeamId == _targetTeam?._TeamID);
            last.SetOnClick(() => Choose(team.TeamId));
        }

        last?.SetShowLineBar(false);
    }

    protected override void OnCreate()
    {
        _buttonExit.Clicked += Dismiss;
        _BG?.Clicked += Dismiss;
    }

    protected override void OnEnable() => _BG.SetActive(true);

    protected override void OnDisable() => _BG.SetActive(false);

    private void Choose(uint teamID)
    {
        if (_targetTeam is not null)
        {
            _targetTeam.SetTeamID(teamID);
            LogicWorld.Instance.SetBlockTeam(_targetTeam._BlockID, teamID);
        }

        Chosen?.Invoke(teamID);
        Dismiss();
    }

    private void Dismiss() => SceneObject.Get<UIPopup>()!.Dismiss();
}
