using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Tests;

public sealed class RewardPopupTests : IDisposable
{
    private const uint Gold = AttributeIds.Gold;
    private const uint Flask = 2003;
    private const uint Ilvane = 7104;
    private const uint IlvanesShard = 6104;
    private const uint Tibba = 7105;
    private const uint RimeOar = 11002;
    private const string Title = "ui_general_24";

    private readonly TestGame _game = new TestGame().LogIn();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Equal_rewards_share_a_cell_and_a_known_keeper_shows_as_shards()
    {
        ItemEx[] rewards =
        [
            new() { Id = Gold, Num = 50 }, new() { Id = Flask, Num = 10, Multi = 3 }, new() { Id = Gold, Num = 70 },
            new() { Id = Ilvane, Num = 1, Multi = 2, ResolveItems = new() { Id = IlvanesShard, Num = 20 } },
        ];

        UIReward.ShowReward([(int)Flask], [999], Title);
        _game.StepSeconds(1);
        UIReward.ShowReward(rewards, Title);
        _game.StepSeconds(1);

        Assert.Equal([new(Gold, 120), new(Flask, 30), new ItemAmount(IlvanesShard, 20)], CellsIn("Cells"));
        _game.Click(Hand.FindText("30"));
        _game.StepUntil(UIManager.IsOpen<UIItemTip>);
    }

    [Theory]
    [InlineData(8, "Cells")]
    [InlineData(9, "ManyCells")]
    public void A_preview_lists_the_drop_group_unsummed_and_scrolls_beyond_eight(int cells, string container)
    {
        var dropped = ItemAmount.InDropGroup(4).ToList();
        var fixedOnes = Enumerable.Repeat((int)Gold, cells);

        UIRewardReview.ShowReward(0, [.. fixedOnes, (int)Flask], fixedOnes, Title);
        _game.StepSeconds(1);
        Assert.Equal(Enumerable.Repeat(new ItemAmount(Gold, Gold), cells), CellsIn(container));

        UIRewardReview.ShowReward(4, [(int)Gold], [5], Title);
        _game.StepSeconds(1);
        Assert.NotEmpty(dropped);
        Assert.Equal([.. dropped, new ItemAmount(Gold, 5)], CellsIn("UIRewardReview"));
    }

    [Fact]
    public void A_level_that_a_battle_brings_is_told_after_the_story_that_follows_it()
    {
        const int storyAfterBattle = 2;
        var wasSeenBefore = false;

        UILevelUp.Open(UILevelUp.eLevelUpType.PlayerLevel, 1, 2, 0);
        UIDialogue.OpenDialogue(storyAfterBattle, false, null);
        _game.StepUntil(() =>
        {
            wasSeenBefore |= TellsOfLevel();
            return UIManager.IsOpen<UIDialogue>();
        });
        Assert.False(wasSeenBefore);

        UIDialogue.CloseDialogue();
        _game.StepUntil(TellsOfLevel);

        static bool TellsOfLevel() => Hand.Texts().Contains(UITools.GetLocalizeText("ui_levelup_1"));
    }

    [Fact]
    public void The_popup_closes_once_and_a_reward_that_comes_while_it_closes_is_still_shown()
    {
        var exits = 0;
        UIReward.ShowReward([(int)Gold], [1], Title);
        _game.StepSeconds(1);
        UIManager.GetUIPanel<UIReward>()!._onExit += () => exits++;

        _game.PressKeys(Key.Space);
        _game.PressKeys(Key.Escape);
        UIReward.ShowReward([(int)Gold], [2], Title);

        Assert.Equal(["Rewards | 2 | Go on"], _game.ClosePopups());
        Assert.Equal(1, exits);
    }

    [Fact]
    public void New_keepers_are_presented_one_by_one_before_the_list_of_rewards()
    {
        ItemEx[] rewards =
        [
            new() { Id = Ilvane, Num = 1, IsNew = true }, new() { Id = RimeOar, Num = 1, IsNew = true },
            new() { Id = Ilvane, Num = 1, ResolveItems = new() { Id = IlvanesShard, Num = 20 } },
            new() { Id = 999_999, Num = 1, IsNew = true }, new() { Id = Tibba, Num = 1 },
        ];

        UIItemShow.Show(rewards, onlyNew: true, eItemTransformType.Actor);
        UIReward.ShowReward(rewards[..1], Title);

        Assert.Equal(["New | Ilvane | Skip | Next", "Tibba | Skip | Next", "Rewards | 1 | Go on"], _game.ClosePopups());
    }

