/*
 * Runs bullet views in the real battle scene while puppets stand in for the simulation. A test
 * places a bullet, sets flags on its puppet, steps frames and then reads what the view did.
 * Collected light leaves an orb in flight, counted in the static FXFlyToPlayer._FlyingCounter, and
 * the battle level rises when the orb lands. Other tests cover warnings, which take their shape
 * from the bullet's data row, and the limit on hit sounds.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class BulletViewTests : PuppetBattle
{
    private const int BigSpark = 3;

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void Collected_light_counts_from_that_moment_flies_to_the_leader_and_is_credited_there(int framesOnTheGround)
    {
        AddActor(Emri);
        var spark = AddBullet(BigSpark, new Vector3(2, 0, 0));
        // With 0 the light is collected before its view has had a single frame, with 3 after it
        // has lain there. The same timings below must hold for both, so the flight cannot be timed
        // from the spawn.
        Step(framesOnTheGround);

        PuppetOf(spark._UID).Collect();
        Step();
        Assert.Equal(1, FXFlyToPlayer._FlyingCounter);

        StepSeconds(0.5f);
        // Half a second in, the orb is still flying and the level is still 1, so collecting alone
        // credits nothing.
        Assert.Equal((1, 1, 1), (FXFlyToPlayer._FlyingCounter, Shown("spark3"), UIBattle.Instance!._BattleLevel));

        StepUntil(() => FXFlyToPlayer._FlyingCounter == 0, withinSeconds: 1);
        Assert.Equal((0, 2), (Shown("spark3"), UIBattle.Instance._BattleLevel));
    }

    [Fact]
    public void Light_that_nobody_collected_gives_nothing_and_every_ended_view_goes()
    {
        AddActor(Emri);
        const int withoutRow = 999;
        Bullet[] bullets = [AddBullet(BigSpark), AddBullet(Touch), AddBullet(withoutRow)];
        Step(2);

        foreach (var bullet in bullets)
            PuppetOf(bullet._UID).HasEnded = true;

        StepSeconds(5.1f);

        Assert.Empty(World._BulletRoot.Children);
        Assert.Equal(1, UIBattle.Instance!._BattleLevel);
    }

    [Fact]
    public void An_orb_that_can_make_no_copy_is_credited_at_once()
    {
        var credits = 0;
        // No frame is stepped before the assertion, so SetReady itself has to run the callback and
        // must leave the counter at 0.
        new SceneObject("Orb").Add<FXFlyToPlayer>().SetReady(() => credits++);

        Assert.Equal((1, 0), (credits, FXFlyToPlayer._FlyingCounter));
    }

    [Fact]
    public void Orbs_that_are_under_way_when_the_battle_is_left_do_not_hold_up_the_next()
    {
        AddActor(Emri);
        Bullet[] sparks = [AddBullet(Spark), AddBullet(Spark)];
        Step(2);
        PuppetOf(sparks[0]._UID).Collect();
        Step(3);
        PuppetOf(sparks[1]._UID).Collect();
        GameLoop.Post(() => SceneManager.Instance!.LoadScene(MainSystem._LobbyScenePath));
        Step();
        // One orb is three frames into its flight and the other has just started when the scene
        // change begins. The counter outlives the scene because it is static, so it has to be back
        // at 0 in the lobby.
        Assert.Equal(2, FXFlyToPlayer._FlyingCounter);

        StepUntil(() => IsInLobby);
        Assert.Equal(0, FXFlyToPlayer._FlyingCounter);
    }

    [Theory]
    [InlineData(5922)]
    [InlineData(5042)]
    public void A_warning_has_the_radius_opening_and_life_of_its_bullet(int id)
    {
        var row = GameDataManager.GetData<CDatasetBulletData>(id)!.Value;
        var bullet = AddBullet(id);
        Step();

        var effect = bullet.SceneObject.GetInChildren<EffectView>()!;
        Assert.Equal((row.Radius, row.FanAngle), (effect.SceneObject.LocalScale.X, effect.Opening));
        // The life is looked up as a number in parentheses in the movement script, so the
        // expectation follows the data row.
        Assert.Contains($"({effect.Life})", row.MovementScript.Text);
    }

    [Fact]
    public void Sixty_hits_a_second_sound_as_a_few()
    {
        var mob = AddMob();
        var most = 0;
        for (var frame = 0; frame < 120; frame++)
        {
            mob.HitMeCS(Hit(5));
            Step();
            // Counting clips under 0.3 seconds keeps longer sounds out of the peak. The lower
            // bound of 1 below proves that the hits were heard at all.
            most = Math.Max(most, Mixer.Sounding.Count(clip => clip.Seconds < 0.3f));
        }

        Assert.InRange(most, 1, 3);
    }
}
