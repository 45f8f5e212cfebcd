namespace LanternDrift.Client;

/// <summary>The filter of the list of weapons to take apart.</summary>
public sealed class UIWeaponFilterRecycle : UIWeaponFilterBase<UIWeaponFilterRecycle>
{
    public const string Address = "AddressableBundle/UI/UIWeapon/UIWeaponFilterRecycle" + Template.Extension;

    public static void Open() => UIManager.OpenUIPanel<UIWeaponFilterRecycle>(Address);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => ForgetChoice();
}
