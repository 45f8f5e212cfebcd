using System.Text.RegularExpressions;
using static LanternDrift.Records.GlobalEnum;
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>Every weapon, support and skill of the game's tables keeps the promise of its text.</summary>
public sealed class PromiseTests
{
    private const uint TopLevel = 5;

    private static readonly Tables _tables = Shipped.Tables;

    public static TheoryData<int> Weapons => WeaponsWhere(row => row.WeaponType != (int)eWeaponType.CommonSupport);

    public static TheoryData<int> Supports => WeaponsWhere(row => row.WeaponType == (int)eWeaponType.CommonSupport);

    public static TheoryData<int> Keepers => [.. _tables.All<CDatasetActorData>().Select(row => row.ID)];

    [Theory]
    [MemberData(nameof(Weapons))]
    public void Each_level_of_a_weapon_and_its_merge_do_more_than_the_one_before(int weapon)
    {
        var first = _tables.Get<CDatasetArsenalData>(_tables.Get<CDatasetWeaponData>(weapon).Arsenal);
        var before = Effect(weapon, level: 1);
        Assert.True(before.Damage > 0);

        for (var level = 2u; level <= TopLevel; level++)
        {
            var text = English(_tables.Get<CDatasetArsenalData>(first.ID + (int)level - 1).Description);
            var now = Effect(weapon, level);
            var isKept = text switch
            {
                "Reaches farther." or "The circle gets wider." or "The ice spreads wider." => now.Reach > before.Reach,
                "Its effect lasts longer." => now.BuffTicks > before.BuffTicks || now.Damage > before.Damage,
                "Pushes farther back." => now.Push > before.Push,
                "The ice freezes what it hits." => now.BuffTicks > before.BuffTicks,
                _ => now.Damage > before.Damage,
            };
            Assert.True(isKept, $"Level {level}, \"{text}\": {before} became {now}");
            before = now;
        }

        foreach (var partner in first.CombineWeapon)
            Assert.True(Effect(weapon, TopLevel, partner).Damage > before.Damage * 1.2f);
    }

    [Theory]
    [InlineData(3001, 1, Burning)]
    [InlineData(3002, 1, Frozen)]
    [InlineData(3006, 1, Frozen)]
    [InlineData(3010, 1, Slowed)]
    [InlineData(3011, 1, Stunned)]
    [InlineData(4001, 1, Burning)]
    [InlineData(4004, 1, Slowed)]
    [InlineData(4004, 5, Frozen)]
    public void What_a_weapon_does_to_its_target_can_be_seen_on_it(int weapon, uint level, int buffId)
    {
        var arena = new Arena();
        var dummy = arena.Add(2.2f);
        var buff = arena.Battle.Rules.Buff(buffId)!;
        arena.Give(weapon, level);

        var wasShown = false;
        arena.Play(seconds: 4, () =>
        {
            dummy.Push = Vector2.Zero;
            wasShown |= dummy.Buffs.Effects(new int[4]).Contains(buff.Effect);
        });
        Assert.True(wasShown);
    }

    [Theory]
    [InlineData(3004, 1, 3)]
    [InlineData(3004, 3, 4)]
    [InlineData(3004, 5, 5)]
    [InlineData(4002, 3, 1)]
    [InlineData(4002, 4, 2)]
    public void A_spark_jumps_on_as_often_as_its_cards_say(int weapon, uint level, int struck)
    {
        var arena = new Arena();
        var row = Enumerable.Range(0, 6).Select(place => arena.Add(1, place * 1.9f - 0.1f)).ToArray();
        var ability = arena.Give(weapon, level);
        arena.Play(Ticks.SecondsEach);

        // One spark only: the pistol is kept from firing again, and the kite's second falls later.
        arena.Play(seconds: weapon == 3004 ? 1 : 0.2f, () => ability.NoteUse(arena.Battle.Now));
        Assert.Equal(struck, row.Count(dummy => Arena.Lost(dummy) > 0));
    }

    /// <summary>The keeper aims away from the dummies, so that only what the merge adds can reach them.</summary>
    [Theory]
    [InlineData(3001, LampOil, 2.5f)]
    [InlineData(3004, TideClock, 7)]
    [InlineData(4001, DipNet, 0.9f)]
    public void A_merged_weapon_reaches_where_it_did_not_before(int weapon, int partner, float distanceBehind)
    {
        bool Reaches(bool isMerged)
        {
            var arena = new Arena();
            var places = Enumerable.Range(-2, 5).Select(place => Geometry.Direction(180 + 20 * place) * distanceBehind);
            var dummies = places.Select(place => arena.Add(place.X, place.Y)).ToArray();
            arena.Give(weapon, TopLevel);
            if (isMerged) arena.Battle.Arms.Merge(arena.Keeper, weapon, partner);

            arena.Keeper.OrderedAim = Vector2.UnitX;
            arena.Play(seconds: 13);
            return dummies.Any(dummy => Arena.Lost(dummy) > 0);
        }

        Assert.False(Reaches(isMerged: false));
        Assert.True(Reaches(isMerged: true));
    }

