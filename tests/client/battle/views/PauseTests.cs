/*
 * Checks that a pause stops the simulation, the camera and everything moving in the world, and
 * that all of it resumes properly. Pauses are nested: World.SetPause and an enabled AutoPauseGame
 * panel each hold one, and the battle goes on with the last release. The tests compare the
 * simulation's own answer, the camera's running state and snapshots of the world, also across a
 * change of battle.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class PauseTests : PuppetBattle
{
    /// <summary>
    /// Asks the simulation through its native call, so this can disagree with World.IsPause if the
    /// two sides drift apart.
    /// </summary>
    private static bool IsSimulationPaused => World.IsPauseC.DoOut(World).v0 != 0;

    private static bool IsCameraDrawing => CameraController._Camera!.IsRunning;

    [Fact]
    public void The_battle_goes_on_with_the_last_release_and_a_release_too_many_is_forgotten()
    {
        var panel = new SceneObject("Panel").Add<AutoPauseGame>();
        World.SetPause(true, false);
        // Disabling the panel gives back one of two holds, so the battle has to stay paused.
        panel.Enabled = false;
        Assert.True(IsSimulationPaused && !IsCameraDrawing);

        World.SetPause(false, false);
        // If this surplus release were counted, the holds would stand at -1 and the next pause
        // would only bring them to 0, leaving the battle running.
        World.SetPause(false, false);
        Assert.True(!IsSimulationPaused && IsCameraDrawing);

        World.SetPause(true, false);
        Assert.True(IsSimulationPaused);
    }

    [Fact]
    public void A_long_pause_takes_nothing_from_effects_numbers_orbs_deaths_and_camera_moves()
    {
        const int ultimate = 2005;
        var leader = AddActor(Emri);
        var mob = AddMob();
        var spark = AddBullet(Spark, new Vector3(2, 0, 0));
        Step(2);
        leader.PlaySkillFXCS(Reports.Block(ultimate));
        mob.HitMeCS(Hit(5));
        PuppetOf(mob._UID).HasEnded = true;
        PuppetOf(spark._UID).Collect();
        CameraController.SetAnimation(1, 2, 50, 15, final: false);
        StepSeconds(0.2f);

        World.SetPause(true, true);
        // The snapshot is taken one frame into the pause, so whatever that frame still settles is
        // not mistaken for movement.
        Step();
        var before = Describe();
        StepSeconds(3);
        Assert.Equal(before, Describe());

        World.SetPause(false, false);
        Step(2);
        // Two frames after the release each effect is still there, so the three paused seconds
        // were not taken from its life. The later check proves that they do run out.
        Assert.Equal((1, 1, 1), (Shown("ultimate"), Numbers().Length, FXFlyToPlayer._FlyingCounter));
        StepSeconds(1.5f);
        Assert.Equal((0, 0, true), (Shown("ultimate"), Numbers().Length, mob.IsDestroyed));

        static string[] Describe() =>
        [
            $"{Time.WorldNow} {CameraController._Instance!._Zoom}",
            .. World.SceneObject.Tree().Select(each => $"{each} {each.Position:F3} {each.Get<FigureView>()?.Gone}"),
        ];
    }

    [Fact]
    public void A_resize_in_a_pause_lets_the_camera_draw_its_new_target_and_stop_again()
    {
        World.SetPause(true, true);
        Step(3);
        Screen.Resize(1280, 1024);
        Step();
        // The paused camera has to draw into the new target once, or the picture would be missing
        // at the new size. Two frames later it rests again.
        Assert.True(IsCameraDrawing);
        Assert.Same(MainSystem.Instance!._MainCameraRenderTarget, CameraController._Camera!.Target);

        Step(2);
        Assert.False(IsCameraDrawing);
    }

    [Fact]
    public void A_pause_that_was_never_released_does_not_reach_the_next_battle()
    {
        this.ReturnToLobby();
        // This pause is set after the battle was left, so only the opening of the next scene can
        // clear it. The single pause at the end shows that counting starts afresh.
        World.SetPause(true, true);
        OpenScene();

        Assert.False(World.IsPause() || FXFlyToPlayer._Pause || Time.IsWorldStopped);
        World.SetPause(true, false);
        Assert.True(IsSimulationPaused);
    }
}
