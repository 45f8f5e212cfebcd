/*
 * Gives the weapon list its own stored filter choice by passing itself as the type argument of the
 * base, and resets that choice after quitting.
 */
namespace LanternDrift.Client;

/// <summary>The filter of the weapon list.</summary>
public sealed class UIWeaponFilter : UIWeaponFilterBase<UIWeaponFilter>
{
    public const string Address = "AddressableBundle/UI/UIWeapon/UIWeaponFilter" + Template.Extension;

    public static void Open() => UIManager.OpenUIPanel<UIWeaponFilter>(Address);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => ForgetChoice();
}
