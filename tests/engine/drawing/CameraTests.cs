/*
 * Checks the way from world to pixels and back, what a camera leaves out, which camera leads and
 * when a target is replaced. CameraTests works on the tilted camera of DrawingRun or on cameras
 * made from markup, and reads the outcome from the camera or from the list that Picture fills.
 * RenderTargetTests sets up a run of its own, since it needs a content folder with files in it.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class CameraTests : DrawingRun
{
    /// <summary>
    /// A field of view of 90 makes the picture twice as high as the depth, and the 1000 by 500
    /// target makes it twice as wide as high. At depth 10 it reaches 20 to the side and 10 up, so
    /// (20, 10, 10) lands on the corner (1000, 500). Behind the camera the negative depth mirrors
    /// x: 5 / (-5 * 2) is -0.5, which gives pixel 250.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 10, 500, 250)]
    [InlineData(20, 10, 10, 1000, 500)]
    [InlineData(-5, 0, 5, 250, 250)]
    [InlineData(5, 0, -5, 250, 250)]
    public void Points_land_on_the_targets_pixels_with_their_depth(float x, float y, float z, float pixelX, float pixelY)
    {
        var camera = Make("""<camera field-of-view="90"/>""").Get<Camera>()!;
        camera.Target = new(1000, 500);

        AssertNear(new(pixelX, pixelY, z), camera.ToPixels(new(x, y, z)), 0.01f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    public void Rays_pixels_and_the_cards_matrix_agree(float parallelSize)
    {
        Camera.ParallelSize = parallelSize;
        // Its height is 0, so the ray through its pixel has to meet level 0 at this very point.
        Vector3 point = new(3, 0, -4);

        var ray = Camera.RayThrough(Camera.ToPixels(point).AsVector2());
        var clip = Vector4.Transform(point, Camera.View.ViewProjection);

        Assert.True(ray.MeetsLevel(0, out var distance));
        AssertNear(point, ray.At(distance));
        AssertNear(Camera.ToViewport(point) with { Z = 0 }, new(clip.AsVector2() / clip.W / 2 + new Vector2(0.5f), 0));
        Assert.InRange(clip.Z / clip.W, -1, 1);
        Assert.True(Camera.ToViewport(point) is { X: < 0.5f, Y: > 0.5f }, "looking along -z, +x is to the left");
    }

    [Fact]
    public void Nothing_that_reaches_into_the_picture_is_left_out()
    {
        var view = Camera.View;
        var random = new Random(1);
        var leftOut = 0;
        // Gives coordinates from -1 to 1, so the point made with it below stays within its box.
        Vector3 Anywhere() => new Vector3(random.NextSingle(), random.NextSingle(), random.NextSingle()) * 2 - Vector3.One;
        for (var i = 0; i < 5000; i++)
        {
            Vector3 middle = Anywhere() * 25;
            Vector3 half = Vector3.Abs(Anywhere()) * 4;
            Vector3 inside = middle + Anywhere() * half;
            // One visible point obliges both tests, by box and by the ball around it, to say yes.
            // Without such a point either answer is allowed.
            if (view.ToViewport(inside) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 })
                Assert.True(view.Sees(middle, half) && view.Sees(middle, half.Length()));
            else if (!view.Sees(middle, half) && !view.Sees(middle, half.Length()))
                leftOut++;
        }

        // Without this, a Sees that says yes to everything would pass.
        Assert.True(leftOut > 2500, $"Only {leftOut} were left out.");
    }

    [Fact]
    public void A_camera_sees_only_its_layers_and_only_what_runs()
    {
        var root = Make("""
            <object>
              <mesh solid="block" position="1 0 0"/>
              <mesh solid="block" position="2 0 0" layer="5"/>
              <mesh solid="block" position="3 0 0" name="Hidden"/>
              <mesh solid="block" position="4 0 0" layer="31"/>
            </object>
            """);
        // Layer 31 is the sign bit of the mask, so the expected 4 also shows that a negative mask
        // works.
        Camera.Layers &= ~(1 << 5);
        root.Find("Hidden")!.Active = false;

        Assert.Equal([1, 4], Assert.Single(Picture().Solids.Batches).Instances.Select(instance => PlaceOf(instance).X));
    }

    [Fact]
    public void The_main_camera_is_the_running_one_of_the_highest_order()
    {
        var other = Make("<camera/>").Get<Camera>()!;
        Camera.Order = 20;
        Assert.Same(Camera, Camera.Main);

        Camera.SceneObject.Active = false;
        Assert.Same(other, Camera.Main);
    }

    [Fact]
    public void A_viewport_follows_its_box_and_the_quality_and_gives_old_targets_back()
    {
        var root = Make("""<canvas><image size="1600 800"><Viewport camera="#Eye"/></image><camera name="Eye"/></canvas>""");
        var eye = root.GetInChildren<Camera>()!;
        Step(2);
        var first = eye.Target!;
        root.GetInChildren<Image>()!.SceneObject.LocalScale = new(0.5f);
        Step();
        // A smaller scale alone keeps the target; the change of quality is what replaces it.
        Assert.Same(first, eye.Target);

        RenderQuality.Current = RenderQuality.Parse("low");
        Step();

        Assert.Equal((new Vector2(1600, 800), true), (first.Size, first.IsDisposed));
        Assert.Equal(new Vector2(1134, 567), eye.PixelSize);
        Assert.Same(eye.Target, root.GetInChildren<Image>()!.Picture);
    }
}

public sealed class RenderTargetTests
{
    [Fact]
    public void A_camera_and_an_image_that_name_one_address_share_the_target()
    {
        // Declared before the run, so it is disposed after it.
        using var content = TempFolder.WithContent(("View.renderTexture", "300 200\n"), ("Bad.renderTexture", "300 0"));
        using TestRun run = new(GetType().Assembly, options => options with { ContentFolder = content.Path });

        var camera = Template.Parse("""<camera target="View.renderTexture"/>""").Instantiate().Get<Camera>()!;

        Assert.Same(Assets.Get<Picture>("View.renderTexture"), camera.Target);
        Assert.Equal(new(300, 200), camera.PixelSize);
        Assert.Throws<ContentException>(() => Assets.Get<Picture>("Bad.renderTexture"));
    }
}