    [Theory]
    [MemberData(nameof(Supports))]
    public void Each_level_of_a_support_helps_a_keeper_who_does_not_hold_it(int support)
    {
        var gains = Enumerable.Range(0, (int)TopLevel + 1).Select(level => Gain(support, (uint)level)).ToArray();

        Assert.All(gains.Zip(gains.Skip(1)), pair => Assert.True(pair.Second > pair.First, string.Join(", ", gains)));
    }

    [Theory]
    [MemberData(nameof(Keepers))]
    public void Each_level_of_a_skill_and_an_ultimate_deals_or_heals_the_percent_that_its_text_names(int keeper)
    {
        for (var level = 1u; level <= 10; level++)
        {
            foreach (var type in new[] { eSkillType.Battle, eSkillType.Ultimate })
            {
                var sheet = new KeeperSheet(keeper) { Level = 30, BattleSkillLevel = level, UltimateLevel = level, Energy = 100 };
                var arena = new Arena(sheet) { AllowsSkills = type == eSkillType.Battle };
                var dummy = arena.Add(1.7f);
                arena.Keeper.Health = 1;
                arena.Play(seconds: 0.1f);
                if (type == eSkillType.Ultimate) arena.Battle.Arms.CastUltimate(arena.Keeper);
                arena.Play(seconds: 1);

                // Shots that arrive together are shown as one number.
                var promised = arena.Keeper.Values[UnitAttribute.Attack] * PercentIn(keeper, type, level) / 100;
                var hits = Math.Abs(arena.Hits[0].Hit.Damage) / promised;
                Assert.True(hits > 0.99f && Math.Abs(hits - MathF.Round(hits)) < 0.01f, $"{type} {level}: {hits} times");
                Assert.True(Arena.Lost(dummy) > 0 || arena.Keeper.Health > 1);
            }
        }
    }

    [Theory]
    [InlineData(101, eSkillType.Battle, Burning, 3)]
    [InlineData(101, eSkillType.Ultimate, Burning, 3)]
    [InlineData(104, eSkillType.Battle, Stunned, 1)]
    [InlineData(106, eSkillType.Ultimate, Slowed, 5)]
    public void A_skill_leaves_on_its_target_what_its_text_names(int keeper, eSkillType type, int buff, float seconds)
    {
        var arena = new Arena(new KeeperSheet(keeper) { Energy = 100 }) { AllowsSkills = type == eSkillType.Battle };
        var dummy = arena.Add(2);
        arena.Play(seconds: 0.1f);
        if (type == eSkillType.Ultimate) arena.Battle.Arms.CastUltimate(arena.Keeper);
        arena.Play(seconds: 0.8f);

        var left = Assert.Single(dummy.Buffs.All.ToArray());
        Assert.Equal(buff, left.Rule.Id);

        // The ice grows a moment before it strikes, and slows from then on.
        Assert.Equal(seconds, Ticks.ToSeconds(left.Until - left.Since), 0.2f);
    }

    [Theory]
    [InlineData(106, 6)]
    [InlineData(108, 1.4f)]
    public void An_oar_throws_back_and_an_anchor_pulls_together(int keeper, float distanceAfter)
    {
        var arena = new Arena(new KeeperSheet(keeper)) { AllowsSkills = true };
        arena.Add(0.6f);
        var farther = arena.Add(3);
        arena.Play(seconds: 2);

        Assert.Equal(distanceAfter, farther.Position.X, 0.3f);
    }

    [Theory]
    [InlineData(101, UnitAttribute.AttackRate)]
    [InlineData(102, UnitAttribute.Critical)]
    [InlineData(103, UnitAttribute.HPMaxRate)]
    [InlineData(104, UnitAttribute.Critical)]
    [InlineData(105, UnitAttribute.BattleEnergyRate)]
    [InlineData(106, UnitAttribute.DefendRate)]
    [InlineData(107, UnitAttribute.MoveSpeedRate)]
    [InlineData(108, UnitAttribute.DefendRate)]
    public void Each_level_of_a_passive_adds_the_percent_that_its_text_names(int keeper, UnitAttribute key)
    {
        for (var level = 1u; level <= 10; level++)
        {
            var unit = new Arena(new KeeperSheet(keeper) { PassiveLevel = level }).Keeper;

            Assert.Equal(PercentIn(keeper, eSkillType.Passive, level), unit.Values[key] - unit.BaseValues[key], 0.01f);
        }
    }

