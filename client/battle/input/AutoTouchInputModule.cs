namespace LanternDrift.Client;

/// <summary>The player's hand in automatic play: after a while it picks a card, and taps its way through a chest.</summary>
public sealed class AutoTouchInputModule : Component
{
    private const int ChestSteps = 4;
    private const float SpinSeconds = 4;
    private const float GlanceSeconds = 0.5f;

    /// <summary>The seconds that the player has to choose first.</summary>
    [Bound] private float _timeMax = 5;

    /// <summary>One clock for cards and chests: a choice that follows another at once goes on counting.</summary>
    private float _time;

    private int _step;

    private static bool IsPlaying =>
        ShootGameMain.Instance is not null
        && !UIManager.IsOpen<UIGuide>()
        && World.Instance is { } world
        && World.IsAutoPlayC.DoOut(world).v0 != 0;

    public static void ClickAt(float x, float y) => Input.Tap(new Vector2(x, y));

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;

        var hud = UIBattle.Instance;
        if (UIManager.IsOpen<UIBox>())
        {
            // It lies over any cards, and a pick below it would put its wheel out of date.
            TapThroughChest();
        }
        else if (hud is not null && hud._UIBattleSelection.IsActive())
        {
            if (HasWaited(_timeMax)) hud._UIBattleSelection.RandomSelect();
        }
        else if (hud is not null && hud._UIBattleCombine.IsActive())
        {
            if (HasWaited(_timeMax)) hud._UIBattleCombine.RandomSelect();
        }
        else
        {
            _time = 0;
            _step = 0;
        }
    }

    private void TapThroughChest()
    {
        var wait = _step switch
        {
            0 => _timeMax,
            1 => SpinSeconds,
            _ => GlanceSeconds,
        };
        if (!HasWaited(wait)) return;

        _step = (_step + 1) % ChestSteps;
        ClickAt(Screen.Width / 2, Screen.Height / 4);
    }

    private bool HasWaited(float seconds)
    {
        _time += Time.Delta;
        if (_time < seconds) return false;

        _time = 0;
        return true;
    }
}
