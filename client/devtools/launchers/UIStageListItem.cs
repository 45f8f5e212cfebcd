/*
 * Shows one section's ids and scene path, and starts it as a test battle on a click. UIStageList
 * sets the three records before it activates the row, because OnStart reads them.
 */
namespace LanternDrift.Client;

/// <summary>One section. Of its scenes it draws one when it first shows, and keeps to that.</summary>
public sealed class UIStageListItem : LauncherRow
{
    private const int FirstTeam = 1;

    public CDatasetStageData? _StageData { get; set; }

    public CDatasetStage_nodeData? _NodeData { get; set; }

    public CDatasetStage_sectionData? _SectionData { get; set; }

    protected override void OnStart()
    {
        if (_StageData is not { } stage || _NodeData is not { } node || _SectionData is not { } section) return;

        var name = UITools.GetLocalizeText(stage.Name);
        _textID.Text = $"State:{AsId(stage.ID)}{AsName(name)}Node:{AsId(node.ID)} Section:{AsId(section.ID)}";
        if (section.Scene.IsEmpty) return;

        // Next excludes its upper bound, so three scenes give an index from 0 to 2. An empty list
        // has no valid index and has returned above.
        var sceneID = section.Scene[Random.Shared.Next(section.Scene.Count)];
        string path = GameDataManager.GetData<CDatasetStage_sceneData>(sceneID)?.Scene ?? "";
        // Without a path the ids stay visible, but the button gets no handler.
        if (path == "") return;

        _textPath.Text = path;
        _btnEnter.Clicked += () => TestLaunch.Stage(path, new ShootGameMain.StageData
        {
            StageID = stage.ID,
            NodeID = node.ID,
            SectionID = section.ID,
            TeamID = FirstTeam,
            SceneID = sceneID,
            Test = true,
        });
    }
}