    [Fact]
    public void Each_evolution_of_a_keeper_or_a_weapon_adds_its_percent_of_health()
    {
        static float Health(int keeper, uint evolution, WeaponSheet? weapon = null)
        {
            var arena = new Arena(new KeeperSheet(keeper) { Evolution = evolution });
            if (weapon is { } sheet) arena.Battle.Arms.Give(arena.Keeper, sheet);
            return arena.Keeper.Health / new Arena(new KeeperSheet(keeper)).Keeper.Health;
        }

        foreach (var keeper in _tables.All<CDatasetActorData>())
        {
            for (var stage = 1u; stage <= keeper.EvolutionSkill.Count; stage++)
                Assert.Equal(1 + 0.05f * stage, Health(keeper.ID, stage), 0.001f);
        }

        foreach (var weapon in _tables.All<CDatasetWeaponData>())
        {
            for (var stage = 1u; stage <= weapon.EvolutionSkill.Count; stage++)
                Assert.Equal(1 + 0.04f * stage, Health(Emri, 0, new WeaponSheet(weapon.ID, Evolution: stage)), 0.001f);
        }
    }

    [Theory]
    [InlineData(502, 5021)]
    [InlineData(504, 5041)]
    [InlineData(505, 5051)]
    [InlineData(509, 12)]
    [InlineData(591, 5910)]
    [InlineData(592, 5921)]
    [InlineData(593, 5930)]
    public void A_creature_lands_its_own_blow(int mob, int bullet)
    {
        var arena = new Arena(new KeeperSheet(Emri) { Level = 90 });
        arena.Add(7, mob: mob);
        arena.Play(seconds: 30, () => arena.Keeper.Health = arena.Keeper.FullHealth);

        Assert.Contains(arena.Hits, hit => hit.Target == arena.Keeper && hit.Hit.BulletId == bullet);
    }

    [Fact]
    public void Every_creature_hurts_a_keeper_who_stands_still_and_leaves_what_it_carries()
    {
        foreach (var mob in _tables.All<CDatasetMobData>())
        {
            var arena = new Arena(new KeeperSheet(Emri) { Level = 90 });
            var creature = arena.Add(7, mob: mob.ID);
            for (var second = 0; second < 30 && Arena.Lost(arena.Keeper) == 0; second++)
                arena.Play(seconds: 1);

            Assert.True(Arena.Lost(arena.Keeper) > 0, $"{mob.ID} is harmless");

            creature.IsGone = true;
            arena.Battle.Tick();
            var carried = arena.Battle.Pickups.All.ToArray().Count(pickup => pickup.Rule.Gifts.Length > 0);
            Assert.Equal(ScriptCommand.Parse(mob.EndBulletScript).Length, carried);
            Assert.Equal(1, arena.Battle.Creatures.Kills(mob.ID));
            Assert.Empty(arena.Warnings);
        }
    }

    [Fact]
    public void A_jellyfish_heals_the_most_wounded_and_a_porthole_shields_its_neighbours()
    {
        var arena = new Arena();
        var scratched = arena.Add(6, 1);
        var wounded = arena.Add(6, -1);
        scratched.Health -= 1000;
        wounded.Health -= 2000;
        arena.Add(5, mob: 506);
        arena.Add(7, mob: 507).AttackWait = 0;

        arena.Play(seconds: 0.5f);
        Assert.Equal(50, wounded.Values[UnitAttribute.DMReduced]);

        arena.Play(seconds: 3);
        Assert.Equal(1000, Arena.Lost(scratched));
        Assert.True(Arena.Lost(wounded) < 2000);
    }

    [Theory]
    [InlineData(591, 508, 8)]
    [InlineData(592, 505, 3)]
    [InlineData(593, Wisp, 4)]
    public void A_boss_calls_for_help_and_cannot_be_frozen(int boss, int helper, int count)
    {
        const int FreezingSwing = 3002012;
        var arena = new Arena();
        var creature = arena.Add(2, mob: boss);
        arena.Keeper.IsInvulnerable = true;
        arena.Launch(FreezingSwing);
        arena.Play(seconds: 0.2f);
        Assert.True(Arena.Lost(creature) > 0 && creature.Stride > 0);

        while (arena.Battle.Creatures.All.Length == 1 && arena.Battle.Now < Ticks.Of(15))
            arena.Battle.Tick();

        Assert.Equal(count, arena.Battle.Creatures.All.ToArray().Count(other => other.TableId == helper));
    }

