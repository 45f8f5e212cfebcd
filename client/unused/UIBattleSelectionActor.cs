/*
 * Shows one actor with a row of weapon icons and a row of support icons, rebuilt from the arsenal
 * entries stored under the actor's id. Setup must come first, because UpdateWeapons looks the
 * entries up by the id it keeps. SetFocus also rebuilds both rows.
 */
namespace LanternDrift.Client;

/// <summary>One member with all that it carries. No panel of the battle has a place for it.</summary>
public sealed class UIBattleSelectionActor : Component
{
    [Bound] private SkillBattle _actor = null!;
    [Bound] private SceneObject _focus = null!;
    [Bound] private SceneObject _mask = null!;
    [Bound] private WeaponIconItem _weaponItem = null!;
    [Bound] private SceneObject _weaponRoot = null!;
    [Bound] private SceneObject _supportItemRoot = null!;

    /// <summary>These three lists go by an icon's place in its row. Each entry is shown and hidden with its parent.</summary>
    [Bound] private List<Label> _weaponLVs = [];

    [Bound] private List<Label> _supportItemLVs = [];
    [Bound] private List<Graphic> _weaponAttributes = [];

    /// <summary>The first is for damage type 1.</summary>
    [Bound] private Color[] _weaponAttributeColors = [];

    private int _actorID;

    /// <summary>
    /// Draws no icons by itself; they follow with the next SetFocus or UpdateWeapons.
    /// </summary>
    public void Setup(Actor actor)
    {
        _actor._Actor = actor;
        _actorID = actor._ID;
    }

    public void SetFocus(bool focus)
    {
        _focus.Active = focus;
        _mask.Active = !focus;
        UpdateWeapons();
        _actor.DeltaTimeUpdate(0);
    }

    public void UpdateWeapons()
    {
        _weaponRoot.DestroyAllChildren();
        _supportItemRoot.DestroyAllChildren();
        foreach (var mark in _weaponAttributes.Concat(_weaponLVs).Concat(_supportItemLVs))
            ShowMark(mark, false);

        foreach (var entry in LogicWorld.Instance._ActorArsenals.GetValueOrDefault(_actorID) ?? [])
        {
            // An entry without a weapon row is skipped and takes up no place, so the icons after
            // it move forward.
            if (BattleRows.Weapon(entry.Value.baseid) is { } weapon) AddIcon(entry.Value, weapon);
        }
    }

    private static void ShowMark(Graphic mark, bool shown) => mark.SceneObject.Parent?.Active = shown;

    private void AddIcon(LogicWorld.ArsenalWeaponData entry, CDatasetWeaponData weapon)
    {
        var row = weapon.IsSupport() ? _supportItemRoot : _weaponRoot;
        // Counted before the clone joins the row: with two icons there already, the new one gets
        // place 2 and so the third label. Icons beyond the end of a list simply go without a mark.
        var place = row.Children.Count;
        row.AddCloneChild(_weaponItem).SetDataArsenal(entry.weaponGUID, (uint)entry.baseid, entry.arsenalLV);

        if ((weapon.IsSupport() ? _supportItemLVs : _weaponLVs).ElementAtOrDefault(place) is { } level)
        {
            level.Text = entry.arsenalLV == 0 ? "" : $"{entry.arsenalLV}";
            ShowMark(level, entry.arsenalLV != 0);
        }

        // Damage types count from 1 and the colours from 0, so type 3 takes colour 2. Type 0, or
        // one past the last colour, leaves the mark hidden as UpdateWeapons set it.
        var hasColor = weapon.DMType >= 1 && weapon.DMType <= _weaponAttributeColors.Length;
        if (!hasColor || _weaponAttributes.ElementAtOrDefault(place) is not { } attribute) return;

        attribute.Color = _weaponAttributeColors[weapon.DMType - 1];
        ShowMark(attribute, true);
    }
}
