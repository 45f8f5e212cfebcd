namespace GameCenterPlugin;

/// <summary>A skill in a keeper's hands, with its cooldown, the wait until its next use.</summary>
internal class Ability(Keeper keeper, SkillRule? skill)
{
    private const float ShortestWaitTicks = 3;

    /// <summary>In ticks, and between two of them where its wait ended there.</summary>
    private double _usedAt = -Ticks.Forever;

    public SkillRule? Skill { get; protected set; } = skill;

    public BehaviorRule? Behavior => Skill?.Behavior;

    /// <summary>In seconds, and never 0: the HUD divides by it.</summary>
    public float Wait => WaitTicks * Ticks.SecondsEach;

    private float WaitTicks => Math.Max(ShortestWaitTicks, (Skill?.Wait ?? 0) * keeper.WaitFactor * Ticks.PerSecond);

    /// <summary>Seconds since its last use, counted up to exactly <see cref="Wait"/>.</summary>
    public float Waited(int now) => (float)Math.Min(now - _usedAt, WaitTicks) * Ticks.SecondsEach;

    public bool IsReady(int now) => Behavior is not null && now - _usedAt >= WaitTicks;

    /// <summary>
    /// Used as soon as it was ready, it keeps its beat, and a few percent less waiting count on the fastest blade too.
    /// </summary>
    public void NoteUse(int now)
    {
        var overdue = now - _usedAt - WaitTicks;
        _usedAt = overdue is >= 0 and < 1 ? now - overdue : now;
    }
}
