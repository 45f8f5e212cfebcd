/*
 * Checks effects, particles, ribbons, quads, world texts and post-processing, for the most part by
 * what they put into a picture. Tests make objects from markup, let time pass or set a share of
 * the life outright, and read places, tints and order from the result. The constructor adds two
 * small effects to the shared library, so that the expected numbers follow from data in sight.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class EffectTests : DrawingRun
{
    public EffectTests() => ModelLibrary.Current.Add("effects", "test", """
        effect dart life=2
        disc along out=0:4 tinted
        effect rain
        disc count=3 late=.5 when=.2:1 rise=0:3
        """);

    /// <summary>
    /// The dart lives 2 seconds and goes out by 4, doubled by the scale. Half a second is a quarter
    /// of its life, so it is 1 out, or 2 in the world. After 2.5 seconds it has vanished, is half a
    /// second into its second run, or stays at the end.
    /// </summary>
    [Theory]
    [InlineData("vanish", 0.5f, 1f)]
    [InlineData("vanish", 2.5f, null)]
    [InlineData("repeat", 2.5f, 1f)]
    [InlineData("stay", 2.5f, 4f)]
    public void An_effect_runs_along_its_objects_front_from_the_moment_it_shows(string ending, float seconds, float? way)
    {
        var dart = Make($"""<effect plays="dart" ending="{ending}" rotation="0 90 0" scale="2" color="#FF0000"/>""");
        // The three steps while it is off must not count towards its life.
        dart.Active = false;
        Step(3, 0.25f);
        dart.Active = true;
        Step((int)(seconds * 4), 0.25f);

        var glows = InstancesOf(Picture().Glows);
        Assert.Equal(way is null ? 0 : 1, glows.Length);
        if (way is null) return;
        AssertNear(new(0, 0, -2 * way.Value), PlaceOf(glows[0]));
        Assert.Equal(new(1, 0, 0, 1), glows[0].Tint);
    }

    /// <summary>
    /// Between .2 and 1 there is .8; the .5 for lateness leaves each copy .3, with starts at .2,
    /// .45 and .7. At .48 the first has done .28 of its .3 and stands at 2.8, while the second has
    /// done .03 and stands at 0.3.
    /// </summary>
    [Theory]
    [InlineData(0.1f, new float[0])]
    [InlineData(0.3f, new[] { 1f })]
    [InlineData(0.48f, new[] { 2.8f, 0.3f })]
    [InlineData(0.9f, new[] { 2f })]
    public void Late_copies_follow_each_other_through_their_share_of_the_life(float share, float[] heights)
    {
        Make($"""<effect plays="rain" share="{share}"/>""");

        Assert.Equal(heights, InstancesOf(Picture().Glows).Select(copy => MathF.Round(PlaceOf(copy).Y, 2)));
    }

    [Fact]
    public void Motes_stay_where_they_were_given_off_and_live_out_their_time_after_a_stop()
    {
        var particles = Make("""<particles rate="8" life="1"/>""").Get<Particles>()!;
        Step(4, 0.125f);
        particles.Playing = false;
        // Moved after the stop: motes that hung on their object would now show at (1, 1, 1).
        particles.SceneObject.Position = Vector3.One;
        Step(2, 0.125f);

        Assert.Equal(new Vector3[4], InstancesOf(Picture().Glows).Select(PlaceOf));
        // With these, ten steps since the stop make 1.25 seconds, longer than the life of 1.
        Step(8, 0.125f);
        Assert.Equal(0, particles.Count);
    }

    [Fact]
    public void A_mistyped_rate_of_motes_does_not_hold_the_game_up()
    {
        var particles = Make("""<particles rate="2000000000"/>""").Get<Particles>()!;
        Step(2);

        Assert.InRange(particles.Count, 1, 10_000);
    }

    [Fact]
    public void A_trail_follows_its_object_and_fades_behind_one_that_rests()
    {
        var ribbon = Make("""<ribbon trail="0.6" width="2"/>""").Get<Ribbon>()!;
        for (var x = 1; x <= 5; x++)
        {
            ribbon.SceneObject.Position = new(x, 0, 0);
            Step(1, 0.25f);
        }

        var corners = Picture().Shapes.Batches[0].Mesh.Corners.ToArray();
        // The point at 2 is 0.75 seconds old and gone, past the trail of 0.6; the one at 3 is 0.5
        // old.
        Assert.Equal([3, 4, 5], ribbon.Points.Select(point => point.X));
        Assert.All(corners, corner => Assert.Equal(1, (corner.Position with { X = 0 }).Length(), 0.001f));
        Step(4, 0.25f);
        Assert.Empty(Picture().Shapes.Batches);
    }

    [Fact]
    public void Kinds_of_quads_keep_their_order_whichever_comes_first()
    {
        foreach (var kind in new[] { "ring", "fill", "spark", "disc", "ring" })
            Make($"""<quad kind="{kind}"/>""");

        Assert.Equal(
            [(QuadKind.Fill, 1), (QuadKind.Disc, 1), (QuadKind.Ring, 2), (QuadKind.Spark, 1)],
            Picture().Marks.Batches.Select(batch => (batch.Kind, batch.Instances.Count)));
    }

    [Fact]
    public void Marks_are_drawn_by_their_order_and_else_as_they_came()
    {
        Quad Mark(int x, int order) => Make($"""<quad position="{x} 0 0" sorting-order="{order}"/>""").Get<Quad>()!;
        // Equal orders have to keep the order of making, which an unstable sort could lose.
        Quad[] marks = [Mark(1, 2), Mark(2, 0), Mark(3, 0), Mark(4, 0), Mark(5, -1)];
        Assert.Equal([5, 2, 3, 4, 1], InstancesOf(Picture().Marks).Select(copy => PlaceOf(copy).X));

        marks[1].Enabled = false;
        marks[4].SortingOrder = 3;
        Assert.Equal([3, 4, 1, 5], InstancesOf(Picture().Marks).Select(copy => PlaceOf(copy).X));
    }

    [Fact]
    public void A_number_shows_at_its_point_but_not_from_behind_the_camera()
    {
        // The camera is at about (0, 12, 16), so the second text lies half a unit behind it.
        Make("""<object><world-text text="12"/><world-text text="13" position="0 12.4 16.4"/></object>""");

        var text = Assert.Single(Picture().Texts);
        Assert.Equal("12", text.Text);
        AssertNear(new(0.5f, 0.5f, 0), new(text.At, 0));
    }

    [Fact]
    public void A_number_that_was_moved_towards_the_camera_still_shows_at_its_unit()
    {
        var unit = new Vector3(6, 0, 2);
        // This moves the text along the camera's front and not along the line of sight, so away
        // from the middle its own place would show elsewhere than the unit's.
        Make("""<world-text text="12" behind="5"/>""").Position = unit - Camera.SceneObject.Forward * 5;

        AssertNear(Camera.ToViewport(unit) with { Z = 0 }, new(Assert.Single(Picture().Texts).At, 0));
    }

    [Fact]
    public void A_number_gives_way_to_a_newer_one_on_top_of_it_and_fades_over_a_warning()
    {
        Make("""<effect plays="warning" share="0.5" position="4 0 0"/>""");
        foreach (var x in (float[])[0, 0.05f, -4, 4])
            Make($"""<world-text text="123" position="{x} 0 0"/>""");

        // The first gives way to the one 0.05 beside it; the last lies on the warning.
        Assert.Equal([0, 1, 1, 0.25f], Picture().Texts.Select(text => text.Color.A));
    }

    [Fact]
    public void A_warning_lies_over_everything_opens_as_told_and_stops_filling_with_the_world()
    {
        Make("""<effect plays="warning" seconds="2" opening="90"/>""");
        StepSeconds(0.5f);
        Time.IsWorldStopped = true;
        StepSeconds(1);

        var form = Assert.Single(InstancesOf(Picture().Over)).Extra;
        var filled = form.X;
        var halfAngle = form.Y;
        // Half a second of 2 is 0.25, and the second that passes while the world is stopped adds
        // nothing. The opening of 90 arrives as its half, in radians.
        Assert.Equal(0.25, filled, 0.01);
        Assert.Equal(MathF.PI / 4, halfAngle, 0.001);
    }

    [Fact]
    public void Only_a_look_that_may_bloom_gives_its_bloom()
    {
        var night = Make("""<object><PostProcessing profile="night-high"/></object>""").Get<PostProcessing>()!;
        var day = Make("""<object><PostProcessing profile="high"/></object>""").Get<PostProcessing>()!;
        Assert.Equal(night.Profile!.Bloom, PostProcessing.Combined().Bloom);

        night.Blooms = false;
        // The night's tint still wins; its bloom alone gives way to the day's.
        Assert.Equal((day.Profile!.Bloom, night.Profile.Tint), (PostProcessing.Combined().Bloom, PostProcessing.Combined().Tint));
    }
}
