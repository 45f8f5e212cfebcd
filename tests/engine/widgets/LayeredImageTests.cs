/*
 * Checks drawings whose groups move as separate layers, as scenery that drifts and as a puppet
 * that sways, changes its face and fades. Every test writes one widget into a canvas with Show,
 * lets time pass where movement matters, and compares a few pixels of a saved picture. The places
 * are pixels from the top left corner and match the units of the drawing, so expected positions
 * can be worked out from its numbers.
 */
using SkiaSharp;

namespace LanternDrift.Tests;

public sealed class LayeredImageTests : IDisposable
{
    // Red stands still; green reaches beyond the right edge and drifts; blue hangs on green and has a white twin.
    private const string Drawing = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1920 1080">
          <g id="back"><rect x="-160" width="2240" height="1080" fill="#F00"/></g>
          <g id="arm" data-drift="1" data-joint="960,100"><rect x="900" y="100" width="1200" height="100" fill="#0F0"/></g>
          <g id="hand" data-follows="arm">
            <g id="look_plain"><rect x="940" y="900" width="40" height="40" fill="#00F"/></g>
            <g id="look_pale" display="none"><rect x="940" y="900" width="40" height="40" fill="#FFF"/></g>
          </g>
        </svg>
        """;

    private readonly TempFolder _content = TempFolder.WithContent(("a.svg", Drawing));
    private readonly TestRun _run;

    /// <summary>
    /// The field initialiser has written a.svg before this body runs, so the run finds its content
    /// folder filled. Dispose goes the other way round and ends the run before the folder that it
    /// reads from.
    /// </summary>
    public LayeredImageTests() => _run = new(typeof(Probe).Assembly, options => options with { ContentFolder = _content.Path });

    public void Dispose()
    {
        _run.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void Scenery_drifts_by_its_share_and_never_shows_an_edge()
    {
        Show("<scenery picture='a.svg'/>");
        _run.Step(frames: 64, seconds: 0.25f);
        // After 16 seconds the left edge of the arm, drawn at 900, lies between 960 and 1000. The
        // blue square is still at 960, so a drift is not handed on to the layer that follows.
        Assert.Equal([SKColors.Red, SKColors.Lime, SKColors.Blue], Pixels((960, 150), (1000, 150), (960, 920)));
        _run.Step(frames: 128, seconds: 0.25f);
        // By 48 seconds the arm has swung at least 60 to the left, and its far end still covers
        // the last column.
        Assert.Equal([SKColors.Lime, SKColors.Lime], Pixels((840, 150), (1919, 150)));
    }

    [Fact]
    public void A_layer_follows_the_one_it_hangs_on()
    {
        Show("<puppet picture='a.svg' sways='arm 5,' show='look_pale'/>");
        _run.Step(frames: 6, seconds: 0.25f);
        // The square's point 960,920 lies 820 below the joint. Turned by 5 degrees it moves 820 *
        // sin 5 = 71 to the left and ends near 889,917, while its old place shows the red behind.
        Assert.Equal([SKColors.Red, SKColors.White], Pixels((960, 920), (889, 917)));
    }

    [Fact]
    public void A_figure_fades_as_one_piece()
    {
        Show("<puppet picture='a.svg' color='#FFFFFF80'/>");
        // Half of pure blue over black is 128. Were the layers faded one by one, some of the red
        // layer would show through the blue.
        Assert.Equal([new SKColor(0, 0, 128)], Pixels((960, 920)));
    }

    [Fact]
    public void A_face_that_the_drawing_lacks_leaves_the_figure_as_it_is()
    {
        _run.ExpectError("a.svg: no group is called \"look_grim\"");
        Show("<puppet picture='a.svg' show='look_grim'/>");
        Assert.Equal([SKColors.Blue], Pixels((960, 920)));
    }

    private void Show(string xml)
    {
        Template.Parse($"<canvas>{xml}</canvas>").Instantiate();
        // A frame of no length brings the widget up without using any of the time that the tests
        // count.
        _run.Step(seconds: 0);
    }

    private SKColor[] Pixels(params (int X, int Y)[] places)
    {
        var file = Path.Combine(_content.Path, "seen.png");
        Painter.SavePng(file, Color.Black);
        using var picture = SKBitmap.Decode(file);
        return [.. places.Select(place => picture.GetPixel(place.X, place.Y))];
    }
}
