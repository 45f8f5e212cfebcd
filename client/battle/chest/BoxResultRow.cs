namespace LanternDrift.Client;

/// <summary>One weapon that a chest has raised.</summary>
public abstract class BoxResultRow : Component
{
    [Bound] private Image? _imgIcon;
    [Bound] private WeaponIconItem _weaponItemIcon = null!;
    [Bound] private SceneObject _bgLevel = null!;

    /// <summary>False when the tables lack the weapon, or that level of it.</summary>
    /// <param name="reward">With the level after the hit.</param>
    public bool SetRewardParam(BoxRewardParam reward)
    {
        _imgIcon.SetActive(false);
        _weaponItemIcon.SetActive(false);
        _bgLevel.Active = false;
        if (reward.Type != BoxRewardParam.eType.Weapon) return true;
        if (reward.ArsenalRow is not { } arsenal) return false;

        _weaponItemIcon.SetActive(true);
        _weaponItemIcon.SetData(reward.WeaponGuid, reward.WeaponBaseId);
        _weaponItemIcon.SetLock(false);
        _bgLevel.Active = true;
        Describe(reward, arsenal);
        return true;
    }

    protected abstract void Describe(BoxRewardParam reward, CDatasetArsenalData arsenal);
}
