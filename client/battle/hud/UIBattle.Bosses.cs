namespace LanternDrift.Client;

// The bosses' bars, and the music that plays for as long as there is one.
public sealed partial class UIBattle
{
    private const int BossBarsShown = 3;
    private const float DangerFadeInSeconds = 0.1f;
    private const float MusicFadeSeconds = 0.5f;

    /// <summary>The highest order first, and equal ones as they came.</summary>
    private readonly List<UIBattleBossHPItem> _BossHPs = [];

    [Bound] private UIBattleBossHPItem _BossHPItem = null!;
    [Bound] private SceneObject _BossHPRoot = null!;

    public static void AddBossHP(Mob mob) => Instance?.AddBossBar(mob);

    private static void EndDangerMusic() => AudioManager.PlayPreviousBGM(MusicFadeSeconds, MusicFadeSeconds);

    private void AddBossBar(Mob mob)
    {
        var bar = _BossHPRoot.AddCloneChild(_BossHPItem);
        bar.Setup(mob);

        var firstLesser = _BossHPs.FindIndex(other => other._Order < bar._Order);
        _BossHPs.Insert(firstLesser < 0 ? _BossHPs.Count : firstLesser, bar);
        ArrangeBossBars();

        if (_BossHPs.Count == 1) AudioManager.PlayBGM(eBGMType.Danger, DangerFadeInSeconds, MusicFadeSeconds);
    }

    // A bar that waits hidden has no steps of its own, so it is the HUD that looks for bosses who are gone.
    private void UpdateBossHPs()
    {
        for (var i = _BossHPs.Count - 1; i >= 0; i--)
        {
            if (_BossHPs[i].IsMobGone) RemoveBossBar(_BossHPs[i]);
        }
    }

    private void RemoveBossBar(UIBattleBossHPItem bar)
    {
        _BossHPs.Remove(bar);
        bar.SetActive(false);
        bar.SceneObject.Destroy();
        ArrangeBossBars();

        if (_BossHPs.Count == 0) EndDangerMusic();
    }

    private void ArrangeBossBars()
    {
        foreach (var (place, bar) in _BossHPs.Index())
        {
            bar.SceneObject.SiblingIndex = place;
            bar.SetActive(place < BossBarsShown);
        }
    }
}
