namespace LanternDrift.Client;

/// <summary>A team's name and faces: on both maps the one that will fight, and each entry of the chooser.</summary>
public sealed class UIWorld_Team : Component
{
    [Bound] private SceneObject _list = null!;
    [Bound] private UIWorld_TeamMember _item = null!;
    [Bound] private Label? _name;
    [Bound] private Button? _button;

    /// <summary>Marks the chosen one in the chooser.</summary>
    [Bound] private SceneObject? _selected;

    /// <summary>A line under an entry, for lists that need one.</summary>
    [Bound] private SceneObject? _lineBar;

    /// <summary>The keepers in their seats' order, without the empty seats.</summary>
    public List<int> _TeamMemberID { get; } = [];

    public uint _TeamID { get; private set; }

    public int _BlockID { get; private set; }

    public void SetTeamID(uint teamID)
    {
        _TeamID = teamID;
        SetTeamObj(LogicTeam.Instance.DataMgrTeamId.Get(teamID));
    }

    /// <summary>Shows the team with which the block's run set out, or else the one chosen for the block.</summary>
    public void SetupBlock(int blockID, int stageID)
    {
        _BlockID = blockID;
        if (LogicWorld.Instance.GetLastInfo(blockID) is not { } run)
        {
            SetTeamID(LogicWorld.Instance.GetBlockTeam(blockID));
        }
        else if (run.TeamFixData is [var team, ..])
        {
            _TeamID = team.TeamId;
            SetTeamObj(team);
        }
    }

    public void SetTeamObj(TeamObj? team)
    {
        SceneObject.Active = true;
        _list.DestroyAllChildren();
        _TeamMemberID.Clear();
        foreach (var actorID in team?.ActorId.Where(static id => id != 0) ?? [])
        {
            _list.AddCloneChild(_item).Setup((int)actorID);
            _TeamMemberID.Add((int)actorID);
        }

        SetTeamName(team);
        SetShowLineBar(true);
    }

    public void SetTeamName(TeamObj? team) => _name?.Text = team switch
    {
        null => "",
        { TeamName: "" } => UITools.GetLocalizeText(UITools.GetDefaultTeamName(team.TeamId)),
        _ => Markup.Literal(team.TeamName),
    };

    public void SetSelected(bool selected) => _selected?.Active = selected;

    public void SetShowLineBar(bool show) => _lineBar?.Active = show;

    /// <summary>Takes the place of all earlier listeners.</summary>
    public void SetOnClick(Action onClick)
    {
        _button?.ClearListeners();
        _button?.Clicked += onClick;
    }

    protected override void OnUpdate()
    {
        if (UIWorld.Instance is { } world) SetSelected(_TeamID == world._TeamID);
    }
}
