/*
 * Fills one cell for a stage: Setup stores the ID, takes words, icons and cost from the stage's
 * table row, and asks LogicWorld whether the stage is known and cleared. A tap passes that row to
 * ShowStageInfo on the open chart. UpdateFocus compares the ID it is given with the stored one to
 * pick the edge, so Setup has to run first.
 */
namespace LanternDrift.Client;

/// <summary>One stage in the sea chart's list.</summary>
public sealed class UIWorld_StageItem : Widget
{
    [Bound] private Label _stageName = null!;
    [Bound] private Button _button = null!;
    [Bound] private Image _typeIcon = null!;
    [Bound] private Image _costIcon = null!;
    [Bound] private Label _costNum = null!;

    /// <summary>A stage is cleared or not, so the template has none.</summary>
    [Bound] private SceneObject[] _stars = [];

    // Its edge at rest, and while its card shows.
    [Bound] private SceneObject _bg1 = null!;
    [Bound] private SceneObject _bg2 = null!;

    [Bound] private SceneObject _lock = null!;
    [Bound] private SceneObject _finish = null!;

    private int _stageID;

    public int StageID => _stageID;

    /// <summary>A stage without a row stays hidden.</summary>
    public void Setup(int stageID)
    {
        _stageID = stageID;
        if (GameDataManager.GetData<CDatasetStageData>(stageID) is not { } stage) return;

        SceneObject.Active = true;
        // Setup may run again on the same cell, and without this a tap would also report the stage
        // it held before.
        _button.ClearListeners();
        _button.Clicked += () => UIWorld.Instance?.ShowStageInfo(stage);
        UIGuideItem.Mark(_button.SceneObject, $"StageButton_{stageID}");

        _stageName.Text = UITools.GetLocalizeText(stage.Name);
        _costNum.Text = $"{stage.CostCount}";
        UITools.SetRawImage(_typeIcon, stage.Icon, hideWhenFailed: true);
        if (GameDataManager.GetData<CDatasetItemData>(stage.CostItem) is { } item)
            UITools.SetRawImage(_costIcon, item.Icon, hideWhenFailed: true);

        _lock.Active = LogicWorld.Instance.GetStageInfo(stageID) is null;
        _finish.Active = LogicWorld.Instance.IsStageCleared(stageID);
        // A filled cell starts at rest, as 0 differs from the ID of a real stage.
        UpdateFocus(0);
    }

    public void UpdateFocus(int stageID)
    {
        _bg1.Active = stageID != _stageID;
        _bg2.Active = stageID == _stageID;
    }
}
