/*
 * Checks buttons, toggles, sliders, text fields and dropdowns by working them as a player would. A
 * test shows markup, finds widgets through Hand, sends clicks, drags and keys, and compares text,
 * state and rectangles. Handlers write what they hear into one list, so that order, count and
 * silence can be checked together; xUnit makes a new instance for each case, so the list starts
 * empty.
 */
namespace LanternDrift.Tests;

public sealed class ControlTests : WidgetRun
{
    private readonly List<string> _heard = [];

    [Theory]
    [InlineData(true, 1, "confirm.ogg")]
    [InlineData(false, 0, "refused.ogg")]
    public void Every_tap_on_a_button_answers_with_a_sound(bool interactable, int clicks, string sound)
    {
        Show($"<button name='A' style='primary' text='Sail' interactable='{interactable}'/>");
        Hand.Find<Button>("A").Clicked += () => _heard.Add("click");
        this.Click(Hand.FindText("Sail"));
        Assert.Equal(clicks, _heard.Count);
        Assert.EndsWith(sound, Assert.Single(Mixer.Sounding).Address);
    }

    [Fact]
    public void In_a_set_the_others_go_off_first_and_the_last_one_stays_on()
    {
        Show("<row style='tabs'><toggle name='A' style='tab' on='true'/><toggle name='B' style='tab'/></row>");
        var a = Watch("A");
        var b = Watch("B");
        this.Click(b);
        this.Click(b);
        // Neither a second tap nor code can turn the last one off, and both leave the list as it
        // is.
        b.IsOn = false;
        Assert.Equal(["A False", "B True"], _heard);

        // Moves the choice to A and puts B out, with no event for either.
        a.SetSilently(true);
        Assert.Equal((true, false, 2), (a.IsOn, b.IsOn, _heard.Count));
    }

    [Fact]
    public void Toggles_that_name_their_set_may_stand_anywhere_and_all_be_off()
    {
        // The two toggles have different parents; the group attribute is what joins them.
        Show("""
            <object name="Set" always-one="false"/>
            <toggle name="A" size="50" left="0" group="#Set" on="true"/>
            <object><toggle name="B" size="50" group="#Set"/></object>
            """);
        Watch("A");
        var b = Watch("B");
        this.Click(b);
        this.Click(b);
        Assert.Equal(["A False", "B True", "B False"], _heard);
    }

    [Fact]
    public void A_slider_follows_the_pointer_to_its_ends()
    {
        Show("<slider name='A' style='slider' width='436'/>");
        var slider = Hand.Find<Slider>("A");
        slider.Changed += value => _heard.Add($"{value:0.00}");
        this.Press(slider.SceneObject);
        // The knob travels from 760 to 1160. A press in the middle gives 0.50, and 964 gives 204 /
        // 400 = 0.51; 1600 adds no event, as 1500 has reached the end already. The pointer is at
        // height 0, well off the slider, and still leads it.
        foreach (var x in new[] { 964, 1500, 1600 })
            this.MoveTo(new Vector2(x, 0));

        Assert.Equal(["0.50", "0.51", "1.00"], _heard);
        Assert.Equal(1160, RectOf("Knob").Center.X);
    }

    [Fact]
    public void A_bar_glides_to_its_value_and_takes_no_number_for_empty()
    {
        Show("<bar name='A' style='health' width='404' value='1'/>");
        var bar = Hand.Find<Slider>("A");
        // Counts as 0. The fill takes time to follow and is about halfway after 0.12 seconds.
        bar.Value = float.NaN;
        StepSeconds(0.12f);
        Assert.InRange(RectOf("Fill").Width, 150, 250);
        StepSeconds(0.15f);
        Assert.Equal((0, 0), (bar.Value, RectOf("Fill").Width));
    }

    /// <summary>
    /// The family and the e with its accent each go with one Backspace. A length of 3 counts whole
    /// characters too, so two lanterns leave room for the p alone. A single line drops the pasted
    /// line feed, and digits-only keeps just the 12 of the paste.
    /// </summary>
    [Theory]
    [InlineData("", "Marlow", "Left Left Backspace Delete", "Marw")]
    [InlineData("", "a👨‍👩‍👧e\u0301", "Backspace Backspace", "a")]
    [InlineData("", "灯笼", "Home Shift+Right Control+X End Control+V Control+V", "笼灯灯")]
    [InlineData("", "old", "Control+A Control+V", "pasted 12")]
    [InlineData("max-length='3'", "🏮🏮", "Control+V Control+V", "🏮🏮p")]
    [InlineData("digits-only='true'", "4x", "Control+V", "412")]
    [InlineData("", "", "Backspace Delete Left Right Control+X", "")]
    public void A_field_edits_whole_characters(string attributes, string typed, string keys, string text)
    {
        Show($"<field name='A' style='field' {attributes}/>");
        Clipboard.Text = "pasted\n 12";
        this.Click("A");
        this.Type(typed);
        foreach (var chord in keys.Split(' '))
            this.PressKeys([.. chord.Split('+').Select(Enum.Parse<Key>)]);

        Assert.Equal(text, Hand.Find<TextField>("A").Text);
    }

