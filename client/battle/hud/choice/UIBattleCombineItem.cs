/*
 * Draws one merge and carries it out when it is picked. UIBattleCombine clones the card and calls
 * Setup, which stores the IDs and draws both sources and the result. Do works from the stored IDs,
 * so Setup has to come first.
 */
namespace LanternDrift.Client;

/// <summary>The card of one merge: the two weapons, and what they become.</summary>
public sealed class UIBattleCombineItem : ChoiceCard
{
    [Bound] private WeaponIconItem _icon = null!;
    [Bound] private Label _name = null!;
    [Bound] private Label _desc = null!;

    /// <summary>The first is for damage type 1. The one that shows gives <see cref="_attributeBG"/> its colour.</summary>
    [Bound] private List<Graphic> _attributes = [];

    [Bound] private Graphic _attributeBG = null!;
    [Bound] private WeaponIconItem _sourceItem1 = null!;
    [Bound] private WeaponIconItem _sourceItem2 = null!;
    [Bound] private WeaponIconItem _targetItem = null!;

    private int _actorID;
    private int _weaponID;
    private int _combineWeaponID;
    private int _arsenalID;

    public void Setup(int actorID, int weaponID, int combineWeaponID, int arsenalID)
    {
        _actorID = actorID;
        _weaponID = weaponID;
        _combineWeaponID = combineWeaponID;
        _arsenalID = arsenalID;

        _icon.ShowMerged(_arsenalID);
        if (BattleRows.Arsenal(_arsenalID) is { } merged) Describe(merged);

        DrawSource(_sourceItem1, _weaponID);
        DrawSource(_sourceItem2, _combineWeaponID);
        _targetItem.ShowMerged(_arsenalID);
    }

    /// <summary>
    /// Merges before it closes the panel and lets the HUD go on. The result isn't passed along:
    /// _arsenalID serves the drawing alone.
    /// </summary>
    public override void Do()
    {
        LogicWorld.Instance.SetWeaponCombine(_actorID, _weaponID, _combineWeaponID);
        UIBattle.CloseCombine();
        UIBattle.Instance?.ContinueAfterPick();
    }

    private static void DrawSource(WeaponIconItem icon, int weaponID)
    {
        icon.SetData(0, (uint)weaponID, 0, null, false);
        icon.SetLV(0);
    }

    private void Describe(CDatasetArsenalData merged)
    {
        _name.Text = UITools.GetLocalizeText(merged.Name);
        _desc.Text = UITools.GetLocalizeText(merged.Description);

        // Type 3 finds the mark at place 2. Type 0 asks for place -1, which gives null instead of
        // throwing; then no mark shows and the background keeps its colour.
        var element = _attributes.ElementAtOrDefault(merged.DMType - 1);
        foreach (var attribute in _attributes)
            attribute.SetActive(attribute == element);

        if (element is not null) _attributeBG.Color = element.Color;
    }
}
