/*
 * Shows the squad's state and holds the battle while it is open. Enabling the panel pauses, hides
 * the three buttons and draws; the opener then switches on the buttons it wants. Draw works out
 * the best damage before the rows, because the weapon rows read it through GetMaxDamage to scale
 * their bars. Hiding the panel by any of its buttons disables it, and that ends the pause.
 */
using LanternDrift.Client.Sdk;
using static LanternDrift.Client.LogicWorld;

namespace LanternDrift.Client;

/// <summary>The squad, its weapons with their damage, and its supports: the pause panel, and a result's details.</summary>
public sealed class UIBattleDetail : Component
{
    private static float _maxDamage;

    [Bound] private List<BattleDetailActor> _battleDetailActorList = [];
    [Bound] private List<BattleDetailWeapon> _battleDetailWeaponList = [];
    [Bound] private List<BattleDetailSupport> _battleDetailSupportList = [];
    [Bound] private Button _btnResume = null!;
    [Bound] private Button _btnLeave = null!;
    [Bound] private Button _btnClose = null!;
    [Bound] private Label _textStageSection = null!;

    private bool _isCovered;

    /// <summary>The damage of the squad's best weapon, which fills its bar.</summary>
    public static float GetMaxDamage() => _maxDamage;

    /// <summary>
    /// Compares the totals of all weapons in the squad. DefaultIfEmpty supplies a 0 for a squad
    /// without weapons, where Max alone would throw.
    /// </summary>
    public static void UpdateMaxDamage()
    {
        var totals = from member in LogicWorld.Instance._ActorArsenals
                     from entry in member.Value
                     select DamageOf(member.Key, entry.Value);
        _maxDamage = totals.DefaultIfEmpty().Max();
    }

    /// <summary>
    /// Call this and the other two once the panel is active, since OnEnable hides all three
    /// buttons.
    /// </summary>
    public void EnableBtnResume() => _btnResume.SetActive(true);

    /// <summary>A story battle can't be left.</summary>
    public void EnableBtnLeave() => _btnLeave.SetActive(LogicWorld.Instance._SectionDataNow?.Type == SectionType.eStageSection);

    public void EnableBtnClose() => _btnClose.SetActive(true);

    /// <summary>In this section and the earlier ones of the run.</summary>
    internal static float DamageOf(int actorID, LogicWorld.ArsenalWeaponData weapon)
    {
        // Without a world only the earlier sections count. With 300 now and 200 before, the total
        // is 500.
        var now = World.Instance?.DamageOf(actorID, weapon) ?? 0;
        return now + LogicWorld.Instance.GetPreDamage(actorID, weapon.baseid, weapon.weaponGUID);
    }

    /// <summary>Below a chest it stays unseen, and afterwards shows the levels that this has given.</summary>
    internal void SetCovered(bool covered)
    {
        if (covered == _isCovered) return;

        _isCovered = covered;
        // Transparency hides the panel without disabling it, so OnDisable doesn't run and the
        // pause holds.
        SceneObject.GetOrAdd<WidgetGroup>().Alpha = covered ? 0 : 1;
        if (!covered && SceneObject.Active) Draw();
    }

    protected override void OnCreate()
    {
        _btnResume.Clicked += Hide;
        _btnClose.Clicked += Hide;
        _btnLeave.Clicked += OnBtnLeave;
    }

    protected override void OnEnable()
    {
        World.SetPause(true, true);
        TellTutorial();
        _btnResume.SetActive(false);
        _btnLeave.SetActive(false);
        _btnClose.SetActive(false);
        Draw();
    }

    protected override void OnDisable()
    {
        World.SetPause(false, true);
        TellTutorial();
    }

    private void Draw()
    {
        DrawTitle();
        UpdateMaxDamage();
        DrawMembers();
        DrawRows(_battleDetailWeaponList, supports: false);
        DrawRows(_battleDetailSupportList, supports: true);
    }

    /// <summary>
    /// The field is static and outlives the panel, so it is reset on quitting.
    /// </summary>
    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => _maxDamage = 0;

    private static void TellTutorial()
    {
        if (UIBattle.Instance is { } hud) UIGuide.Follow(hud);
    }

    private static void DrawRows(IEnumerable<BattleDetailRow> rows, bool supports)
    {
        // An item with ToActor 0 is on offer but carried by nobody. Rows beyond the carried items
        // get null and hide: with 3 items for 6 rows, the last three vanish. Items beyond the rows
        // aren't shown.
        var carried = LogicWorld.Instance._BattleSelectList.FindAll(item => item.ToActor != 0 && item.SupportItem == supports);
        foreach (var (place, row) in rows.Index())
        {
            row.SetData(carried.ElementAtOrDefault(place));
            row.UpdateUI();
        }
    }

    private void DrawTitle()
    {
        // No started stage clears the title; a stage without a title leaves the old text standing.
        if (LogicWorld.Instance._StageStartSC is not { } start) _textStageSection.Text = "";
        else if (BattleRows.TitleOf(start.StageId, start.SectionId) is { } title) _textStageSection.Text = title;
    }

    private void DrawMembers()
    {
        foreach (var (place, row) in _battleDetailActorList.Index())
        {
            // Comes before UpdateUI, which finds the member by this place.
            row.Index = place;
            row.UpdateUI();
        }
    }

    private void Hide() => SceneObject.Active = false;

    /// <summary>
    /// Leave is handed over as the answer to the question, so the panel stays open and the battle
    /// paused until it is called.
    /// </summary>
    private void OnBtnLeave() =>
        UIConfirm.Open(Leave, null, UITools.GetLocalizeText("ui_battle_19"), UITools.GetLocalizeText("ui_battle_18"));

    // The server hears nothing of it: the run stays at the beginning of this section.
    private void Leave()
    {
        if (LogicWorld.Instance._SectionDataNow is not { } section) return;

        // Disables the panel first, which lifts its pause before the battle is left.
        Hide();
        UIBattle.LeaveToMap(section.StageID);
        Analytics.BattleExit(UIBattle.BattleSeconds);
    }
}
