/*
 * Draws a skill's picture and red dot from the actor, type and level given to SetData, and reports
 * its type through OnSelectSkill when its toggle turns on.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>One skill on the skill page, with a red dot when it can rise and the items for that are in the bag.</summary>
public sealed class SkillIcon : Component
{
    [Bound] private Toggle _toggleSelect = null!;
    [Bound] private Image _imgSkillIcon = null!;
    [Bound] private SceneObject? _redDot;

    private uint _actorBaseId;
    /// <summary>
    /// Reported as the type if the toggle turns on before the first SetData.
    /// </summary>
    private eSkillType _skillType = eSkillType.Battle;
    private uint _skillLv = 1;

    public Action<eSkillType>? OnSelectSkill { get; set; }

    private SkillLevel Level => new(_actorBaseId, _skillType, _skillLv);

    public void SetData(uint actorBaseId, eSkillType skillType, uint skillLv)
    {
        _actorBaseId = actorBaseId;
        _skillType = skillType;
        _skillLv = skillLv;
        UpdateUI();
    }

    public void UpdateUI()
    {
        UpdateIcon();
        UpdateRedDot();
    }

    public void SetSelected(bool selected) => _toggleSelect.IsOn = selected;

    protected override void OnCreate()
    {
        _toggleSelect.IsOn = false;
        // Turning off reports nothing, so a move between skills is told only by the newly chosen
        // icon. The type is read at that moment and follows the latest SetData.
        _toggleSelect.Changed += isOn =>
        {
            if (isOn) OnSelectSkill?.Invoke(_skillType);
        };
    }

    private void UpdateIcon()
    {
        if (Level.Skill is { } skill) UITools.SetRawImage(_imgSkillIcon, skill.Icon, hideWhenFailed: true);
    }

    /// <summary>
    /// The costs are looked up only once the skill is known to be able to rise.
    /// </summary>
    private void UpdateRedDot() =>
        _redDot?.Active = LogicActor.CanSkillUp(_actorBaseId, _skillType) && CostRow.AreHeld(Level.Costs);
}
