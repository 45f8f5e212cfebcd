/*
 * Turns a weapon's list of merge partners into cards. Setup reads the weapon's first arsenal row,
 * keeps the partners that ChoiceRules counts as carried, and clones one card for each. The panel
 * only offers: the merge is carried out by the Do of the picked card.
 */
namespace LanternDrift.Client;

/// <summary>The merges of a weapon at its top level, one card for each partner that the squad carries.</summary>
public sealed class UIBattleCombine : Component
{
    private readonly List<UIBattleCombineItem> _items = [];

    [Bound] private UIBattleCombineItem _item = null!;
    [Bound] private SceneObject _root = null!;

    private int _actorID;
    private ulong _guid;
    private int _weaponID;

    /// <summary>The panel stays hidden when there is nothing to merge.</summary>
    public void Setup(int actorID, ulong guid, int weaponID)
    {
        _actorID = actorID;
        _guid = guid;
        _weaponID = weaponID;
        if (LogicWorld.Instance.GetArsenalWeaponData(_actorID, _guid, _weaponID) is null) return;
        if (BattleRows.Weapon(_weaponID) is not { } weapon || BattleRows.Arsenal(weapon.Arsenal) is not { } arsenal) return;

        _root.DestroyAllChildren();
        // RandomSelect draws from this list, so it is emptied along with the children; otherwise a
        // destroyed card could be picked.
        _items.Clear();

        // Partner and result are matched by place, up to the end of the shorter list. With
        // partners 7, 9 and results 31, 32, a squad that carries only 9 gets one card: 9, leading
        // to 32.
        var allowed = arsenal.CombineWeapon.Zip(arsenal.CombineArsenal, (partnerID, arsenalID) => (partnerID, arsenalID));
        var merges = allowed.Where(merge => ChoiceRules.IsCarried(merge.partnerID)).ToList();
        SceneObject.Active = merges.Count > 0;
        foreach (var (partnerID, arsenalID) in merges)
        {
            var card = _root.AddCloneChild(_item);
            card.Setup(_actorID, _weaponID, partnerID, arsenalID);
            _items.Add(card);
        }
    }

    public void RandomSelect() => ChoiceCard.PickAny(_items, Chance.Random);

    protected override void OnCreate()
    {
        _item.SetActive(false);
        SceneObject.GetOrAdd<AutoPauseGame>();
    }
}
