namespace LanternDrift.Client;

/// <summary>The name and health of one boss.</summary>
public sealed class UIBattleBossHPItem : Component
{
    private readonly WeakReference<Mob?> _mob = new(null);

    [Bound] private Label _name = null!;
    [Bound] private Label _hpText = null!;
    [Bound] private Slider _hpSlider = null!;

    private int? _shownHP;

    /// <summary>Bars of a higher order stand above the others.</summary>
    public int _Order { get; private set; }

    public bool IsMobGone => _mob.Live() is null;

    public void Setup(Mob mob)
    {
        _mob.SetTarget(mob);
        _name.Text = UIBattle.GetMobName(mob._ID);
        _Order = GameDataManager.GetData<CDatasetMobData>(mob._ID)?.HPBarOrder ?? 0;
    }

    protected override void OnUpdate()
    {
        if (_mob.Live() is not { } mob) return;

        var health = mob.Value(UnitAttribute.HP);
        _hpSlider.Value = UITools.GetFillAmount(health, mob.Value(UnitAttribute.HPMax));
        if (_shownHP == (int)health) return;

        _shownHP = (int)health;
        _hpText.Text = $"{_shownHP}";
    }
}
