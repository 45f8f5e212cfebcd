/*
 * Draws one choice and applies it when it is picked. UIBattleSelection clones a card, sets _Parent
 * and then calls either Setup, for a weapon or support, or SetupNewActor, for a member. Both end
 * in DrawTexts, which picks the body and the mark of the card's kind. Do reads the stored IDs and
 * the level carried at that moment to decide between calling a member, adding a level and opening
 * the merge panel. A card is set up once: neither setup undoes what the other has set.
 */
using static LanternDrift.Client.LogicWorld;

namespace LanternDrift.Client;

/// <summary>One card of the level-up choice: a new member, or the next level of a weapon or support, or its merge.</summary>
public sealed class UIBattleSelectionItem : ChoiceCard
{
    [Bound] private WeaponIconItem _iconWeapon = null!;
    [Bound] private UIActorIcon _iconActor = null!;

    /// <summary>Holds one pip for each level of the weapon.</summary>
    [Bound] private SceneObject _weaponLVRoot = null!;

    [Bound] private SceneObject _weaponLVItemOn = null!;
    [Bound] private SceneObject _weaponLVItemOff = null!;
    [Bound] private Label _nameWeapon = null!;
    [Bound] private Label _nameBuff = null!;

    /// <summary>The body of a card that deals damage. Any other shows <see cref="_buffRoot"/>.</summary>
    [Bound] private SceneObject _weaponRoot = null!;

    [Bound] private SceneObject _buffRoot = null!;
    [Bound] private Label _desc = null!;

    /// <summary>Tells that this weapon can be merged some day.</summary>
    [Bound] private SceneObject _mergeMark = null!;

    /// <summary>On a support's card: the weapons that it merges with.</summary>
    [Bound] private SceneObject _mergeItemGuide = null!;

    [Bound] private WeaponIconItem _mergeTargetWeaponItem = null!;
    [Bound] private SceneObject _mergeTargetWeaponRoot = null!;

    /// <summary>One for each <see cref="Kind"/>, in its order.</summary>
    [Bound] private List<SceneObject> _kindMarks = [];

    private int _actorID;
    private ulong _weaponGUID;
    private int _weaponID;

    /// <summary>0 on any card but a new member's.</summary>
    private int _newActorID;

    /// <summary>
    /// The number of a kind is its place in _kindMarks, so a new or moved kind needs the same
    /// change in that bound list.
    /// </summary>
    private enum Kind { NewMember, NewWeapon, NewSupport, Stronger, Merge }

    /// <summary>The panel that the pick hides.</summary>
    public SceneObject? _Parent { get; set; }

    /// <summary>0 while the member doesn't carry the weapon.</summary>
    private int CarriedLevel =>
        (int)(LogicWorld.Instance.GetArsenalWeaponData(_actorID, _weaponGUID, _weaponID)?.Value.arsenalLV ?? 0);

    /// <param name="linkActor">Whether the card shows whose it is.</param>
    public void Setup(int actorID, BattleSelectItemData selectData, bool linkActor)
    {
        _actorID = actorID;
        _weaponGUID = selectData.WeaponGUID;
        _weaponID = selectData.WeaponID;

        _iconWeapon.SetLock(false);
        _mergeMark.Active = false;
        _iconActor.SetActive(false);
        _weaponLVRoot.DestroyAllChildren();
        // Without a row the card keeps the cleared look from above, and its texts stay as they
        // were.
        if (BattleRows.Weapon(_weaponID) is not { } weapon) return;

        // The card shows the level that the pick would give, not the one carried: 1 for a weapon
        // that isn't carried yet.
        var next = CarriedLevel + 1;
        var top = BattleRows.TopLevelOf(_weaponID);
        // A weapon at its top would ask for one level too many, so the icon stops at the top.
        _iconWeapon.ShowPlain(_weaponGUID, _weaponID, (uint)Math.Min(next, top));
        _iconWeapon.SetEquipActor(linkActor ? (uint)actorID : 0);

        // Rows of one weapon follow each other, with level 1 at weapon.Arsenal. From 500, a
        // carried level 2 leads to row 502 for level 3. When no row exists for the next level, the
        // card offers the merge under the name of the top level's row.
        if (BattleRows.Arsenal(weapon.Arsenal + next - 1) is { } level) DrawLevel(level, next, top, weapon.IsSupport());
        else if (BattleRows.Arsenal(weapon.Arsenal + top - 1) is { } last) DrawTexts(Kind.Merge, last.Name, "ui_battle_25");

        _mergeMark.Active = !weapon.IsSupport() && BattleRows.Arsenal(weapon.Arsenal) is { CombineWeapon.IsEmpty: false };
        UpdateMergeTargetWeapon();
    }