    [Fact]
    public void A_field_keeps_its_caret_in_sight_and_stops_listening_after_a_press_elsewhere()
    {
        Show("<field name='A' style='field' hint='Name'/>");
        var field = Hand.Find<TextField>("A");
        field.Changed += _heard.Add;
        field.EditEnded += _ => _heard.Add("ended");
        this.Click(field);
        this.Type(new string('w', 40));
        // Forty letters are wider than the window, so the text has to move for the caret to stay
        // near the right edge.
        Assert.InRange(RectOf("Caret").Right, RectOf("Window").Right - 8, RectOf("Window").Right);
        Assert.DoesNotContain("Name", Hand.Texts());

        this.Click(Vector2.One);
        this.Type("x");
        field.SetSilently("");
        // The forty letters make one change; the x comes after the end of editing, and the silent
        // change raises no event.
        Assert.Equal([new string('w', 40), "ended"], _heard);
    }

    /// <summary>
    /// In the second case Up keeps the column: 22|22 loses a 2, which leaves the caret in column 1,
    /// and Up leads to 1|1. In the fourth, the third Up and the third Shift+Down find no further
    /// row and leave the caret where it is, so the selection runs from behind the first 1 to
    /// between the two 3s.
    /// </summary>
    [Theory]
    [InlineData("ab", "Enter Control+V", "ab\npasted\n 12")]
    [InlineData("11\n2222\n33", "Up Backspace Up Backspace", "1\n222\n33")]
    [InlineData("11\n2222\n33", "Up Home Delete End Delete", "11\n22233")]
    [InlineData("11\n2222\n33", "Up Up Up Left Shift+Down Shift+Down Shift+Down Backspace", "13")]
    [InlineData("", "Up Down Home End Enter", "\n")]
    public void A_field_of_several_lines_keeps_line_feeds_and_moves_by_rows(string typed, string keys, string text)
    {
        Show("<field name='A' style='lines'/>");
        var field = Hand.Find<TextField>("A");
        field.Submitted += _heard.Add;
        Clipboard.Text = "pasted\r\n 12";
        this.Click(field);
        this.Type(typed);
        foreach (var chord in keys.Split(' '))
            this.PressKeys([.. chord.Split('+').Select(Enum.Parse<Key>)]);

        Assert.Equal(text, field.Text);
        Assert.Empty(_heard);
    }

    [Fact]
    public void A_field_of_several_lines_follows_its_caret_down_and_takes_a_click_on_the_row_that_shows()
    {
        Show("<field name='A' style='lines'/>");
        this.Click("A");
        this.Type(string.Join('\n', Enumerable.Range(0, 10)));
        var caret = RectOf("Caret");
        // Heights grow upwards, so this is the window's lower edge.
        Assert.InRange(caret.Y, RectOf("Window").Y, RectOf("Window").Y + 8);

        StepSeconds(1);
        // Two rows of 36 above the 9 is the 7, and a click past its end puts the caret there.
        this.Click(caret.Center + new Vector2(100, 72));
        this.Type("!");
        Assert.EndsWith("6\n7!\n8\n9", Hand.Find<TextField>("A").Text);
    }

    [Theory]
    [InlineData("top='0'")]
    [InlineData("bottom='0'")]
    public void A_dropdown_opens_on_the_screen_above_later_widgets_and_outside_its_mask(string edge)
    {
        Show($"""
            <object height="64" {edge} clip="0"><dropdown name="A" style="dropdown" entries="One Two Three"/></object>
            <button name="Cover" margin="0 64"/>
            """);
        var dropdown = Hand.Find<Dropdown>("A");
        dropdown.Changed += index => _heard.Add($"{index}");
        Hand.Find<Button>("Cover").Clicked += () => _heard.Add("cover");

        this.Click(dropdown);
        // The list opens beyond the mask, which is 64 high, and over Cover; the tap has to reach
        // the entry and not the button.
        this.Click(Hand.FindText("Three"));
        this.Click(dropdown);
        // A tap outside closes the list and is used up by that, so Cover hears nothing.
        this.Click(new Vector2(100, 540));
        Assert.Equal(["2"], _heard);
        Assert.Equal(["Three"], Hand.Texts());
    }

    [Fact]
    public void A_long_dropdown_opens_at_its_chosen_entry()
    {
        Show("<dropdown name='A' style='dropdown'/>");
        var dropdown = Hand.Find<Dropdown>("A");
        dropdown.SetEntries(Enumerable.Range(0, 40).Select(index => $"Stage {index}"));
        dropdown.SetSilently(30);
        // Opens with the chosen Stage 30 in view, so Stage 32 can be tapped without scrolling.
        this.Click(dropdown);
        this.Click(Hand.FindText("Stage 32"));
        Assert.Equal(32, dropdown.Index);
    }

    /// <summary>
    /// Listens from after Show, so a state set in the markup is not heard.
    /// </summary>
    private Toggle Watch(string name)
    {
        var toggle = Hand.Find<Toggle>(name);
        toggle.Changed += on => _heard.Add($"{name} {on}");
        return toggle;
    }
}
