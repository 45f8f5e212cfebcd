/*
 * Checks how motions pose a figure and into which passes of a picture it goes. The constructor
 * adds a doll and a ship to the shared library; the tests make them from markup, set values such
 * as act, walk, hit or gone, and read places and counts back. Motions are added before figures,
 * because a figure looks its motion up when it is added.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class FigureTests : DrawingRun
{
    public FigureTests()
    {
        ModelLibrary.Current.Add("motions", "test", """
            motion doll stride=2
            all   up    act=0:0,.5:2,.8:1
            arm   tip   act=0:0,1:90
            footL ahead step=1,.5
            """);
        ModelLibrary.Current.Add("figures", "test", """
            figure doll motion=doll crowds
            joint footL
              block
            joint arm at=0,1,0
            joint hand on=arm at=1,1,0
              block fine
              lamp at=1,1,0 reach=4
            figure ship
              block size=4,1,1
            """);
    }

    /// <summary>
    /// Places in the data are measured from the figure, so the lamp at (1, 1) turns about the arm
    /// at (0, 1). Half the act tips it by 45 degrees and lifts it by 2: x is 0.7071 and y is 1 +
    /// 0.7071 + 2. At the end the last lift, 1, still holds, which gives 1 + 1 + 1.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1.1f)]
    [InlineData(0.5f, 0.7071f, 3.7071f)]
    [InlineData(1, 0, 3)]
    public void A_joint_turns_about_its_place_and_carries_those_that_hang_on_it(float act, float x, float y)
    {
        Make($"""<figure model="doll" act="{act}" rotation="0 90 0"/>""");

        // At a yaw of 90 its front is -z.
        AssertNear(new(0, y, -x), Picture().Lamps[0].AsVector3());
    }

    [Theory]
    [InlineData(0, 0.5f, 0)]
    [InlineData(90, 0, -0.5f)]
    [InlineData(180, -0.5f, 0)]
    public void Steps_follow_the_way_covered_and_feet_turn_towards_it(float way, float x, float z)
    {
        var doll = Make($"""<figure model="doll" walk="1" way="{way}" position="-0.5 0 0"/>""");
        // Pictured once before the move, so that the 0.5 to the origin is covered between two
        // pictures. That is a quarter of the stride of 2.
        Picture();
        doll.Position = Vector3.Zero;
        Step(7);

        AssertNear(new(x, 0, z), PlaceOf(InstancesOf(Picture().Solids)[0]));
    }

    [Fact]
    public void A_figure_sways_as_evenly_after_weeks()
    {
        ModelLibrary.Current.Add("motions", "test", "motion buoy\nall up time=1,1");
        ModelLibrary.Current.Add("figures", "test", "figure buoy motion=buoy\nblock");
        Make("<figure model='buoy'/>");
        // Four steps of 0.25 make 4,000,000 seconds, about 46 days. A float of that size moves on
        // by 0.25 at a time and would lose the steps of 0.1 below.
        Time.Scale = 4_000_000;
        Step(4, seconds: 0.25f);
        Time.Scale = 1;

        var heights = new float[3];
        for (var i = 0; i < heights.Length; i++)
        {
            Step(1, seconds: 0.1f);
            heights[i] = PlaceOf(InstancesOf(Picture().Solids)[0]).Y;
        }

        // Of a sine, whichever part of it they caught.
        Assert.Equal(heights[1] * MathF.Cos(0.1f), (heights[0] + heights[2]) / 2, tolerance: 0.001f);
    }

    /// <summary>
    /// A size of 1 is 0.087 of the picture's height, above 0.06; a size of 0.5 is 0.043, below it.
    /// Forced -1 leaves the choice to the size, and 7 is past the last level and takes the last.
    /// </summary>
    [Theory]
    [InlineData(1, -1, false)]
    [InlineData(0.5f, -1, true)]
    [InlineData(0.5f, 0, false)]
    [InlineData(1, 7, true)]
    public void A_small_or_forced_figure_is_simple_and_loses_its_fine_parts(float size, int forced, bool simple)
    {
        // At a distance of 20 the picture is 11.5 high.
        Make($"""
            <figure model="doll">
              <DetailLevels heights="0.06 0" size="{size}" forced="{forced}"/>
              <quad only-at-detail="0"/>
            </figure>
            """);
        var picture = Picture();

        Assert.Equal(
            simple ? (0, 1, 0) : (2, 0, 1),
            (picture.Solids.Batches.Count, picture.Crowds.Batches.Count, picture.Marks.Batches.Count));
    }

    /// <summary>
    /// The eye is 20 away, so a shadow distance of 19 rules the long shadow out. One shadow stays
    /// in each case.
    /// </summary>
    [Theory]
    [InlineData(true, 100, 2)]
    [InlineData(false, 100, 1)]
    [InlineData(true, 19, 1)]
    public void The_long_shadow_needs_its_switch_and_a_near_eye(bool casts, float distance, int shadows)
    {
        RenderQuality.Current.ShadowDistance = distance;
        Make($"""<figure model="doll" casts-shadow="{casts}"/>""");

        Assert.Equal(shadows, InstancesOf(Picture().Shadows).Length);
    }

    [Fact]
    public void A_hit_flashes_and_fades_and_the_dead_leave_nothing()
    {
        var doll = Make("""<figure model="doll"/>""").Get<FigureView>()!;
        // Hands back a number and not the list, as the second call refills the list.
        float LightAt(float hit)
        {
            doll.Hit = hit;
            return InstancesOf(Picture().Solids)[0].Extra.X;
        }

        Assert.Equal((0, 0), (LightAt(0), LightAt(1)));
        Assert.True(LightAt(0.1f) > LightAt(0.6f));
        doll.Gone = 1;
        Assert.True(Picture().IsEmpty);
    }

    [Theory]
    [InlineData(0.3f, false)]
    [InlineData(0.4f, true)]
    public void A_dying_figure_changes_to_the_pass_with_holes_when_it_has_fallen(float gone, bool dissolves)
    {
        Make($"""<figure model="doll" gone="{gone}"/>""");
        var picture = Picture();

        Assert.Equal(dissolves, picture.Solids.IsEmpty);
        Assert.Equal(dissolves, !picture.Dissolving.IsEmpty);
    }

    [Fact]
    public void A_large_figure_gives_way_to_those_that_stay_in_sight_until_they_have_gone()
    {
        var doll = Make("""<figure model="doll" stays-in-sight="true" position="3 0 0"/>""").Get<FigureView>()!;
        Make("""<figure model="ship" gives-way="true"/>""");

        Assert.True(Picture() is { GivingWay.IsEmpty: false, InSight: [{ X: 3, W: > 0 }] });
        doll.Gone = 1;
        // The ship still goes to its own pass; it is the list of what has to stay in sight that
        // empties.
        Assert.True(Picture() is { GivingWay.IsEmpty: false, InSight: [] });
    }

    [Fact]
    public void Carried_lamps_give_light_before_those_of_the_place()
    {
        Make("""<object><place model="islet"/><figure model="doll"/></object>""");

        // The place is made first, so the order of making would put its lamps in front. W is the
        // reach, 4 for the doll's lamp.
        Assert.True(Picture().Lamps is [{ W: 4 }, _, ..]);
    }

    [Fact]
    public void A_crowd_takes_one_call_for_each_part_and_a_steady_picture_allocates_nothing()
    {
        Make("""<object><place model="islet"/><effect plays="portal"/><particles/><world-text text="12"/></object>""");
        for (var i = 0; i < 100; i++)
            Make($"""<figure model="doll" walk="1" position="{i * 0.05f} 0 0"/>""");

        // Out of sight, so it has to be missing from the counts of 100.
        Make("""<figure model="doll" position="100 0 0"/>""");
        Step(10);
        Assert.Equal([100, 100], Picture().Solids.Batches.Select(batch => batch.Instances.Count));
        Picture();

        Assert.Equal(0, Allocation.LeastBytes(() => Picture()));
    }
}