    [Fact]
    public void A_road_of_ice_slows_whoever_steps_on_it_as_long_as_it_lies_there()
    {
        var arena = new Arena(new KeeperSheet(Borrum));
        arena.Keeper.Aim = Vector2.UnitX;
        arena.Battle.Volleys.Perform(arena.Keeper, arena.Keeper.Ultimate.Behavior!);
        arena.Play(seconds: 1.4f);
        var late = arena.Add(5);
        arena.Play(seconds: 0.2f);
        Assert.Equal(Slowed, Assert.Single(late.Buffs.All.ToArray()).Rule.Id);

        arena.Play(seconds: 2);
        Assert.Empty(late.Buffs.All.ToArray());
    }

    private static TheoryData<int> WeaponsWhere(Func<CDatasetWeaponData, bool> fits) =>
        [.. _tables.All<CDatasetWeaponData>().Where(fits).Select(row => row.ID)];

    private static string English(string key) => _tables.Find<CDatasetText_englishData>(key)!.Value.Contents;

    private static float PercentIn(int keeper, eSkillType type, uint level)
    {
        var skill = _tables.Get<CDatasetActor_skillData>(GlobalDefine.ToActorSkillId((uint)keeper, type, level)).Skill;
        return float.Parse(Regex.Match(English(_tables.Get<CDatasetSkillData>(skill).Description), @"[\d.]+(?=%)").Value);
    }

    /// <summary>What a weapon does to a field of dummies held in their places, while its keeper turns round.</summary>
    private static (float Damage, float Reach, int BuffTicks, float Push) Effect(int weaponId, uint level, int partner = 0)
    {
        const int Dummies = 180;
        const float GoldenAngle = 137.5f;
        var arena = new Arena(ground: Ground.Open(cells: 30));
        var weapon = arena.Give(weaponId, level);
        if (partner != 0) arena.Battle.Arms.Merge(arena.Keeper, weaponId, partner);

        var places = Enumerable.Range(2, Dummies).Select(i => Geometry.Direction(i * GoldenAngle) * MathF.Sqrt(i) * 0.85f);
        var dummies = places.Select(place => arena.Add(place.X, place.Y)).ToArray();
        var buffTicks = 0;
        var push = 0f;
        arena.Play(seconds: 24, () =>
        {
            arena.Keeper.OrderedAim = Geometry.Direction(arena.Battle.Now * 2);
            foreach (var dummy in dummies)
            {
                buffTicks += dummy.Buffs.All.Length;
                push += dummy.Push.Length();
                dummy.Push = Vector2.Zero;
            }
        });

        Assert.Empty(arena.Warnings);
        var reach = dummies.Where(dummy => Arena.Lost(dummy) > 0).Sum(dummy => dummy.Position.Length());
        return (weapon.DamageDealt, reach, buffTicks, push);
    }

    /// <summary>What the support promises, measured on a leader whose follower holds it.</summary>
    private static float Gain(int support, uint level)
    {
        var arena = new Arena(new KeeperSheet(Emri) { Level = 90 }, ground: Ground.Open(cells: 60));
        var leader = arena.Keeper;
        var holder = arena.Join(Fenlo);
        if (level > 0) arena.Battle.Arms.Give(holder, new WeaponSheet(support, level));

        switch (support)
        {
            case SailBoots:
                arena.Battle.Squad.Stick = Vector2.UnitX;
                arena.Play(seconds: 1);
                return leader.Position.X;
            case TideClock or LampOil:
                var blade = arena.Give(FastestBlade, TopLevel);
                arena.Add(1).BaseValues[UnitAttribute.Unbreak] = 100;
                arena.Play(seconds: 20);
                return blade.DamageDealt;
            case TeaFlask:
                leader.Health = 1;
                arena.Play(seconds: 5);
                return leader.Health;
            case DipNet:
                for (var x = 0f; x < 6; x += 0.2f)
                    arena.Launch(SmallLight, new Vector2(x, 0));

                arena.Play(seconds: 1);
                return -arena.Battle.Pickups.All.Length;
            case CorkVest:
                arena.Add(0, 1, Wisp);
                arena.Play(seconds: 1);
                return leader.Health;
            default:
                throw new ArgumentException($"Say how the support {support} is measured.");
        }
    }
}
