/*
 * Checks where boxes end up: from the words of a template, after a window resize, after a text
 * change, after a move by hand and in a copy. Show builds the template, and RectOf gives the
 * resulting rectangle in window pixels, with the origin at the bottom left and y pointing up. The
 * canvas is 1920 by 1080 units, which equal pixels until a test resizes the window.
 */
namespace LanternDrift.Tests;

public sealed class LayoutTests : WidgetRun
{
    /// <summary>
    /// With top 20 and height 100, the bottom edge lies at 1080 - 20 - 100 = 960. Margins run left,
    /// top, right, bottom, and a top of its own replaces the margin's 2, which leaves 1080 - 4 -
    /// 100 = 976. In the row of 400, the 300 left over are split 2 to 1, so A starts at 100 + 200.
    /// In the column, A gets 300 - 50 - 30 - 2 * 10 = 200.
    /// </summary>
    [Theory]
    [InlineData("""<object name="A"/>""", 0, 0, 1920, 1080)]
    [InlineData("""<shape name="A" size="200 100"/>""", 860, 490, 200, 100)]
    [InlineData("""<shape name="A" left="10" top="20" size="200 100"/>""", 10, 960, 200, 100)]
    [InlineData("""<shape name="A" size="200 100" right="10" bottom="20" pivot="0.5" x="-5" y="5"/>""", 1705, 25, 200, 100)]
    [InlineData("""<shape name="A" left="100" right="20" size="50"/>""", 100, 515, 1800, 50)]
    [InlineData("""<shape name="A" margin="1 2 3 4" top="100" fill="parent"/>""", 1, 4, 1916, 976)]
    [InlineData("""<shape name="A" top="80"/>""", 0, 0, 1920, 1000)]
    [InlineData("""<shape name="A" area="0.5 0 1 0.5" margin="10"/>""", 970, 10, 940, 520)]
    [InlineData("""<shape name="A" area="0.25 1" size="40" top="0"/>""", 460, 1040, 40, 40)]
    [InlineData("""<image name="A" picture="Kit/lantern.png" height="192" left="0" bottom="0"/>""", 0, 0, 128, 192)]
    [InlineData("""<row left="0" bottom="0" name="A" gap="10" padding="5"><shape size="20 30"/><shape size="40 10" left="7"/></row>""", 0, 0, 87, 40)]
    [InlineData("""<row left="0" bottom="0" size="400 50"><shape width="100"/><shape grow="2"/><shape name="A"/></row>""", 300, 0, 100, 50)]
    [InlineData("""<row left="0" bottom="0" size="400 50" align="top-right"><shape name="A" size="20"/><shape size="30" active="false"/></row>""", 380, 30, 20, 20)]
    [InlineData("""<column left="0" bottom="0" size="100 300" gap="10"><shape height="50"/><shape name="A"/><shape height="30"/></column>""", 0, 40, 100, 200)]
    [InlineData("""<column left="0" bottom="0" size="100"><shape height="50"/><shape name="A" free="true" size="10" right="0" top="0"/></column>""", 90, 90, 10, 10)]
    [InlineData("""<grid left="0" bottom="0" width="250" cell="100 50" gap="20 10"><shape/><shape/><shape name="A"/></grid>""", 0, 0, 100, 50)]
    public void The_words_of_a_template_place_a_box(string xml, float x, float y, float width, float height)
    {
        Show(xml);
        AssertNear(new Rect(x, y, width, height), RectOf("A"));
    }

    /// <summary>
    /// The scale is the smaller of width / 1920 and height / 1080: the wide window stays at 1, the
    /// narrow one gets 960 / 1920.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 2 / 3f)]
    [InlineData(2560, 1080, 1)]
    [InlineData(960, 1080, 0.5f)]
    public void A_resized_window_keeps_corners_in_its_corners(int width, int height, float scale)
    {
        Show("""<shape name="A" right="30" top="30" size="300"/>""");
        Screen.Resize(width, height);
        // 330 is the distance of 30 plus the size of 300, both scaled, measured back from the top
        // right corner.
        AssertNear(new Rect(width - 330 * scale, height - 330 * scale, 300 * scale, 300 * scale), RectOf("A"));
    }

    [Fact]
    public void A_dialog_grows_with_its_text_without_waiting_for_a_frame()
    {
        Show("""<column name="Dialog" width="300" padding="10"><text name="Text" text="Short"/><shape name="Below" height="20"/></column>""");
        Hand.Find<Label>("Text").Text = "A text that is too long for one line of it";

        // Padding above and below makes 20, two lines of text make 2 * 36, and the lower shape
        // adds 20. No step lies between the change and this reading, so asking for the rectangle
        // has to bring the layout up to date.
        Assert.Equal(20 + 2 * 36 + 20, RectOf("Dialog").Height);
        // With y pointing up, Y is the bottom edge of the text, which must meet the top of what
        // stands below it.
        Assert.Equal(RectOf("Text").Y, RectOf("Below").Top);
    }

    [Fact]
    public void Moving_the_object_moves_the_box_which_then_follows_its_anchors_again()
    {
        Show("""<shape name="A" size="100" right="0" top="0"/>""");
        Hand.Find("A").Position = new Vector3(1000, 500, 0);
        Step();
        // The position is that of the pivot, which for a box held at right and top is its top
        // right corner: 1000 - 100 and 500 - 100.
        AssertNear(new Rect(900, 400, 100, 100), RectOf("A"));

        // The scale stays 1, as the height has not changed, but the right edge of the canvas moves
        // by 100 and takes the box with it.
        Screen.Resize(2020, 1080);
        AssertNear(new Rect(1000, 400, 100, 100), RectOf("A"));
    }

    [Fact]
    public void A_copy_stands_as_its_original_does_but_in_its_own_parent()
    {
        Show("""<text name="A" text="Hello" left="10" top="10"/><object name="Half" area="0.5 0 1 1"/>""");
        var original = Hand.Find<Label>("A");
        var copy = original.Copy(Hand.Find("Half"));
        // Half starts at 960, so the same left of 10 now means 970; the other three values stay as
        // they were.
        AssertNear(original.Box.ScreenRect with { X = 970 }, copy.Box.ScreenRect);

        copy.Text = "Hello again";
        Assert.True(copy.Box.Width > original.Box.Width);
    }

    [Fact]
    public void A_box_that_is_scaled_to_nothing_has_no_local_points()
    {
        Show("""<shape name="A" size="100" scale="2"/><shape name="B" size="100" scale="0"/>""");
        Assert.True(Hand.Find<Box>("A").TryToLocal(new Vector2(980, 500), out var local));
        // The point lies 20 right of and 40 below the middle, and the scale of 2 halves both. A
        // scale of 0 could not be divided out, hence the refusal for B.
        Assert.Equal(new Vector2(10, -20), local);
        Assert.False(Hand.Find<Box>("B").TryToLocal(new Vector2(960, 540), out _));
    }
}
