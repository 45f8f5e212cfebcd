namespace LanternDrift.Tests;

public sealed class ItemCellTests : IDisposable
{
    private const uint Flask = 2003;
    private const uint Chest = 2202;
    private const uint NoSuchItem = 999_999;

    private readonly UIRun _run = UIRun.WithGameContent();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_cell_ends_on_the_last_item_that_has_a_row_and_a_tap_describes_it()
    {
        var cell = Show<UIItemIcon>("ItemIcon");

        cell.SetData(Flask);
        cell.SetData(new ItemAmount(Chest, 12));
        cell.SetData(NoSuchItem);
        _run.Settle();

        Assert.Equal(PictureAt("Icon/Item/IC_2202.png"), Hand.Find<Image>("Inside/Icon").Picture);
        Assert.Equal(PictureAt("Icon/UI/item_base_purple.png"), Hand.Find<Image>("Button/Frame").Picture);
        Assert.Equal(["12"], Hand.Texts());

        _run.Click("Button");
        _run.Settle();
        Assert.Contains("Sea chest", Hand.Texts());
    }

    [Fact]
    public void Picking_moves_units_from_the_stack_by_tap_and_hold_until_the_owner_refuses()
    {
        List<uint> told = [];
        var cell = Show<UIAddItemIcon>("AddItemIcon");
        cell.SetData(Flask);
        cell.Amount = 9;
        cell.DoCheckSelectValid = (_, count) => count <= 3;
        cell.DoOnSelectChange = (_, count) => told.Add(count);

        _run.Click("ItemIcon/Button");
        _run.Press(Hand.Find("ItemIcon/Button"));
        _run.StepSeconds(2);
        _run.Release();
        Assert.Equal((6u, 3u), (cell.Amount, cell.SelectAmount));

        _run.Press(Hand.Find("ButtonLess"));
        _run.StepSeconds(2);
        _run.Release();
        Assert.Equal((9u, 0u), (cell.Amount, cell.SelectAmount));

        _run.Click("ItemIcon/Button");
        _run.Click("ButtonLess");
        _run.Click("ItemIcon/Button");
        cell.ResetAmount();
        _run.Click("ItemIcon/Button");
        Assert.Equal([1, 2, 3, 2, 1, 0, 1, 0, 1], told);
        Assert.Equal(["0"], Hand.Texts());
        Assert.False(UIManager.IsOpen<UIItemTip>());
    }

    [Theory]
    [InlineData(3, "<color=#FFFFFF>3</color>/3", true)]
    [InlineData(2, "<color=#FF0000>2</color>/3", false)]
    public void A_cost_turns_red_when_it_falls_short(uint own, string text, bool isEnough)
    {
        var cell = Show<UINeedItemIcon>("NeedItemIcon");

        cell.OwnAmount = own;
        cell.NeedAmount = 3;

        Assert.Equal(text, Hand.Find<Label>("OwnAndNeed").Text);
        Assert.Equal(isEnough, cell.IsEnough);
    }

    private static Picture PictureAt(string address) => Assets.Get<Picture>($"AddressableBundle/{address}");

    private T Show<T>(string include) where T : Component =>
        _run.Show($"<include src='AddressableBundle/UI/Common/{include}.include'/>").Get<T>()!;
}
