/*
 * Shows one weapon in the recycling list and reports presses on it to the panel. The cell doesn't
 * change its own selected look: it calls back through the delegates given to SetData, and the
 * panel answers with SetSelected.
 */
namespace LanternDrift.Client;

/// <summary>A weapon that may be taken apart. A press chooses it, and only its minus gives it back.</summary>
public sealed class CellRecycle : Component
{
    [Bound] private WeaponIconItem _weaponIconItem = null!;
    [Bound] private SceneObject _bgTextSelected = null!;
    [Bound] private Button _btnRemove = null!;
    [Bound] private Button _btnClick = null!;

    private ulong _weaponGuid;
    private bool _lockSelected;
    private OnClicked? _onClicked;
    private OnRemove? _onRemove;

    public delegate void OnClicked(CellRecycle cell);

    public delegate void OnRemove(CellRecycle cell);

    public ulong WeaponGuid => _weaponGuid;

    /// <param name="lockSelected">The weapon can't be chosen.</param>
    public void SetData(
        ulong weaponGuid, uint weaponBaseId, uint equipActorBaseId, bool lockSelected, OnClicked onClickedFunc,
        OnRemove onRemoveFunc)
    {
        // A cell is filled again for other rows, so the guid, the lock and both callbacks are
        // replaced together.
        _weaponGuid = weaponGuid;
        _lockSelected = lockSelected;
        _onClicked = onClickedFunc;
        _onRemove = onRemoveFunc;

        _weaponIconItem.SetData(weaponGuid, weaponBaseId, equipActorBaseId);
        _weaponIconItem.SetGray(lockSelected);
        _weaponIconItem.SetInUse(lockSelected);
        _btnClick.Interactable = !lockSelected;
    }

    public void SetSelected(bool selected)
    {
        _bgTextSelected.Active = selected;
        // The minus is there just while the weapon is selected.
        _btnRemove.SetActive(selected);
    }

    protected override void OnCreate()
    {
        // Hooked up once. The handlers read the fields at the time of the press, so a later
        // SetData redirects them without adding a second handler.
        _btnClick.Clicked += OnClick;
        _btnRemove.Clicked += () => _onRemove?.Invoke(this);
    }

    private void OnClick()
    {
        if (!_lockSelected) _onClicked?.Invoke(this);
    }
}
