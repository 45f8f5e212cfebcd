/*
 * Turns a rise in a level, rank, evolution or skill into a popup with the old and new values and,
 * for a player level, the energy and diamonds earned. Open drops calls without a rise, then fills
 * the panel through SetData in the callback of the opening. If a dialogue is opening at that
 * moment, the content stays hidden until a dialogue closes. The confirm button sends the four
 * stored values as a UI message and closes the panel.
 */
namespace LanternDrift.Client;

/// <summary>Announces that a level, rank, evolution or skill rose. Its button tells the screens which one was seen.</summary>
public sealed class UILevelUp : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UILevelUp/UILevelUp" + Template.Extension;

    [Bound] private SceneObject _popup = null!;
    [Bound] private Button _btnConfirm = null!;
    [Bound] private Label _textTitle = null!;
    [Bound] private Label _textOldLevel = null!;
    [Bound] private Label _textNewLevel = null!;
    [Bound] private Label _textEnergy = null!;
    [Bound] private Label _textDiamond = null!;
    [Bound] private SceneObject _bgType = null!;
    [Bound] private SceneObject _bgEnergy = null!;
    [Bound] private SceneObject _bgDiamond = null!;

    private eLevelUpType _levelUpType;
    private int _oldLevel;
    private int _newLevel;
    /// <summary>
    /// Read here only to build a skill's title, but sent on with the closing message for every
    /// type.
    /// </summary>
    private ulong _param1;

    public enum eLevelUpType
    {
        None, PlayerLevel, ActorLevel, ActorRank, ActorEvo, ActorSkill, WeaponLevel, WeaponRank, WeaponEvo,
    }

    /// <summary>Opens nothing unless the value rose.</summary>
    /// <param name="param1">For a skill, the key of its new row.</param>
    public static void Open(eLevelUpType type, int oldLevel, int newLevel, ulong param1)
    {
        // Going from 5 to 5 or from 5 to 4 ends here, so the rest can count on at least one step
        // between the two values.
        if (oldLevel >= newLevel) return;

        UIManager.OpenUIPanelHeld<UILevelUp>(Address, popup =>
        {
            // Filled before it may be hidden, so the popup only has to be switched on again when
            // the dialogue ends.
            popup.SetData(type, oldLevel, newLevel, param1);
            if (UIManager.IsOpening<UIDialogue>()) popup.WaitForStory();
        });
    }

    /// <summary>
    /// The four fields must be stored before the updates, which take no arguments and read them.
    /// OnConfirm sends the same fields later.
    /// </summary>
    public void SetData(eLevelUpType type, int oldLevel, int newLevel, ulong param1)
    {
        _levelUpType = type;
        _oldLevel = oldLevel;
        _newLevel = newLevel;
        _param1 = param1;
        UpdateTitle();
        UpdateLevel();
        UpdateType();
    }

    protected override void OnCreate() => _btnConfirm.Clicked += OnConfirm;

    /// <summary>
    /// The panel can be destroyed while it still waits for a dialogue. Without this the event would
    /// keep a handler that switches on an object already gone.
    /// </summary>
    protected override void OnDestroy() => UIDialogue.UnregisterOnDialogCloseEvent(ShowAfterStory);

    /// <summary>A story that follows a battle would cover the news in the middle of its entrance.</summary>
    private void WaitForStory()
    {
        // Only the content is switched off. The panel itself stays open, with its values in place,
        // until the event arrives.
        _popup.Active = false;
        UIDialogue.RegisterOnDialogueCloseEvent(ShowAfterStory);
    }

    private void ShowAfterStory(int group)
    {
        // Runs once for each wait: the first dialogue to close ends it, whatever its group, and
        // later ones no longer reach this panel.
        UIDialogue.UnregisterOnDialogCloseEvent(ShowAfterStory);
        _popup.Active = true;
    }

    private void OnConfirm()
    {
        var rise = EventParam<eLevelUpType, int, int, ulong>.Set(_levelUpType, _oldLevel, _newLevel, _param1);
        UIManager.SendUIMsg(UIMsgId.OnUILevelUpClose, rise);
        Close();
    }

    /// <summary>
    /// A type without an arm here, such as None, gets an empty title while the levels are still
    /// shown.
    /// </summary>
    private void UpdateTitle() => _textTitle.Text = _levelUpType switch
    {
        eLevelUpType.PlayerLevel => UITools.GetLocalizeText("ui_levelup_1"),
        eLevelUpType.ActorLevel => UITools.GetLocalizeText("ui_levelup_2"),
        eLevelUpType.WeaponLevel => UITools.GetLocalizeText("ui_levelup_3"),
        eLevelUpType.ActorRank => UITools.GetLocalizeText("ui_levelup_4"),
        eLevelUpType.WeaponRank => UITools.GetLocalizeText("ui_levelup_5"),
        eLevelUpType.ActorEvo => UITools.GetLocalizeText("ui_levelup_6"),
        eLevelUpType.WeaponEvo => UITools.GetLocalizeText("ui_levelup_7"),
        eLevelUpType.ActorSkill => SkillTitle(),
        _ => "",
    };

    /// <summary>
    /// Takes two lookups: the parameter is the key of a skill level's row, that row names the
    /// skill, and the skill's own localized name goes into the title. If either row is missing, the
    /// title stays empty.
    /// </summary>
    private string SkillTitle()
    {
        if (GameDataManager.GetData<CDatasetActor_skillData>((int)_param1) is not { } level) return "";
        if (GameDataManager.GetData<CDatasetSkillData>(level.Skill) is not { } skill) return "";

        return UITools.GetLocalizeText("ui_levelup_8", UITools.GetLocalizeText(skill.Name));
    }

    private void UpdateLevel()
    {
        _textOldLevel.Text = UITools.GetLocalizeText("ui_general_7", _oldLevel);
        _textNewLevel.Text = UITools.GetLocalizeText("ui_general_7", _newLevel);
    }

    private void UpdateType()
    {
        // From level 3 to 5 this adds up the rows of levels 3 and 4, not 5. For any type but
        // PlayerLevel both sums are 0, which hides the whole reward area below.
        var energy = Earned(GlobalEnum.eAttrID.eAttrID_Energy);
        var diamonds = Earned(GlobalEnum.eAttrID.eAttrID_Diamond);
        // The shared background stays as long as one of the two rewards is there; each reward's
        // own background follows its own sum.
        _bgType.Active = energy > 0 || diamonds > 0;
        _bgEnergy.Active = energy > 0;
        _bgDiamond.Active = diamonds > 0;
        _textEnergy.Text = UITools.GetLocalizeText("ui_general_52", energy);
        _textDiamond.Text = $"+{diamonds}";
    }

    /// <summary>What the player's new levels have brought. A level's row holds the reward for leaving it.</summary>
    private long Earned(GlobalEnum.eAttrID attribute) => _levelUpType != eLevelUpType.PlayerLevel ? 0 : Enumerable
        .Range(_oldLevel, _newLevel - _oldLevel)
        .Select(static level => GameDataManager.GetData<CDatasetLevelData>(level))
        .OfType<CDatasetLevelData>()
        .SelectMany(static level => ItemAmount.Pairs(level.RewardItem, level.RewardCount))
        .Where(reward => reward.Id == (uint)attribute)
        .Sum(static reward => reward.Count);
}
