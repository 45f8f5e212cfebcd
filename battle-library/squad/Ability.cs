namespace GameCenterPlugin;

/// <summary>A skill in a keeper's hands, with the wait until its next use.</summary>
internal class Ability(Keeper keeper, SkillRule? skill)
{
    private const int ShortestWaitTicks = 3;

    private int _usedAt = -Ticks.Forever;

    public SkillRule? Skill { get; protected set; } = skill;

    public BehaviorRule? Behavior => Skill?.Behavior;

    /// <summary>In seconds, and never 0: the HUD divides by it.</summary>
    public float Wait => Ticks.ToSeconds(WaitTicks);

    private int WaitTicks => Math.Max(ShortestWaitTicks, Ticks.Of((Skill?.Wait ?? 0) * keeper.WaitFactor));

    /// <summary>Seconds since its last use, counted up to exactly <see cref="Wait"/>.</summary>
    public float Waited(int now) => Ticks.ToSeconds(Math.Min(now - _usedAt, WaitTicks));

    public bool IsReady(int now) => Behavior is not null && now - _usedAt >= WaitTicks;

    public void NoteUse(int now) => _usedAt = now;
}