    public void SetupNewActor(int actorID)
    {
        _newActorID = actorID;
        _mergeMark.Active = false;
        _iconWeapon.SetActive(false);
        _iconActor.SetActive(true);
        _iconActor.SetupSmall(actorID, actorObj: false);

        var row = BattleRows.Actor(actorID);
        DrawTexts(Kind.NewMember, row?.Name.ToString(), row?.Description.ToString());
    }

    /// <summary>
    /// Looks through the whole selection list, carried or not, and shows the weapons that name this
    /// support as a partner. It only adds icons, so a second call on the same card would show them
    /// twice.
    /// </summary>
    public void UpdateMergeTargetWeapon()
    {
        if (BattleRows.Weapon(_weaponID)?.IsSupport() != true) return;

        foreach (var item in LogicWorld.Instance._BattleSelectList.Where(MergesWithThis))
        {
            var icon = _mergeTargetWeaponRoot.AddCloneChild(_mergeTargetWeaponItem);
            icon.SetDataArsenal(item.WeaponGUID, (uint)item.WeaponID, 1);
            icon.SetRarity((uint)item.WeaponData.Rarity);
            icon.SetLV((uint)item.LV);
            icon.SetEquipActor((uint)item.FromActor);
            _mergeItemGuide.Active = true;
        }
    }

    public override void Do()
    {
        // Both answers are taken before a level is added. At 4 of 5 the pick raises the weapon to
        // 5 and opens no merge panel; at 5 of 5 it adds nothing and opens the panel. Read
        // afterwards, the level would make the first case look like the second.
        var hasView = Actor.FindByID(_actorID) is not null;
        var merges = hasView && CarriedLevel >= BattleRows.TopLevelOf(_weaponID);

        if (_newActorID > 0) CallMember();
        else if (hasView && !merges) LogicWorld.Instance.AddActorArsenalLV(_actorID, _weaponGUID, _weaponID, 1);

        _Parent?.Active = false;
        if (merges) UIBattle.OpenCombine(_actorID, _weaponGUID, _weaponID);
        // Runs for each outcome, even when nothing could be given, so that the battle isn't left
        // waiting for a pick.
        UIBattle.Instance?.ContinueAfterPick();
    }

    /// <summary>
    /// Hides the patterns that are cloned later. This has to happen before Setup, which may turn
    /// _mergeItemGuide on.
    /// </summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        _mergeItemGuide.Active = false;
        _weaponLVItemOn.Active = false;
        _weaponLVItemOff.Active = false;
        _mergeTargetWeaponItem.SetActive(false);
    }

    /// <summary>
    /// The partners stand in the weapon's level 1 row, so the question goes from the weapon to this
    /// support and not the other way round.
    /// </summary>
    private bool MergesWithThis(BattleSelectItemData item) =>
        !item.SupportItem && BattleRows.Arsenal(item.WeaponData.Arsenal) is { } row && row.CombineWeapon.Contains(_weaponID);

    /// <summary>
    /// Brings the member in by giving the first level of their first weapon. If ChoiceRules finds
    /// no such weapon, nothing is added.
    /// </summary>
    private void CallMember()
    {
        if (ChoiceRules.FirstWeaponOf(_newActorID) is not { } weapon) return;

        // The weapon is named by its GUID or by its table ID, not by both: GUID 0 with ID 12 sends
        // 0 and 12, while GUID 77 sends 77 and 0.
        var tableID = weapon.WeaponGUID == 0 ? weapon.WeaponID : 0;
        LogicWorld.Instance.AddActorArsenalLV(_newActorID, weapon.WeaponGUID, tableID, 1);
    }

    private void DrawLevel(CDatasetArsenalData row, int level, int top, bool isSupport)
    {
        var newKind = isSupport ? Kind.NewSupport : Kind.NewWeapon;
        DrawTexts(level > 1 ? Kind.Stronger : newKind, row.Name, row.Description, isBuff: row.DMType == 0);

        // For level 3 of 5 this makes three lit pips and two dark ones, and only the third moves.
        // The copies come from hidden patterns, so each has to be switched on.
        for (var pipLevel = 1; pipLevel <= top; pipLevel++)
        {
            var pip = (pipLevel <= level ? _weaponLVItemOn : _weaponLVItemOff).Copy(_weaponLVRoot);
            pip.Active = true;
            pip.GetInChildren<Animator>()?.Enabled = pipLevel == level;
        }
    }

    /// <summary>
    /// The description goes to the same label for both bodies; only the name has a label of its own
    /// in each.
    /// </summary>
    private void DrawTexts(Kind kind, string? nameKey, string? descriptionKey, bool isBuff = false)
    {
        foreach (var (place, mark) in _kindMarks.Index())
            mark.Active = place == (int)kind;

        _weaponRoot.Active = !isBuff;
        _buffRoot.Active = isBuff;
        (isBuff ? _nameBuff : _nameWeapon).Text = UITools.GetLocalizeText(nameKey);
        _desc.Text = UITools.GetLocalizeText(descriptionKey);
    }
}
