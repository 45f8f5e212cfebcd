/*
 * Reads the stage map back from the screen and compares it with the data tables, the server's
 * state and the expected pages. Graph gives one sign per leg: "#" is travelled, "O" chosen, "o"
 * open to choose, "x" passed by and "." not reached. Sweep completes a leg without a battle, which
 * is how the tests move a run forward. Leg ids are the stage id followed by two digits, so 10304
 * is the fourth leg of stage 103.
 */
using static LanternDrift.Tests.Voyages;

namespace LanternDrift.Tests;

/// <summary>What the stage map shows: graphs, pages and rewards.</summary>
public sealed class StageMapTests
{
    [Fact]
    public void Every_stage_shows_all_its_nodes_and_links_and_a_first_leg_that_can_be_reached()
    {
        using var game = After([.. NormalStory, 301]);
        foreach (var id in GameDataManager.GetTableIntIDs<CDatasetStageData>()!)
        {
            var stage = GameDataManager.GetData<CDatasetStageData>(id)!.Value;
            var rows = GameDataManager.GetTableIntIDs<CDatasetStage_mapData>()!
                .Select(row => GameDataManager.GetData<CDatasetStage_mapData>(row)!.Value)
                .Where(row => row.Group == stage.Map).ToList();
            game.OnMapOf(id).Click($"NodeButton_{id}01");

            AssertStage(id);
            Assert.True(Hand.Find<Box>($"NodeButton_{id}01").ScreenRect.X >= 0, $"The first island of {id} is cut.");
            // A stage of four legs must read "O...", with the first chosen and the rest still out
            // of reach.
            Assert.Equal("O".PadRight(rows.Count, '.'), Graph());
            var links = Scenes.FindAll<UISectionItem>().Sum(node => node._LineRoot.SceneObject.Children.Count);
            // Every entry in NextNode must be drawn as one link, so the sums over table and screen
            // agree.
            Assert.Equal(rows.Sum(row => row.NextNode.Count), links);
            // A first reward is offered only while the stage is uncleared. Those up to 105, and
            // 301, were cleared at the start.
            Assert.Equal(id is > 105 and not 301, Shows("ButtonFirstReward"));
            // Each node must be open to a tap, so none may lie beneath another element.
            Assert.All(Scenes.FindAll<UISectionItem>(), node => Assert.True(Hand.CanReach(Hand.Find($"NodeButton_{node._NodeID}"))));

            // A conversation needs no help, and leaves the place to the stage's own words.
            Assert.NotEqual(Shows("Talk"), Shows("HelpfulElements"));
            Assert.Equal(Shows("Talk"), Shows("StageText"));
        }
    }

    /// <summary>
    /// Taking leg 2 passes leg 3 by, and the other way round. Both ways end at the fourth leg,
    /// which becomes the chosen one without a tap.
    /// </summary>
    [Theory]
    [InlineData(2, "##x.")]
    [InlineData(3, "#x#.")]
    public void At_a_fork_the_player_chooses_and_where_the_ways_join_the_leg_is_chosen_for_them(int way, string afterwards)
    {
        using var game = After([101, 102, 103]).OnMapOf(103);
        game.Sweep();
        Assert.Equal("#oo.", Graph());
        // With two legs open and none chosen there is nothing to start, and nothing is locked
        // either, so both the button and the reason are hidden.
        Assert.False(Shows("ButtonSetOut") || Shows("Unlock"));

        game.Choose($"NodeButton_1030{way}");
        Assert.Equal(Text($"section_1030{way}_name"), Hand.Find<Label>("LegName").Text);
        game.Sweep();
        Assert.Equal(afterwards[..3] + "O", Graph());

        // As it would stand if a shorter path had found it first.
        var join = Hand.Find<UISectionItem>("NodeItem_10304");
        join._Level = 2;
        join.UpdateState();
        Assert.Equal(UISectionItem.Status.eOpen, join._Status);
    }

