namespace LanternDrift.Client;

/// <summary>Tells what a kind of weapon does in battle, and leads to its steps. It goes with the style "arsenal-card".</summary>
public sealed class ArsenalCard : Component
{
    [Bound] private Button _btnArsenal = null!;
    [Bound] private Label _textArsenal = null!;

    private uint _baseId;

    /// <summary>A weapon that the tables say nothing of leaves the text as it is.</summary>
    public void Show(uint weaponBaseId)
    {
        _baseId = weaponBaseId;
        if (WeaponGrowth.GetArsenalText(weaponBaseId) is { } text) _textArsenal.Text = text;
    }

    protected override void OnCreate() => _btnArsenal.Clicked += () => UIWeaponArsenal.Open(_baseId);
}
