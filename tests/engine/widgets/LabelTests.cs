/*
 * Checks how a label turns its text into shown lines: breaking, shrinking, cutting with an
 * ellipsis, reading tags and borrowing glyphs. A test shows a small template through the base
 * class, finds the label by name, sets or reads its text, and compares ShownLines, offsets or
 * widths. The expected values are read without a frame step in between, so a label has to answer
 * from its present text at once.
 */
namespace LanternDrift.Tests;

public sealed class LabelTests : WidgetRun
{
    // At a font size of 20, a Chinese character is 20 wide.
    [Theory]
    [InlineData("lantern keepers sail", "width='125'", "lantern|keepers sail")]
    [InlineData("one\n\ntwo", "", "one||two")]
    [InlineData("灯笼漂流在雾海", "width='60'", "灯笼漂|流在雾|海")]
    [InlineData("灯笼漂，流在雾", "width='60'", "灯笼|漂，流|在雾")]
    [InlineData("灯笼漂流在雾海上。", "width='140'", "灯笼漂流在|雾海上。")]
    [InlineData("灯笼漂流在雾海上。", "width='120'", "灯笼漂流在|雾海上。")]
    [InlineData("lantern keepers a", "width='150'", "lantern|keepers a")]
    [InlineData("the lantern keepers sail tonight", "width='250'", "the lantern keepers|sail tonight")]
    [InlineData("灯笼漂流在雾海上灯笼漂流在雾海上灯笼漂流在雾海上灯笼漂流在雾海上灯笼漂流在雾海上", "width='260'",
        "灯笼漂流在雾海上灯笼漂|流在雾海上灯笼漂流在雾|海上灯笼漂流在雾海上灯|笼漂流在雾海上")]
    [InlineData("雾海上有4盏灯笼", "width='100'", "雾海上有|4盏灯笼")]
    [InlineData("灯笼「漂流」", "width='60'", "灯笼|「漂|流」")]
    [InlineData("0000000", "width='46'", "0000|000")]
    [InlineData("灯笼漂流在雾海上", "size='60 60'", "灯笼漂|流在…")]
    [InlineData("灯笼漂流在雾海上", "width='60' max-lines='2'", "灯笼漂|流在…")]
    [InlineData("灯笼漂流", "width='60' wrap='false'", "灯笼…")]
    [InlineData("灯笼漂流", "width='60' wrap='false' min-font-size='15'", "灯笼漂流")]
    [InlineData("灯笼漂流", "width='60' wrap='false' ellipsis='false'", "灯笼漂流")]
    [InlineData("灯笼", "size='60 10'", "灯笼")]
    [InlineData("<color=#FF0000>灯<b>笼</b></color>漂</color>", "width='60'", "灯笼漂")]
    [InlineData("(<color=yellow>a</color>)", "", "(a)")]
    [InlineData("a < b <color=mauve>c <color=#12", "", "a < b <color=mauve>c <color=#12")]
    [InlineData("<b>a</b>", "markup='false'", "<b>a</b>")]
    [InlineData("灯笼", "width='0' ellipsis='false'", "灯|笼")]
    public void A_text_is_broken_shrunk_and_cut_for_its_box(string text, string attributes, string lines)
    {
        // With three characters to a width of 60, a comma that would start the second line pulls
        // the character before it down: 灯笼|漂，流|在雾. With min-font-size 15, four characters take 4 *
        // 15 = 60 and fit uncut. A width of 0 still puts one character on a line.
        Show($"<text name='A' font-size='20' {attributes}/>");
        var label = Hand.Find<Label>("A");
        label.Text = text;
        Assert.Equal(lines, string.Join('|', label.ShownLines));
    }

    [Theory]
    [InlineData("AV", true), InlineData("To", true), InlineData("11", false), InlineData("灯笼", false)]
    public void Letters_that_lean_on_each_other_move_together(string pair, bool isKerned)
    {
        Show($"<text name='Pair' text='{pair}'/><text name='Alone' text='{pair[0]}'/>");
        // OffsetOf(1) is where the first letter ends. Beside a partner that it leans on, that
        // place lies further left than after the same letter alone.
        Assert.Equal(isKerned, Hand.Find<Label>("Pair").OffsetOf(1) < Hand.Find<Label>("Alone").OffsetOf(1));
    }

    [Fact]
    public void A_name_with_tags_shows_as_it_was_typed()
    {
        Show("<text name='A'/>");
        var label = Hand.Find<Label>("A");
        // Only the typed part goes through Literal, so its own end tag must not close the bold
        // that surrounds it.
        label.Text = $"<b>{Markup.Literal("</b><color=#FF0000>Eve")}</b> wins";
        Assert.Equal(["</b><color=#FF0000>Eve wins"], label.ShownLines);
    }

    [Fact]
    public void An_end_tag_too_many_takes_nothing_from_the_text_behind_it()
    {
        Show("<text name='Plain'/><text name='Bold'/><text name='Both'/>");
        Hand.Find<Label>("Plain").Text = "Emri";
        Hand.Find<Label>("Bold").Text = "<b>Emri</b>";
        Hand.Find<Label>("Both").Text = "Emri</b><b>Emri</b>";
        // If the stray end tag were counted as minus one, the start tag after it would only bring
        // the count back to zero, and the second word would come out plain and narrower.
        Assert.Equal(RectOf("Plain").Width + RectOf("Bold").Width, RectOf("Both").Width, tolerance: 0.01f);
    }

    [Fact]
    public void A_font_without_Chinese_borrows_it_and_one_that_is_not_installed_is_reported()
    {
        // The bytes of the asset are a family name here, not font data. Glyph 0 is what a font
        // gives for a character that it lacks, so any other number shows that a fallback was
        // found.
        var font = Font.Read(new AssetFile("", "", "", "No Such Family"u8.ToArray()));
        Assert.NotEqual(0, font.GlyphOf('灯', bold: false).Id);
        Assert.True(Logged("No Such Family"));
    }
}
