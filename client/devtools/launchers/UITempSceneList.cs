namespace LanternDrift.Client;

/// <summary>Lists the test scenes of the table temp_scene, and takes the id of one.</summary>
public sealed class UITempSceneList : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UITempSceneList/UITempSceneList" + Template.Extension;

    /// <summary>What stood in the field when the panel last went.</summary>
    private static string _backupID = "";

    [Bound] private ScrollView _scroll = null!;
    [Bound] private UITempSceneListItem _item = null!;
    [Bound] private Button _btnExit = null!;
    [Bound] private TextField _fastEnterInput = null!;
    [Bound] private Button _fastEnterButton = null!;

    public void FastEnter()
    {
        if (!int.TryParse(_fastEnterInput.Text, out var id) || id < 1) return;

        if (GameDataManager.GetData<CDatasetTemp_sceneData>(id) is { } scene) TestLaunch.TempScene(scene);
    }

    // Not at the start: a panel that goes before its first frame would store an empty field.
    protected override void OnCreate() => _fastEnterInput.Text = _backupID;

    protected override void OnStart()
    {
        _item.SetActive(false);
        GameDataManager.LoopTable<CDatasetTemp_sceneData>(scene =>
        {
            var row = _item.Copy(_scroll.Content.SceneObject);
            row._Data = scene;
            row.SetActive(true);
            return false;
        });

        _btnExit.Clicked += Close;
        _fastEnterInput.Submitted += _ => FastEnter();
        _fastEnterButton.Clicked += FastEnter;
    }

    protected override void OnDisable() => _backupID = _fastEnterInput.Text;

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetID() => _backupID = "";
}
