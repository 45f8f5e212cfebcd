/*
 * Casts rays at a small scene of boxes and checks which one is hit, how far away and where. The
 * constructor builds the scene anew for each case, as xUnit makes a new instance for each.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class ColliderTests : DrawingRun
{
    private const int Ground = 1 << 3;
    private const int Buildings = 1 << 7;

    /// <summary>
    /// Scale 2 and the quarter turn make the wall reach from -0.5 to 0.5 in x, 0 to 2 in y and -4
    /// to 4 in z. The ground's top lies at 0.
    /// </summary>
    public ColliderTests() => Make("""
        <object>
          <object name="Wall" layer="7" position="0 1 0" rotation="0 90 0" scale="2"><Collider size="4 1 0.5"/></object>
          <object name="Ground" layer="3"><Collider size="20 1 20" middle="0 -0.5 0"/></object>
          <object name="Off" layer="7" position="5 1 0"><Collider enabled="false"/></object>
          <object name="Flat" layer="7" position="7 1 0" scale="0"><Collider/></object>
        </object>
        """);

    /// <summary>
    /// From height 10 the wall's top is 8 away. A ray that starts inside the wall, at height 1,
    /// passes on to the ground.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 3.9f, Ground | Buildings, 100, "Wall", 8)]
    [InlineData(0.6f, 10, 0, Ground | Buildings, 100, "Ground", 10)]
    [InlineData(0, 10, 0, Ground, 100, "Ground", 10)]
    [InlineData(0, 1, 0, Ground | Buildings, 100, "Ground", 1)]
    [InlineData(5, 10, 0, Buildings, 100, null, 0)]
    [InlineData(7, 10, 0, Buildings, 100, null, 0)]
    [InlineData(0, 10, 0, Ground, 9, null, 0)]
    [InlineData(0, -5, 0, Ground | Buildings, 100, null, 0)]
    [InlineData(11, 10, 0, Ground | Buildings, 100, null, 0)]
    public void A_ray_downwards_hits_the_nearest_box_on_its_layers(
        float x, float y, float z, int layers, float reach, string? name, float distance)
    {
        // The direction is 3 long, yet distance and reach count in world units.
        var found = Collider.Cast(new(new(x, y, z), new(0, -3, 0)), out var hit, layers, reach);

        Assert.Equal(name, found ? hit.Collider.SceneObject.Name : null);
        Assert.Equal(distance, hit.Distance, 0.001f);
    }

    [Fact]
    public void A_slanted_ray_gives_the_point_where_it_enters()
    {
        // After 3 to the left and 3 down the ray meets the wall's side at x = 0.5, at height 1.
        Assert.True(Collider.Cast(new(new(3.5f, 4, 0), new(-1, -1, 0)), out var hit));
        AssertNear(new(0.5f, 1, 0), hit.Point);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_ray_along_or_away_from_a_level_never_meets_it(float rise) =>
        Assert.False(new Ray(Vector3.UnitY, new(1, rise, 0)).MeetsLevel(0, out _));
}