    [Fact]
    public void A_long_stage_names_a_drawn_leg_only_in_a_run_and_scrolls_to_where_the_player_is()
    {
        using var game = After(NormalStory).OnMapOf(105);
        Assert.Contains(Text("ui_general_23"), Hand.Texts());

        // Leg 3 is left out because the player takes 2 at the fork. It stays "x" in the final
        // graph, where 7 is the chosen leg.
        foreach (var order in new[] { 1, 2, 4, 5, 6 })
        {
            game.Choose($"NodeButton_1050{order}");
            if (order == 5) AssertDrawnLegHasOneName(game);
            game.Sweep();
        }

        Assert.DoesNotContain(Text("ui_general_23"), Hand.Texts());
        Assert.Equal("##x###O", Graph());

        // From the first to the sixth, and not from the leg that was passed by.
        var travelled = Scenes.Roots.SelectMany(root => root.Tree()).Count(each => each.Name == "WayTravelled" && each.IsActiveInHierarchy);
        // The five travelled legs 1, 2, 4, 5 and 6 form one chain, which has four links.
        Assert.Equal(4, travelled);
        // Nothing is scrolled by hand before this click, so it relies on the map having moved to
        // the seventh leg.
        game.Click("NodeButton_10507");
    }

    /// <summary>
    /// Expects a run whose drawn leg is chosen, and checks that the map, the rewards and the lobby
    /// all give it the same name. It ends by opening the map again, because the caller goes on
    /// sweeping from there.
    /// </summary>
    private static void AssertDrawnLegHasOneName(TestGame game)
    {
        var name = Hand.Find<Label>("LegName").Text;
        game.Choose("ButtonRewards");
        Assert.Contains(name, Hand.Find("Likely").GetAllInChildren<Label>().Select(label => label.Text));

        game.Escape();
        game.Escape();
        Assert.Contains(name, Hand.Texts());
        game.Choose("ButtonExpedition");
    }

    [Fact]
    public void The_arrows_turn_the_pages_up_to_both_ends_and_a_locked_stage_says_what_opens_it()
    {
        using var game = After([101]);
        game.Choose("ButtonExpedition");
        AssertStage(102);

        game.Click("ButtonPrevious");
        game.Step(3);
        var pages = Hand.Find("UISection/Pages").Children.Where(page => page.Active).Select(page => page.Get<Box>()!.X).ToList();
        // Three frames into the turn both pages are active, one still right of the centre and one
        // left of it, while input is locked.
        Assert.True(UIScreenBlock.IsLock() && pages is [> 0, < 0]);
        game.Rest();
        Assert.False(Shows("ButtonPrevious"));

        // Four steps lead from 101 to 105, the last page. Its seven legs are all out of reach, and
        // the reason names the stage before it.
        for (var i = 0; i < 4; i++)
            game.Choose("ButtonNext");

        Assert.Equal(".......", Graph());
        Assert.Equal(Text("ui_section_6", Text("stage_104_name")), Hand.Find<Label>("Unlock").Text);
        Assert.False(Shows("ButtonNext") || Shows("ButtonSetOut"));
    }

    [Fact]
    public void A_map_that_closes_while_its_page_turns_leaves_no_lock()
    {
        using var game = After([101]).OnMapOf(101);
        game.Click("ButtonNext");
        // Closing cuts the turn short, so the lock has to be released by the closing itself.
        UIManager.CloseUIPanel<UISection>();
        game.Step(2);
        Assert.False(UIScreenBlock.IsLock());
    }

    [Fact]
    public void The_hard_story_says_what_opens_it_until_it_is_open_and_is_then_remembered()
    {
        // The first game is disposed before the second begins, since both would use the same
        // static panels.
        using (var early = After([101]).OnMapOf(101))
        {
            early.Choose("ButtonHard");
            Assert.Contains(Text("ui_section_6", Text("stage_105_name")), Hand.Texts());
            AssertStage(101);
        }

        using var game = After([.. NormalStory, 201]).OnMapOf(101);
        game.Choose("ButtonHard");
        game.Escape();
        Assert.Contains(Text("section_20201_name"), Hand.Texts());
        game.Choose("ButtonExpedition");
        AssertStage(202);

        // Returning to the normal story leads to its last stage, 105, and not to 101, where the
        // player left it.
        game.Choose("ButtonNormal");
        AssertStage(105);
    }

