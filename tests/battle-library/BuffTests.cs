/*
 * Gives buffs to units in an Arena, through a bullet that hits or directly through
 * Battle.Buffs.Give, and reads hits, stride, values or health while Play runs. Where the order of
 * effects matters, a value is sampled after each tick and reduced with Distinct, which keeps the
 * order of first appearance. Play times end just short of or just past a limit, to show on which
 * side of it the change falls.
 */
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>How long buffs last, how they add up, and what they keep from happening.</summary>
public sealed class BuffTests
{
    [Fact]
    public void A_fire_that_is_renewed_all_the_time_still_burns_and_so_does_its_last_moment()
    {
        // The area lasts 2.1 s and keeps renewing a fire of 1 s. If renewal restarted the fire's
        // beat, it would never burn. BulletAttack is 0, so the three hits are the fire's own, the
        // last of them at its end.
        var arena = Arena.With(Arena.PlainBolt with
        {
            MovementScript = new("Hold(2.1)"), Pulse = 500, BulletAttack = 0, HitBuffID = [Burning], HitBuffTime = [1],
        });
        arena.Add(1);
        arena.Launch(Arena.Bolt);
        arena.Play(seconds: 6);

        Assert.Equal(3, arena.Hits.Count);
    }

    [Fact]
    public void An_outranked_buff_waits_for_its_turn()
    {
        var arena = Arena.With(Arena.PlainBolt with { BulletAttack = 0, HitBuffID = [Frozen, Slowed], HitBuffTime = [1, 2] });
        var wisp = arena.Add(3, mob: Wisp);
        var stride = wisp.Stride;
        arena.Launch(Arena.Bolt);

        List<float> speeds = [];
        arena.Play(seconds: 3, () => speeds.Add(wisp.Stride / stride));
        // Frozen gives 0 for its second, then Slowed shows with 0.5, and at last the full stride
        // returns.
        Assert.Equal([0, 0.5f, 1], speeds.Distinct());
    }

    [Fact]
    public void A_buff_that_is_given_again_for_a_shorter_time_still_lasts_its_first()
    {
        var arena = new Arena();
        var dummy = arena.Add(3);
        // The second gift would end after 1 s, but the first still holds at 2.9 s and is over at 3
        // s. A count of 1 also shows that the two did not lie side by side.
        foreach (var seconds in new[] { 3, 1 })
        {
            var slowed = new TimedBuff(arena.Battle.Rules.Buff(Slowed)!, Ticks.Of(seconds));
            arena.Battle.Buffs.Give(dummy, slowed, new Attacker(arena.Keeper));
        }

        arena.Play(seconds: 2.9f);
        Assert.Equal(1, dummy.Buffs.All.Length);
        arena.Play(seconds: 0.2f);
        Assert.Equal(0, dummy.Buffs.All.Length);
    }

    [Fact]
    public void A_buff_adds_up_to_its_most_stacks_and_no_further()
    {
        const int Strength = 9001;
        var tables = Arena.NewTables().With(new CDatasetBuffData
        {
            ID = Strength, StackMax = 2, BehaviorScript = new($"Add({(int)UnitAttribute.Damage}, 10)"),
        });
        var arena = new Arena(tables: tables);
        var strength = new TimedBuff(arena.Battle.Rules.Buff(Strength)!, Ticks.Of(9));
        // Select is lazy, so the three gifts happen while Assert.Equal walks through the sums.
        // Going through them a second time would give the buff again.
        var sums = Enumerable.Range(0, 3).Select(_ =>
        {
            arena.Battle.Buffs.Give(arena.Keeper, strength, new Attacker(arena.Keeper));
            return arena.Keeper.Values[UnitAttribute.Damage];
        });
        Assert.Equal([10, 20, 20], sums);
    }

    [Fact]
    public void Recovery_gives_back_its_percent_of_health_every_five_seconds()
    {
        var arena = new Arena();
        var full = arena.Keeper.FullHealth;
        arena.Keeper.Values[UnitAttribute.HPRecover] = 10;
        arena.Keeper.Health = full / 2;

        List<float> shares = [];
        // Recovery falls at 5 and 10 s, and the play stops just before the one at 15 s, so 0.8
        // must not appear. Rounding hides small float errors.
        arena.Play(seconds: 14.9f, () => shares.Add(MathF.Round(arena.Keeper.HealthShare, 2)));
        Assert.Equal([0.5f, 0.6f, 0.7f], shares.Distinct());
        Assert.Equal(Ticks.Of(5), shares.Count(share => share == 0.6f));
    }

    [Theory]
    [InlineData(Frozen, Wisp, 0.8f)]
    [InlineData(Stunned, Coat, 2)]
    public void A_creature_that_is_held_attacks_only_once_it_is_free_again(int buff, int mob, float distance)
    {
        var arena = new Arena();
        var creature = arena.Add(distance, mob: mob);
        // It could attack from the first tick, so the buff alone holds it back for the two
        // seconds.
        creature.AttackWait = 0;
        arena.Battle.Buffs.Give(creature, new TimedBuff(arena.Battle.Rules.Buff(buff)!, Ticks.Of(2)), new Attacker(arena.Keeper));

        arena.Play(seconds: 1.9f);
        Assert.Empty(arena.Hits);

        arena.Play(seconds: 1);
        Assert.NotEmpty(arena.Hits);
    }
}
