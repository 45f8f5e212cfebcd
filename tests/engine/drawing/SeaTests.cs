/*
 * Checks when a place's sea is drawn flat instead of through the sea pass, and that the fixed
 * matrices of the flat sea agree with what the camera sees.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class SeaTests : DrawingRun
{
    /// <summary>
    /// Each false case changes one thing from the first: the yaw, the tilt, the place's shading or
    /// its position. A tilt of 33 with a yaw of 184 is still near enough.
    /// </summary>
    [Theory]
    [InlineData("simple", "0 0 0", 44, 180, true)]
    [InlineData("simple", "0 0 0", 33, 184, true)]
    [InlineData("simple", "0 0 0", 44, 90, false)]
    [InlineData("simple", "0 0 0", 15, 180, false)]
    [InlineData("simple", "5 0 0", 44, 180, false)]
    [InlineData("fine", "0 0 0", 44, 180, false)]
    public void The_sea_is_flat_only_where_nobody_can_tell(string shading, string position, float tilt, float yaw, bool isFlat)
    {
        Make($"""<place model="islet" shading="{shading}" position="{position}"/>""");
        Camera.SceneObject.Parent!.LocalAngles = new(tilt, yaw, 0);
        var picture = Picture();

        Assert.Equal(isFlat, picture.FlatSea is not null);
        Assert.Equal(isFlat, picture.Sea.IsEmpty);
    }

    [Fact]
    public void A_puff_lies_on_the_plane_where_the_battles_camera_sees_it()
    {
        Camera.SceneObject.Parent!.LocalAngles = new(44, 180, 0);
        // This is on the camera's line of sight, 18 beyond the origin, so it has to show in the
        // middle of the picture.
        var puff = Camera.SceneObject.Position + Camera.SceneObject.Forward * 38;
        var inPicture = Vector3.Transform(puff, FlatSea.Projection);
        var onPlane = Vector3.Transform(inPicture with { Z = 0 }, FlatSea.Plane);

        Assert.InRange(inPicture.Z, 0.1f, 1);
        AssertNear(new(0.5f, 0.5f, 0), Camera.ToViewport(onPlane) with { Z = 0 });
    }
}
