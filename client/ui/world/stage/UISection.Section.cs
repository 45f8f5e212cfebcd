namespace LanternDrift.Client;

// What the panel tells of the chosen section, or why none is chosen.
public sealed partial class UISection
{
    [Bound] private SceneObject _sectionInfoRoot = null!;
    [Bound] private Label _sectionInfoName = null!;
    [Bound] private Label _textRecommandLV = null!;
    [Bound] private Image _sectionCostIcon = null!;
    [Bound] private Label _sectionCostNum = null!;

    /// <summary>Stands in the recommended level's place when the section is a conversation.</summary>
    [Bound] private Label _textTalk = null!;

    /// <summary>Holds the signs of both kinds, and is there only when there are some.</summary>
    [Bound] private SceneObject _bgHelpful = null!;
    [Bound] private Box _elementRoot = null!;
    [Bound] private Box _classRoot = null!;
    [Bound] private Image _elementIconItem = null!;
    [Bound] private Image _classIconItem = null!;
    [Bound] private Button _buttonOpenElement = null!;

    // The signs of the elements and of the kinds of weapon, each from its first value on.
    [Bound] private Picture[] _ElementIcons = [];
    [Bound] private Picture[] _WeaponTypeIcons = [];

    /// <summary>The stage's own words. They stand where the chosen section has no helpful elements to show.</summary>
    [Bound] private Label _stageText = null!;

    // In the section's place: either the stage that opens it or the invitation to choose.
    [Bound] private SceneObject _bgLocked = null!;
    [Bound] private Label _textUnlock = null!;
    [Bound] private SceneObject _bgChoose = null!;

    /// <summary>The cost's own colour, while the player can pay.</summary>
    private Color _sectionCostNumColor = new(0, 0, 0, 1);

    private UISectionItem? _focusNodeItem;

    private CDatasetStage_sectionData? FocusedSection => SectionOf(_focusNodeItem);

    public void SetFocusSectionID(UISectionItem item)
    {
        _focusNodeItem = item;
        UpdateSectionInfo();
        UpdateRecommendedLv();
    }

    public void UpdateSectionInfo()
    {
        DrawStageArrows();
        DrawWithoutSection();
        _sectionInfoRoot.Active = _focusNodeItem is not null;
        if (_focusNodeItem is null) return;

        foreach (var node in _listSections)
            node.SetFocus(node == _focusNodeItem);

        DrawStartButtons();
        if (FocusedSection is not { } section) return;

        _sectionInfoName.Text = UITools.GetLocalizeText(section.Name);
        _textTalk.SetActive(section is { Type: (int)GlobalEnum.eSectionType.Dialogue, FavorableLV: 0 });
        SectionPrice.Draw(section, _sectionCostIcon, _sectionCostNum);
        ColourCost();
        DrawHelpful(section);
    }

    public void UpdateRecommendedLv()
    {
        if (SectionOf(_focusNodeItem ?? _listSections.FirstOrDefault()) is not { } section) return;

        _textRecommandLV.SetActive(section.FavorableLV > 0);
        _textRecommandLV.Text = UITools.GetLocalizeText("ui_section_7", section.FavorableLV);
    }

    private static CDatasetStage_sectionData? SectionOf(UISectionItem? node) =>
        node is null ? null : GameDataManager.GetData<CDatasetStage_sectionData>(node._SectionID);

    private static void DrawSigns(Box root, Image template, Picture[] signs, IEnumerable<int> values)
    {
        root.SceneObject.DestroyAllChildren();
        foreach (var value in values.Where(value => value >= 1 && value <= signs.Length))
            root.SceneObject.AddCloneChild(template).Picture = signs[value - 1];
    }

    private void DrawStageArrows()
    {
        if (_blockData is not { } block || _stageData is not { } stage) return;

        var place = Math.Max(0, block.Stage.IndexOf(stage.ID));
        _switchStageL.SetActive(place > 0);
        _switchStageR.SetActive(place + 1 < block.Stage.Count);
    }

    private void DrawWithoutSection()
    {
        if (_stageData is not { } stage) return;

        // At a fork no node is chosen either, but there is nothing left to clear first.
        var isLocked = Map.GetStageInfo(stage.ID) is null;
        var isUnchosen = _focusNodeItem is null;
        _bgLocked.Active = isUnchosen && isLocked;
        _bgChoose.Active = isUnchosen && !isLocked;
        _stageText.SetActive(isUnchosen);
        _stageText.Text = UITools.GetLocalizeText(stage.Description);

        var opener = GameDataManager.GetData<CDatasetStageData>(stage.UnlockStage);
        _textUnlock.SetActive(_bgLocked.Active && opener is not null);
        if (opener is not null) _textUnlock.Text = ClearFirstText(opener.Value);
    }

    private void ColourCost()
    {
        if (FocusedSection is { } section) _sectionCostNum.Color = SectionPrice.ColourOf(section, _sectionCostNumColor);
    }

    private void DrawHelpful(CDatasetStage_sectionData section)
    {
        DrawSigns(_elementRoot, _elementIconItem, _ElementIcons, section.FavorableType);
        DrawSigns(_classRoot, _classIconItem, _WeaponTypeIcons, section.FavorableClass);

        _bgHelpful.Active = !section.FavorableType.IsEmpty || !section.FavorableClass.IsEmpty;
        _stageText.SetActive(!_bgHelpful.Active);
    }
}