    [Fact]
    public void A_keeper_whose_art_arrives_late_doesnt_stand_in_for_the_next_find()
    {
        UIItemShow.Show([(int)Flask], isNew: true);
        _game.StepSeconds(1);

        UIItemShow.Show([(int)Ilvane], isNew: true);
        UIItemShow.Show([(int)RimeOar], isNew: true);
        _game.StepSeconds(1);

        Assert.Empty(Hand.Find("UIItemShow/Stand").Children);
        Assert.True(Hand.Find<Image>("UIItemShow/Picture/Image").IsSeen());
    }

    [Fact]
    public void Only_a_pushed_rise_of_the_level_opens_the_popup_and_it_sums_the_rewards_of_all_levels_passed()
    {
        var level = (int)LogicPlayer.Instance.GetAttr(eAttrID.eAttrID_Level);
        var energy = ForLeaving(level)[0] + ForLeaving(level + 1)[0];
        var diamonds = ForLeaving(level)[1] + ForLeaving(level + 1)[1];

        PushLevel(level);
        Assert.Empty(_game.ClosePopups());
        PushLevel(level + 2);
        PushLevel(level);

        Assert.Equal(
            [$"Lv.{level + 2} | Lv.{level} | Captain level up | Rewards | Energy +{energy} | +{diamonds} | OK"], _game.ClosePopups());

        static SVecI ForLeaving(int level) => GameDataManager.GetData<CDatasetLevelData>(level)!.Value.RewardCount;
    }

    [Fact]
    public void A_skill_that_rose_is_named_and_the_screens_hear_which_rise_was_seen()
    {
        var listener = new RiseListener();
        UIManager.UIMsgReg(listener);
        var keeper = LogicActor.Instance.DataMgrBaseId.Get(102)!.Clone();
        keeper.PassiveLv++;
        var row = GlobalDefine.ToActorSkillId(102, eSkillType.Passive, keeper.PassiveLv);
        var skillID = GameDataManager.GetData<CDatasetActor_skillData>(row)!.Value.Skill;
        var skill = GameDataManager.GetData<CDatasetSkillData>(skillID);

        _game.Faults.Push(new Actor_SkillUp_SC { ActorData = keeper });

        Assert.Contains(UITools.GetLocalizeText(skill!.Value.Name), Assert.Single(_game.ClosePopups()));
        Assert.Equal([$"ActorSkill {keeper.PassiveLv - 1} to {keeper.PassiveLv} ({row})"], listener.Heard);
    }

    [Fact]
    public void Only_what_the_server_really_gave_from_mail_and_events_is_shown()
    {
        ExtractResult Mail(uint gold, int error) =>
            new() { MailGuid = gold, ErrCode = error, Attachexs = { new ItemEx { Id = Gold, Num = gold } } };

        _game.Faults.Push(new MailExtract_SC { Results = { Mail(5, 0), Mail(6, error: 1), Mail(7, 0) } });
        Assert.Equal(["Rewards | 12 | Go on"], _game.ClosePopups());

        var chain = new Task4ActivityInfo { Guid = 901, InternalTasks = { new Task4ActivityInfo.Types.InternalTask() } };
        _game.Faults.Push(new Task4ActivityList_PC { TaskChains = { chain } });
        _game.Faults.Push(new Task4ActivityReward_SC { Guid = 901, CommonReward = { new ItemEx { Id = Gold, Num = 5 } } });
        _game.Faults.Push(new Task4ActivityReward_SC { Guid = 902, CommonReward = { new ItemEx { Id = Gold, Num = 9 } } });
        Assert.Equal(["Rewards | 5 | Go on"], _game.ClosePopups());
    }

    private static List<ItemAmount> CellsIn(string path) =>
        Hand.Find(path).GetAllInChildren<UIItemIcon>().ConvertAll(cell => new ItemAmount(cell.BaseId, cell.Amount));

    private void PushLevel(int level) => _game.Faults.Push(
        new PlayerInfoUpdate_SC { Attrs = { new PlayerAttr { AttrId = (uint)eAttrID.eAttrID_Level, AttrValue = level } } });

    private sealed class RiseListener
    {
        public List<string> Heard { get; } = [];

        [RegistUIMsg(UIMsgId.OnUILevelUpClose)]
        private void OnClose(EventParamBase param)
        {
            var rise = (EventParam<UILevelUp.eLevelUpType, int, int, ulong>)param;
            Heard.Add($"{rise.v0} {rise.v1} to {rise.v2} ({rise.v3})");
        }
    }
}
