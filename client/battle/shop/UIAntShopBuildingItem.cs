/*
 * Shows one building of the shop and places it on a click. SetBuildingData must fill the row
 * first, since BuyBuilding works from the id and level stored there.
 */
namespace LanternDrift.Client;

/// <summary>One building on offer.</summary>
public sealed class UIAntShopBuildingItem : Component
{
    private const int Unturned = 0;

    [Bound] private Button _buttonBuild = null!;
    [Bound] private Image _icon = null!;
    [Bound] private Label _name = null!;

    private int _id;

    /// <summary>0 while the row shows nothing.</summary>
    private int _lv;

    public void SetBuildingData(CDatasetBuildingData building, int lv)
    {
        // Leaves before any field is set, so a fresh row without a level record keeps level 0 and
        // ignores clicks.
        if (GameDataManager.GetData<CDatasetBuilding_lvData>(Building.GetBuildingLVID(building.ID, lv)) is not { } level) return;

        _id = building.ID;
        _lv = lv;
        _name.Text = level.Name;
        UITools.SetRawImage(_icon, level.Icon, hideWhenFailed: true);
    }

    public void BuyBuilding()
    {
        if (_lv == 0 || World.Instance is not { } world) return;

        // When the ray finds no point, nothing is built, but the shop still closes.
        if (CameraController.RaycastCenter(out var point)) world.CreateBuildingOnCenter(_id, _lv, point, Unturned);
        UIManager.CloseUIPanel<UIAntShop>();
    }

    protected override void OnStart() => _buttonBuild.Clicked += BuyBuilding;
}
