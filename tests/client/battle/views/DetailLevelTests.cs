/*
 * Builds a tiny scene from template text with a camera at a chosen distance, and checks which
 * detail level LODGroupExt picks and which level it reads from a marked quad.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class DetailLevelTests() : TestRun(typeof(World).Assembly)
{
    [Theory]
    [InlineData(4, 0)]
    [InlineData(8, 1)]
    [InlineData(80, 2)]
    public void The_visible_level_of_detail_follows_the_distance(float distance, int level)
    {
        // At a 90 degree field of view the visible height is twice the distance. A height of 2 at
        // distance 8 fills 2 / 16 = 0.125, between 0.2 and 0.1, hence level 1. At 80 it fills
        // 0.0125, below the last threshold, and the last level is still reported.
        var root = Template.Parse($"""
            <object>
              <camera position="0 0 {-distance}" field-of-view="90"/>
              <object scale="1 2 1"><DetailLevels heights="0.2 0.1 0.05"/><quad only-at-detail="1"/></object>
            </object>
            """).Instantiate();

        Assert.Equal(level, LODGroupExt.GetVisibleLOD(root.GetInChildren<DetailLevels>()!));
        Assert.Equal(1, LODGroupExt.GetLODid(root.GetInChildren<Quad>()!.SceneObject));
    }
}
