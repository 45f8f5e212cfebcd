/*
 * Drives scroll views and recycling lists with simulated drags, wheel turns and presses, then
 * compares the offsets, window rectangles and filled entries that follow. ShowView and ShowList
 * build boxes of 400 by 400, while two tests write their own markup. VerticalPosition runs from 1
 * at the top to 0 at the bottom, whereas Offset.Y is 0 at the top and grows downwards. ShowList's
 * fill adds its index to _filled, so a test that looks at later fills must clear that list first.
 */
namespace LanternDrift.Tests;

public sealed class ScrollingTests : WidgetRun
{
    private readonly List<int> _filled = [];

    [Fact]
    public void Content_coasts_after_a_drag_and_springs_back_from_beyond_its_end()
    {
        var view = ShowView(contentHeight: 5000);
        this.Drag(view.SceneObject, new Vector2(50, 120));
        Assert.InRange(view.Offset.Y, 120, 150);
        StepSeconds(3);
        Assert.InRange(view.Offset.Y, 200, 1000);
        Assert.Equal(0, view.Offset.X);

        view.VerticalPosition = 1;
        // From the top, a pull of 150 the wrong way moves the content by 100 at most, and after
        // the release its top edge returns to the view's.
        this.Drag(view.SceneObject, new Vector2(0, -150));
        Assert.InRange(view.Offset.Y, -100, -10);
        StepSeconds(1);
        Assert.Equal(RectOf("View").Top, RectOf("Content").Top, 0.01f);
    }

    [Fact]
    public void The_wheel_and_the_bar_reach_both_ends()
    {
        var view = ShowView(contentHeight: 1000);
        this.Scroll(view.SceneObject, notches: 50);
        Assert.Equal(0, view.VerticalPosition, 0.001f);
        Assert.Equal(RectOf("View").Y, RectOf("Content").Y, 0.01f);
        Assert.Equal(RectOf("View").Y, RectOf("Thumb").Y, 0.01f);

        // Reaching 0.5 after 120 means 240 of travel, which fits a thumb of 400 × 400 / 1000 = 160
        // on a bar of 400.
        this.Drag(Hand.Find("Thumb"), new Vector2(0, 120));
        Assert.Equal(0.5f, view.VerticalPosition, 0.001f);

        view.VerticalBar!.Value = 1;
        Assert.Equal(0, view.Offset.Y, 0.001f);
    }

    [Fact]
    public void A_press_stops_what_the_wheel_has_set_going()
    {
        var view = ShowView(contentHeight: 5000);
        Input.MovePointer(Hand.MiddleOf(view.SceneObject));
        Input.TurnWheel(new Vector2(0, -5));
        Step(2);
        this.Press(view.SceneObject);
        var pressedAt = view.Offset.Y;
        StepSeconds(0.5f);
        Assert.Equal(pressedAt, view.Offset.Y);
    }

    [Fact]
    public void Content_that_fits_stays_at_its_start_without_a_bar()
    {
        var view = ShowView(contentHeight: 100);
        // With nothing to scroll, the position set here isn't kept: it reads 1 again.
        view.VerticalPosition = 0;
        this.Scroll(view.SceneObject, notches: 3);
        Assert.Equal((1, RectOf("View").Top), (view.VerticalPosition, RectOf("Content").Top));
        Assert.Null(Input.HitAt(RectOf("Bar").Center));
    }

    [Fact]
    public void A_row_that_scrolls_sideways_is_as_long_as_its_texts_need()
    {
        Show("<scroll name='View' style='scrolls-across' size='100'><row><text text='灯笼漂流在'/><text name='Last' text='雾海之上啊'/></row></scroll>");
        Hand.Find<ScrollView>("View").HorizontalPosition = 1;
        // Horizontally, 1 is the far end: 890 + 120 = 1010 is also the view's right edge, 960 +
        // 50.
        AssertNear(new Rect(890, 554, 120, 36), RectOf("Last"));
    }

