namespace LanternDrift.Client;

/// <summary>One line of <see cref="UIWeaponArsenal"/>. Odd levels lie on a band.</summary>
public sealed class WeaponArsenalAttr : Component
{
    [Bound] private SceneObject _bgWhite = null!;
    [Bound] private Label _textArsenalLvList = null!;
    [Bound] private Label _textArsenalTextList = null!;

    public void SetAttr(uint level, string description)
    {
        _bgWhite.Active = uint.IsOddInteger(level);
        _textArsenalLvList.Text = UITools.GetLocalizeText("ui_general_7", level);
        _textArsenalTextList.Text = description;
    }
}