    [Fact]
    public void An_unknown_story_block_is_fetched_with_the_other_and_a_refusal_is_told()
    {
        using var game = After([101]);
        var before = game.Sent<Stage_GetInfo_CS>().Count;
        LogicWorld.Instance.RemoveInfo(2001);
        game.OnMapOf(201);
        // Both story blocks are asked for, 1001 first, although only 2001 was forgotten.
        Assert.Equal([1001u, 2001], game.Sent<Stage_GetInfo_CS>().Skip(before).Select(sent => sent.BlockId));

        game.ExpectError("Proto error");
        game.Faults.Refuse(eMsgID.eMsg_Stage_GetInfo_CS, eErrCode.eErrCode_Fail);
        UISection.OpenStage(301);
        game.ConfirmHint("fail error");
        // After the refusal the map stays on the stage it showed before.
        AssertStage(201);
        Assert.False(UIScreenBlock.IsLock());
    }

    [Fact]
    public void The_rewards_open_on_the_page_that_was_asked_for_and_the_back_key_closes_only_them()
    {
        using var game = After([101]).OnMapOf(102);
        game.Choose("ButtonFirstReward");
        Assert.True(Shows("First") && Hand.Find<Toggle>("TabFirst").IsOn && !Shows("Likely"));

        // The first leg is a conversation, which brings nothing.
        game.Choose("TabLikely");
        var page = Hand.Find<ScrollView>("Likely").Content.SceneObject;
        // Two groups with a rule between them: the conversation at the start is left out entirely
        // and gets no empty heading.
        Assert.Equal(["Heading", "Items", "Rule", "Heading", "Items"], page.Children.Select(child => child.Name));
        Assert.False(Shows("First") || Hand.Find<Toggle>("TabFirst").IsOn);

        game.Escape();
        Assert.True(UIManager.IsOpen<UISection>() && !Shows("StageRewards"));
        game.Choose("ButtonRewards");
        // Opening the rewards again must refill the page and not add to it, so there are still
        // five children.
        Assert.Equal(5, page.Children.Count);
    }

    [Fact]
    public void An_item_that_two_drop_groups_display_gets_one_icon_with_the_sum()
    {
        using var game = After([101]).OnMapOf(102);
        game.Choose("ButtonRewards");
        var group = GameDataManager.GetData<CDatasetDrop_groupData>(1013)!.Value;
        var shelf = new SceneObject("Shelf");

        // The group is given twice with an unknown id between. The unknown one is skipped and the
        // amounts are added, so an item shown as 3 gets a single icon with 6.
        UISection.AddDropGroupItem(Hand.Find("Likely/ItemIcon"), shelf, [group.ID, 999_999, group.ID]);

        var icons = shelf.GetAllInChildren<UIItemIcon>().Select(icon => ((int)icon.BaseId, (int)icon.Amount));
        Assert.Equal(group.ShowItem.Zip(group.ShowItemCount, (id, count) => (id, 2 * count)), icons);
    }

    [Fact]
    public void The_log_opens_once_the_block_has_brought_something()
    {
        using var game = After([301]).OnMapOf(301);
        game.Choose("ButtonLog");
        // Before anything was gained, the button opens nothing and carries no mark.
        Assert.False(Shows("RewardLog") || Hand.Find<Image>("ButtonLog/Mark").Enabled);

        game.Sweep();
        game.Choose("ButtonLog");
        var icons = Hand.Find("Gained").GetAllInChildren<UIItemIcon>().Select(icon => ((int)icon.BaseId, (long)icon.Amount));
        // The server's own log is the measure: the same items, amounts and order.
        Assert.Equal(game.Server.Player.Blocks[3001].RewardLog.Select(reward => (reward.ItemId, (long)reward.Amount)), icons);
        Assert.True(Hand.Find<Image>("ButtonLog/Mark").Enabled);
    }

    [Fact]
    public void The_developers_list_jumps_to_a_stage()
    {
        using var game = After([101]);
        // The flag is static, so it has to be set before the map opens and is shared by all maps.
        UISection._EnableFastToStage = true;
        game.OnMapOf(102).Choose("UISection/StageList");
        game.Click(Hand.FindText(Text("stage_104_name")));
        game.Rest();
        AssertStage(104);
    }

    /// <summary>
    /// The expected widths are 1, 2 and 5 times 46 and stay below the distance, so a link never
    /// stops within a dot or reaches into the next node.
    /// </summary>
    [Theory]
    [InlineData(115, 46)]
    [InlineData(161, 92)]
    [InlineData(440, 230)]
    public void A_link_ends_after_a_whole_dot(float distance, float width) => Assert.Equal(width, UISection.LinkWidth(distance));
}
