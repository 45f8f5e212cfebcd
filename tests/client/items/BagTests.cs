using LanternDrift.Server;
using static LanternDrift.Tests.Draws;

namespace LanternDrift.Tests;

public sealed class BagTests : IDisposable
{
    private const int Gold = AttributeIds.Gold;
    private const int Merit = 1051;
    private const int Flask = 2003;
    private const int Ingot = 2013;
    private const int FarMaterial = 2113;
    private const int Chest = 2202;
    private const int Chests = 300;

    private readonly TestGame _game = new TestGame(FirstState.Beginning, prepare: Pack).EnterLobby();

    public BagTests() => _game.Choose("ButtonBag");

    private static RecyclingList Grid => Hand.Find<RecyclingList>("Grid");

    private static List<int> Listed =>
        [.. Enumerable.Range(0, Grid.Count).Select(i => (int)Grid.CellAt(i)!.Get<UICellItemList>()!._itemBaseId)];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_bag_sorts_both_ways_and_a_tab_without_items_describes_none()
    {
        Hand.Find<Dropdown>("SortChoice").Index = (int)GlobalEnum.eSortByItem.Rare;
        Assert.Equal([FarMaterial, Chest, Flask, Ingot, Merit], Listed);
        _game.Click("SortDirection");
        Assert.Equal([Merit, Ingot, Flask, Chest, FarMaterial], Listed);

        _game.Click("TabGrowth");
        Assert.Equal([Ingot, Flask, FarMaterial], Listed);
        Assert.Equal(NameOf(Ingot), TextsOf("Side/ItemInfo")[0]);

        foreach (var item in new[] { Merit, Chest })
            _game.Faults.Push(new ItemDel_PC { ItemGuid = StackOf(item).ItemGuid });

        _game.Settle();
        _game.Choose("TabResources");
        Assert.Equal(["Choose an item"], TextsOf("Side"));
        Assert.Equal(["Nothing here yet"], TextsOf("Rows"));
    }

    [Fact]
    public void Any_amount_can_be_used_and_gives_what_the_dialog_promised()
    {
        var goldBefore = LogicItem.Instance.DataMgr.GetAmountByBaseId(Gold);
        Choose(Chest);
        _game.Choose("ButtonUse");
        Enter("25");
        _game.Click("ButtonLess");
        var promised = TextsOf("Yield")[1..];

        _game.Click("ButtonConfirm");

        Assert.Equal([$"Rewards | {string.Join(" | ", promised)} | Go on"], _game.ClosePopups());
        Assert.Equal(promised[0], $"{LogicItem.Instance.DataMgr.GetAmountByBaseId(Gold) - goldBefore}");
        Assert.Contains($"{Chests - 24}", TextsOf("Grid"));

        _game.Choose("ButtonUse");
        _game.Click("ButtonMax");
        _game.Click("ButtonMore");
        _game.Click("ButtonConfirm");
        _game.ClosePopups();

        Assert.DoesNotContain(Chest, Listed);
        Assert.Equal(["Choose an item"], TextsOf("Side"));
    }

    [Fact]
    public void The_amount_stays_between_one_and_the_stack_and_a_stack_that_has_shrunk_is_not_used()
    {
        var field = () => Hand.Find<TextField>("UIItemUse/Count").Text;
        Choose(Chest);
        _game.Choose("ButtonUse");

        Enter("0");
        _game.Click("ButtonLess");
        Assert.Equal("1", field());
        _game.Press(Hand.Find("ButtonMore"));
        _game.StepSeconds(1);
        _game.Release();
        Assert.Equal("3", field());
        Enter("9999");
        Assert.Equal($"{Chests}", field());

        var shrunk = StackOf(Chest).Clone();
        shrunk.Amount--;
        _game.Faults.Push(new ItemUpdate_PC { Item = shrunk });
        _game.Settle();
        _game.Choose("ButtonConfirm");
        Assert.Empty(_game.Sent<ItemUse_CS>());

        _game.ExpectError("Proto error");
        _game.Faults.Refuse(eMsgID.eMsg_ItemUse_CS, eErrCode.eErrCode_Param);
        _game.Click("ButtonMin");
        _game.Click("ButtonConfirm");
        _game.ConfirmHint("ProcessItemUseSc fail error:Param");
    }

    [Fact]
    public void The_chosen_stack_is_described_as_it_is_now_and_merit_lasts_as_long_as_the_days_tasks()
    {
        var merit = StackOf(Merit).Clone();
        merit.Amount = 77;
        Choose(Merit);

        _game.Faults.Push(new ItemUpdate_PC { Item = merit });
        _game.Pass(3 * 3600);
        Assert.Contains("Owned: 77", TextsOf("Side"));
        Assert.DoesNotContain("Use", TextsOf("Side"));
        var timeLeft = Hand.Find<Label>("ItemInfo/Time").Text;

        _game.Choose("ButtonBack", "ButtonTasks");
        Assert.Equal(Hand.Find<Label>("Countdown").Text, timeLeft);
    }

    [Fact]
    public void The_way_to_a_place_that_is_closed_says_what_opens_it()
    {
        var condition = GameDataManager.GetData<CDatasetItemData>(FarMaterial)!.Value.AccessUnlock;
        Choose(FarMaterial);

        _game.Choose("ButtonFind");

        var unlock = GameDataManager.GetData<CDatasetUnlockData>(condition)!.Value;
        Assert.Contains(UITools.GetLocalizeText(unlock.Name), Hand.Texts());
        Assert.True(UIManager.IsOpen<UIItemList>());
    }

    private static void Pack(SavedPlayer player)
    {
        player.Bag.Clear();
        foreach (var item in new[] { Flask, Merit, Ingot, FarMaterial, Chest })
            player.SetAmount(item, item == Chest ? Chests : 5);
    }

    private static ItemObj StackOf(int item) => LogicItem.Instance.DataMgr.All.First(stack => stack.ItemId == item);

    private void Choose(int item)
    {
        _game.Click(Grid.CellAt(Listed.IndexOf(item))!);
        _game.Settle();
    }

    private void Enter(string amount)
    {
        _game.Click("UIItemUse/Count");
        _game.Type(amount);
    }
}
