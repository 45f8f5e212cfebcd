namespace LanternDrift.Client;

// The list of a block's stages and the card of one of them, for pictures whose buttons are a UIWorldBlock.
public sealed partial class UIWorld
{
    private const int StageListGuide = 15;

    private readonly List<UIWorld_StageItem> _stageItems = [];

    [Bound] private SceneObject _blockInfoRoot = null!;
    [Bound] private Label _blockName = null!;
    [Bound] private ScrollView _stageList = null!;
    [Bound] private UIWorld_StageItem _stageListItem = null!;
    [Bound] private UIWorld_StageInfo _stageInfo = null!;

    /// <summary>All that lies beside the list and the card.</summary>
    [Bound] private Button _bgMask = null!;
    [Bound] private Button _buttonEnterStage = null!;

    // A row of weapons that takes the place of the card's buttons.
    [Bound] private SceneObject _checkWeaponRoot = null!;
    [Bound] private Button _checkWeaponOpen = null!;
    [Bound] private Button _checkWeaponClose = null!;
    [Bound] private ScrollView _checkWeaponList = null!;
    [Bound] private WeaponIconItem _checkWeaponItem = null!;

    /// <summary>Lists the block's stages. A block with a run leads straight to its map; 0 closes the list.</summary>
    public void ShowBlockInfo(int id)
    {
        if (LogicWorld.Instance.GetLastInfo(id) is { } run)
        {
            StartRequest.BlockId = (uint)id;
            StartRequest.StageId = run.StageId;
            StartRequest.TeamId = run.TeamId1;
            UISection.OpenBlock(id);
        }
        else if (GameDataManager.GetData<CDatasetWorld_blockData>(id) is { } block)
        {
            StartRequest.BlockId = (uint)id;
            ListStages(block);
            ShowPreselectedStage(block);
            if (!LogicPlayer.Instance.CheckGuide(StageListGuide)) UIGuide.OpenGuide(this, StageListGuide);
        }
        else
        {
            _blockInfoRoot.Active = false;
        }
    }

    /// <summary>Shows the stage's card; without a stage, closes it.</summary>
    public void ShowStageInfo(CDatasetStageData? stage)
    {
        var stageID = stage?.ID ?? 0;
        StartRequest.StageId = (uint)stageID;
        _bgMask.SetActive(stage is not null);
        _stageInfo.SetActive(stage is not null);
        foreach (var item in _stageItems)
            item.UpdateFocus(stageID);

        if (stage is null) return;

        _stageInfo.Setup(stage.Value);
        ShowWeapons(false);
    }

    public void AddWeapon(ulong guid, int weaponID, bool defaultWeapon)
    {
        var cell = _checkWeaponList.Content.SceneObject.AddCloneChild(_checkWeaponItem);
        cell.SetData(guid, (uint)weaponID);
        cell.SetLock(defaultWeapon);
    }

    /// <summary>No stage brings weapons of its own, so there is nothing to list.</summary>
    public void UpdateWeaponList() { }

    private static void EnterStage()
    {
        if (StartRequest.StageId != 0) UISection.OpenStage((int)StartRequest.StageId);
    }

    private void InitStageList()
    {
        _buttonEnterStage.Clicked += EnterStage;
        _checkWeaponOpen.Clicked += () => ShowWeapons(true);
        _checkWeaponClose.Clicked += () => ShowWeapons(false);
        _bgMask.Clicked += () => ShowStageInfo(null);
    }

    private void ListStages(CDatasetWorld_blockData block)
    {
        _blockInfoRoot.Active = true;
        _blockName.Text = UITools.GetLocalizeText(block.Name);

        var list = _stageList.Emptied();
        _stageItems.Clear();
        foreach (var stageID in block.Stage)
        {
            var item = _stageListItem.Copy(list);
            item.Setup(stageID);
            _stageItems.Add(item);
        }
    }

    private void ShowPreselectedStage(CDatasetWorld_blockData block)
    {
        if (GameDataManager.GetData<CDatasetStageData>(_preselectStageId) is { } stage)
        {
            ShowStageInfo(stage);
            var place = block.Stage.IndexOf(stage.ID);
            UITools.SetScrollRectAlign(_stageList, _stageListItem.Box.Height, place, _stageItems.Count, vertical: true);
        }

        _preselectStageId = 0;
    }

    private void ShowWeapons(bool show)
    {
        _checkWeaponRoot.Active = show;
        _checkWeaponOpen.SetActive(!show);
        _buttonEnterStage.SetActive(!show);
    }
}
