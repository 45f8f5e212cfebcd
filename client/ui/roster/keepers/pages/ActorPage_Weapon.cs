/*
 * Draws the weapon found through the owned actor's weapon guid, and opens the panels for
 * enhancing, swapping and reading about it. UpdateUI draws the heading and icon first, then the
 * values, then sets the buttons; without a weapon the box is hidden.
 */
namespace LanternDrift.Client;

/// <summary>The weapon that the actor carries, and the ways to improve or swap it.</summary>
public sealed class ActorPage_Weapon : ActorPageBase
{
    [Bound] private WeaponBox _bgWeaponInfo = null!;
    [Bound] private Image _imgWeaponIcon = null!;
    [Bound] private Button _btnEnhance = null!;
    [Bound] private Button _btnSwap = null!;
    [Bound] private Button _btnArsenal = null!;

    public override ActorPageMgr.ePageType GetPageType() => ActorPageMgr.ePageType.Weapon;

    public override void UpdateUI()
    {
        UpdateBasic();
        UpdateStatus();
        SetBtnState();
    }

    /// <summary>
    /// Looked up at each call and not kept, so a redraw after a swap finds the new weapon. Null for
    /// an actor that isn't owned.
    /// </summary>
    public WeaponObj? GetWeaponObj() => OwnedActor is { } actor ? LogicWeapon.Instance.DataMgrGuid.Get(actor.WeaponGuid) : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnEnhance.Clicked += OnBtnEnhance;
        _btnSwap.Clicked += OnBtnSwap;
        _btnArsenal.Clicked += OnBtnArsenal;
    }

    private void UpdateBasic()
    {
        if (GetWeaponObj() is not { } weapon)
        {
            _bgWeaponInfo.SetActive(false);
            return;
        }

        if (GameDataManager.GetData<CDatasetWeaponData>(weapon.Baseid) is not { } row) return;

        _bgWeaponInfo.SetActive(true);
        _bgWeaponInfo.DrawHeading(row);
        UITools.SetRawImage(_imgWeaponIcon, row.Icon, hideWhenFailed: true);
    }

    private void UpdateStatus()
    {
        if (GetWeaponObj() is { } weapon) _bgWeaponInfo.TryDrawValues(weapon);
    }

    private void SetBtnState()
    {
        // The swap handler doesn't check for a weapon and relies on this flag. The arsenal button
        // isn't set here; its handler does nothing without a weapon.
        var hasWeapon = GetWeaponObj() is not null;
        _btnEnhance.Interactable = hasWeapon;
        _btnSwap.Interactable = hasWeapon;
    }

    private void OnBtnEnhance()
    {
        if (GetWeaponObj() is { } weapon) UIWeaponList.Open(weapon.Guid);
    }

    private void OnBtnSwap() => UIWeaponSwap.Open(BaseId);

    private void OnBtnArsenal()
    {
        if (GetWeaponObj() is { } weapon) UIWeaponArsenal.Open(weapon.Baseid);
    }
}
