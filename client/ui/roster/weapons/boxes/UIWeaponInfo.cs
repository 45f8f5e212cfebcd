/*
 * Draws a short view of an owned weapon, found by guid at each redraw. SetData stores the guid,
 * and the result of TryDraw decides whether the box is visible.
 */
namespace LanternDrift.Client;

/// <summary>A weapon in short, to compare it with another. It hides itself without one.</summary>
public sealed class UIWeaponInfo : WeaponBox
{
    [Bound] private Button _btnArsenal = null!;

    private ulong _weaponGuid;

    public void SetData(ulong weaponGuid)
    {
        _weaponGuid = weaponGuid;
        UpdateUI();
    }

    public void UpdateUI() => SceneObject.Active = TryDraw();

    protected override void OnCreate() => _btnArsenal.Clicked += OpenArsenal;

    private bool TryDraw()
    {
        if (LogicWeapon.Instance.DataMgrGuid.Get(_weaponGuid) is not { } weapon) return false;
        if (GameDataManager.GetData<CDatasetWeaponData>(weapon.Baseid) is not { } row) return false;

        DrawHeading(row);
        // The heading may already be drawn when the values fail, but false then hides the whole
        // box.
        return TryDrawValues(weapon);
    }

    /// <summary>
    /// Only the guid is kept, while the arsenal panel wants a base id, so the weapon is looked up
    /// at the press.
    /// </summary>
    private void OpenArsenal()
    {
        if (LogicWeapon.Instance.DataMgrGuid.Get(_weaponGuid) is { } weapon) UIWeaponArsenal.Open(weapon.Baseid);
    }
}