    [Fact]
    public void A_long_list_has_only_the_cells_in_sight_and_fills_each_as_it_comes()
    {
        var list = ShowList("height='90'", count: 1000);
        // Cells of 90 with gaps of 10 start every 100, so cell 4 would start at 400, just out of
        // sight.
        Assert.Equal([0, 1, 2, 3], _filled);

        _filled.Clear();
        this.Scroll(list.SceneObject, notches: 1);
        Assert.Equal([4, 5], _filled);

        list.VerticalPosition = 0;
        Step();
        // The last offset is 1000 × 100 - 10 - 400 = 99590, exactly where cell 995 ends. Sorting
        // makes the order of the reused cells irrelevant.
        Assert.Equal(["996", "997", "998", "999"], Hand.Texts().Order());
        Assert.Equal(RectOf("List").Y, list.CellAt(999)!.Get<Box>()!.ScreenRect.Y, 0.1f);
        Assert.InRange(list.Content.SceneObject.Children.Count, 4, 5);
    }

    [Fact]
    public void A_new_count_keeps_the_position_as_far_as_the_list_reaches_and_each_entry_in_its_cell()
    {
        var list = ShowList("height='90'", count: 100);
        list.ScrollTo(50);
        var cell = list.CellAt(52);
        // The offset of 5000 must stay, not its share of the length, which would land near 10214,
        // at entry 102.
        list.Count = 200;
        Assert.Equal(["50", "51", "52", "53"], Hand.Texts().Order());
        Assert.Same(cell, list.CellAt(52));

        list.Count = 2;
        Assert.Equal(["0", "1"], Hand.Texts().Order());
        list.Count = 0;
        Assert.Empty(Hand.Texts());
    }

    [Fact]
    public void Indices_outside_the_list_or_out_of_sight_are_ignored()
    {
        var list = ShowList("height='90'", count: 100);
        _filled.Clear();
        // Only 2 is among the cells in sight, 0 to 3.
        foreach (var index in new[] { -1, 2, 50, 100 })
            list.Refresh(index);

        foreach (var index in new[] { -1, 100 })
            list.ScrollTo(index);

        Assert.Equal([2], _filled);
    }

    [Fact]
    public void A_grid_takes_as_many_columns_as_its_width_allows()
    {
        var list = ShowList("size='90'", count: 100);
        // A width of 400 holds (400 + 10) / 100, so four columns, and entry 5 is in row 1, column
        // 1, counted from 0. A width of 200 holds two, which moves it to row 2.
        AssertNear(new Rect(860, 550, 90, 90), list.CellAt(5)!.Get<Box>()!.ScreenRect);

        list.Box.Width = 200;
        Step();
        AssertNear(new Rect(960, 450, 90, 90), list.CellAt(5)!.Get<Box>()!.ScreenRect);
    }

    [Fact]
    public void A_hidden_list_is_filled_when_it_shows()
    {
        var list = Show("<list size='400' active='false'><text height='100'/></list>")
            .GetInChildren<RecyclingList>(includeInactive: true)!;
        list.SetFill<Label>((label, index) => label.Text = $"{index}");
        list.Count = 20;
        // The list is still inactive, so it has to remember the count and the target until it
        // shows.
        list.ScrollTo(10);
        list.SceneObject.Active = true;
        Step();
        Assert.Equal(["10", "11", "12", "13"], Hand.Texts().Order());
    }

    private ScrollView ShowView(int contentHeight)
    {
        Show($"<scroll name='View' style='scrolls' size='400'><shape name='Content' height='{contentHeight}'/></scroll>");
        return Hand.Find<ScrollView>("View");
    }

    private RecyclingList ShowList(string cell, int count)
    {
        Show($"<list name='List' style='scrolls' size='400' gap='10'><text {cell}/></list>");
        var list = Hand.Find<RecyclingList>("List");
        list.SetFill<Label>((label, index) =>
        {
            label.Text = $"{index}";
            _filled.Add(index);
        });
        list.Count = count;
        Step();
        return list;
    }
}
