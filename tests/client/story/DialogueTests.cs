using System.Numerics;

namespace LanternDrift.Tests;

public sealed class DialogueTests
{
    private const string Emri = "'Speaker': 'actor_101_name', 'SpeakerLocation': [3]";
    private const string Lobby = "'BGM': 'AddressableBundle/Audio/Objects/Music_lobby.prefab'";

    private static UIDialogue Panel => UIManager.GetUIPanel<UIDialogue>()!;

    private static DialogueActorImage Slot(string side) => Hand.Find<DialogueActorImage>($"UIDialogue/Actors/{side}");

    private static bool IsSeen(string view) => Hand.Find<WidgetGroup>($"UIDialogue/{view}").IsVisible();

    [Fact]
    public void Auto_play_gives_reading_time_and_waits_under_the_log_the_hidden_interface_and_the_skip_question()
    {
        using var game = StoryRun.WithDialogue(Emri, "", "");
        game.OpenStory();
        var readingSeconds = "line 1".Length * 0.07f + 1;
        game.StepSeconds(readingSeconds - 0.2f);
        Assert.Equal(1, UIDialogue.CurrentOrder);
        game.StepSeconds(0.25f);
        Assert.Equal(2, UIDialogue.CurrentOrder);

        foreach (var button in new[] { "ButtonLog", "ButtonHide", "ButtonSkip" })
        {
            game.Click(button);
            game.StepSeconds(2 * readingSeconds);
            Assert.Equal(button != "ButtonHide", IsSeen("Box"));
            game.PressKeys(Key.Escape);
            game.StepSeconds(0.2f);
            Assert.Equal(2, UIDialogue.CurrentOrder);
        }

        game.StepSeconds(readingSeconds);
        Assert.Equal(3, UIDialogue.CurrentOrder);

        ClientOptions.Instance._Language = ClientOptions.ChineseSimplified;
        Assert.Equal("line 3".Length * 0.2f, Panel.GetTextWaitTime());
    }

    [Fact]
    public void A_click_just_after_auto_play_went_on_does_not_take_the_new_line_away()
    {
        using var game = StoryRun.WithDialogue(Emri, "", "");
        game.OpenStory();
        game.StepUntil(static () => UIDialogue.CurrentOrder == 2);

        game.StepSeconds(0.3f);
        game.Click("ButtonNext");
        Assert.Equal(2, UIDialogue.CurrentOrder);

        game.StepSeconds(0.3f);
        game.Click("ButtonNext");
        Assert.Equal(3, UIDialogue.CurrentOrder);
    }

    [Fact]
    public void The_log_holds_speakers_narration_and_answers_but_no_nameless_line()
    {
        using var game = StoryRun.WithDialogue(
            Emri, "'Speaker': 'stranger', 'SpeakerLocation': [1]", "'SpeakerLocation': [1]", "'Speaker': 'actor_101_name'",
            "'Type': 1", "'Type': 2, 'Speaker': '0', 'SpeakerLocation': [2]", "'Type': 3, 'NextDialog': 8", "");
        game.OpenStory();
        for (var page = 1; page < 6; page++)
            game.TurnPage();

        game.AwaitMove();
        game.Click(Assert.Single(Reader.Answers()));

        DialogueLog[] expected =
        [
            new(eSpeakerType.Actor, 101, "Emri", "line 1"),
            new(eSpeakerType.Actor, 0, "stranger", "line 2"),
            new(eSpeakerType.VoiceOver, 0, "", "line 5"),
            new(eSpeakerType.Player, 0, "Captain", "line 6"),
            new(eSpeakerType.Player, 0, "Captain", "line 7"),
        ];
        Assert.Equal(expected, UIDialogue.CurDialogueLogs);
        game.Click("ButtonLog");
        game.AwaitMove();
        Assert.Equal(expected.Length, Scenes.FindAll<UIDialogueLog>().Count);
    }

    [Fact]
    public void A_one_time_answer_hides_itself_and_those_after_it_and_one_that_leads_nowhere_leaves_all_usable()
    {
        using var game = StoryRun.WithDialogue(
            "'Type': 2", "'Type': 3, 'NextDialog': 40", "'Type': 3, 'NextDialog': 1, 'Flag': [3]", "'Type': 3, 'NextDialog': 1");
        game.OpenStory();
        game.AwaitMove();

        game.TurnPage();
        game.Click(Hand.FindText("line 2"));
        Assert.True(game.Logged("[UIDialogue] 查無對話資料 Group: 1 , Order: 40"));
        game.Click(Hand.FindText("line 3"));
        Assert.Single(Reader.Answers());

        game.OpenStory();
        Assert.Equal(3, Reader.Answers().Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_gap_in_the_rows_warns_once_and_closes(bool byClick)
    {
        using var game = StoryRun.WithDialogue("", "'Order': 5");
        var closed = game.OpenStory();
        if (byClick) game.TurnPage();
        else game.StepSeconds(3);

        Assert.Equal([1], closed);
        Assert.Single(game.LogLines, line => line.Text == "[UIDialogue] 查無對話資料 Group: 1 , Order: 2");
    }

    [Fact]
    public void Every_move_ends_also_an_unknown_one_and_the_end_of_a_shake_that_never_began()
    {
        int[] moves = [9, 77, 1, 2, 3, 4, 5, 6, 7, 8, 9];
        using var game = StoryRun.WithDialogue([.. moves.Select(move => $"'DialogMove': [{move}]")]);
        var closed = game.OpenStory();

        foreach (var (index, move) in moves.Index())
        {
            if (move is >= 1 and <= 8) game.TurnPage();
            game.AwaitMove();
            Assert.Equal(index + 1, UIDialogue.CurrentOrder);
            Assert.True(IsSeen("Page") && Hand.Find<Shape>("Curtain").Alpha == 0, $"Move {move} leaves the story unseen.");
            Assert.Equal(move == 8, Hand.Find<Animator>("Moves").IsIn(Animator.Id("DialogueKeepShake")));
            game.TurnPage();
        }

        Assert.Equal([1], closed);
    }

    [Fact]
    public void Space_turns_a_page_unless_something_lies_over_it()
    {
        using var game = StoryRun.WithDialogue(Emri, "'Type': 4", "'Type': 2", "'Type': 3", "");
        game.OpenStory();
        game.PressKeys(Key.Space);
        Assert.Equal(2, UIDialogue.CurrentOrder);

        game.Click("ButtonSkip");
        game.StepSeconds(0.3f);
        game.PressKeys(Key.Space);
        Assert.Equal(2, UIDialogue.CurrentOrder);
        game.PressKeys(Key.Escape);
        game.StepSeconds(0.3f);

        game.PressKeys(Key.Enter);
        Assert.Single(Reader.Answers());
        game.PressKeys(Key.Enter);
        Assert.Equal(3, UIDialogue.CurrentOrder);
    }

    [Fact]
    public void A_picture_that_fades_out_in_auto_play_stays_away_until_the_next_row()
    {
        using var game = StoryRun.WithDialogue("'DialogMove': [0, 4]", "");
        game.OpenStory();
        game.StepSeconds(1.4f);
        Assert.False(IsSeen("Page"));

        game.StepUntil(() => UIDialogue.CurrentOrder == 2);
        Assert.True(IsSeen("Page"));
    }

    [Fact]
    public void Skip_stops_at_a_row_that_nobody_may_miss_and_is_refused_there()
    {
        using var game = StoryRun.WithDialogue("", "'Type': 3, 'Flag': [1]", "'Flag': [1]", "");
        var closed = game.OpenStory();
        game.SkipStory();
        Assert.Equal(3, UIDialogue.CurrentOrder);

        game.Click("ButtonSkip");
        game.Step(5);
        Assert.False(UIManager.IsOpen<UIConfirm>());
        Assert.True(game.Logged("[UIDialog] 當前對話無法跳過 , Group: 1 ,Order: 3"));
        Assert.Empty(closed);
    }

    [Fact]
    public void Every_caller_hears_once_of_its_own_group_however_the_dialogues_follow_each_other()
    {
        using var game = new TestGame().EnterLobby();
        List<string> heard = [];
        void Open(int group, Action? then = null) => UIDialogue.OpenDialogue(group, false, closed =>
        {
            heard.Add($"{group} hears {closed}");
            then?.Invoke();
        });

        Assert.False(UIDialogue.OpenDialogue(0, false, _ => heard.Add("nobody")));
        Open(1);
        Open(2, then: () => Open(3));
        game.AwaitMove();
        Assert.Equal(201, UIDialogue.CurrentDialogueData.ID);

        // The callback opens the next one while this panel dies.
        UIDialogue.CloseDialogue();
        game.AwaitMove();
        Assert.Equal(301, UIDialogue.CurrentDialogueData.ID);

        // One replaces it, and is closed and followed within one frame by a group without rows.
        var panel = Panel;
        Open(4);
        Assert.Same(panel, Panel);
        Assert.Single(UIDialogue.CurDialogueLogs);
        UIDialogue.CloseDialogue();
        Open(99);
        game.AwaitMove();

        Assert.Equal(["1 hears 1", "2 hears 2", "3 hears 3", "4 hears 4", "99 hears 99"], heard);
        Assert.False(UIManager.IsOpen<UIDialogue>());
    }

    [Fact]
    public void A_panel_that_fails_to_load_or_a_callback_that_throws_holds_nobody_up()
    {
        using var game = StoryRun.With((UIDialogue.Address, "<object/>"));
        Assert.Equal([1], game.OpenStory());

        game.ExpectError("Overboard");
        UIDialogue.OpenDialogue(1, false, _ => throw new InvalidOperationException("Overboard"));
        game.AwaitMove();
        Assert.Equal([2], game.OpenStory(2));
    }

    [Fact]
    public void Of_two_rows_with_one_order_the_first_is_played()
    {
        using var game = StoryRun.WithDialogue("", "'Order': 1", "'Order': 0");
        game.ExpectError("[UIDialogue] Group [1] 有重複的 Order [1]");
        game.OpenStory();
        Assert.Equal(1, Assert.Single(UIDialogue.DialogueGroupData).Value.ID);
    }

    [Fact]
    public void The_music_of_a_story_takes_the_place_of_the_games_until_it_ends()
    {
        using var game = StoryRun.WithDialogue(Lobby, Lobby, "", Lobby);
        game.OpenStory();
        var music = Panel.CurrentBGM;
        Assert.True(music is not null && AudioManager.CurrentBGM!.IsPaused);

        game.TurnPage();
        game.TurnPage();
        Assert.Same(music, Panel.CurrentBGM);
        game.TurnPage();
        Assert.True(music.IsNull() && Panel.CurrentBGM.IsNotNull());

        game.TurnPage();
        Assert.False(AudioManager.CurrentBGM!.IsPaused);
    }

    [Fact]
    public void A_portrait_stays_while_its_id_does_and_takes_place_size_and_light_from_each_row()
    {
        using var game = StoryRun.WithDialogue(
            $"{Emri}, 'RightImg': '101', 'RightZoom': [0, 0], 'RightEmoji': 3001, 'RightEmojiLocation': [0, -216]",
            "'RightImg': '101', 'RightZoom': [2], 'RightLocation': [30, 40], 'RightPlayTime': 3",
            "'RightImg': '55555'");
        game.OpenStory();
        var slot = Slot("Right");
        var portrait = slot.ActorImage!;
        Assert.Equal((Vector3.One, Color.White), (portrait.LocalScale, slot.ActorGraphic!.Color));
        Assert.Equal(new Vector3(0, -216, 0), slot.CurrentEmoji!.LocalPosition);

        game.TurnPage();
        Assert.Same(portrait, slot.ActorImage);
        Assert.Equal((new Vector3(2), new Vector3(30, 40, 0)), (portrait.LocalScale, portrait.LocalPosition));
        Assert.Equal((0.5f, 3f), (slot.ActorGraphic.Color.R, slot.CurAnimator!.Speed));
        Assert.Null(slot.CurrentEmoji);

        game.TurnPage();
        Assert.True(portrait.IsNull());
    }

    [Fact]
    public void What_arrives_after_its_row_has_passed_is_not_shown()
    {
        using var game = StoryRun.WithDialogue(
            "", "'LeftImg': '102', 'RightImg': '103', 'RightEmoji': 3001, 'Effect': '3101'", "'RightImg': '101'");
        game.OpenStory();
        Panel.JumpDialogue(2);
        Panel.JumpDialogue(3);
        game.AwaitMove();

        var shown = Assert.Single(Panel.SceneObject.GetAllInChildren<Puppet>());
        Assert.Equal("Portrait_101", shown.SceneObject.Name);
        Assert.Null(Panel.CurDialogueEffect);
    }

    [Fact]
    public void Each_transition_ends_in_its_pose_and_a_click_takes_the_last_pose_at_once()
    {
        string[] poses =
        [
            "show_state", "show_state", "show_state", "hide_state", "hide_state", "hide_state",
            "behaviour_state", "behaviour_state", "behaviour_state", "keep_shake", "behaviour_state",
        ];
        using var game = StoryRun.WithDialogue(
        [
            .. poses.Select((_, index) => $"'LeftImg': '101', 'LeftAction': [{index + 1}]"),
            "'LeftImg': '101', 'LeftAction': [2, 5]", "'LeftImg': '101'",
        ]);
        game.OpenStory();
        var animator = Slot("Left").CurAnimator!;

        foreach (var pose in poses)
        {
            game.AwaitMove();
            Assert.Equal(pose, animator.CurrentState().Name);
            Assert.Equal(pose != "hide_state", IsSeen("Left/Figure"));
            game.TurnPage();
        }

        game.TurnPage();
        Assert.Equal("hide_state", animator.CurrentState().Name);
    }

    [Fact]
    public void A_dialogue_freezes_the_battle_whoever_opens_it()
    {
        using var game = new StagedBattle();
        Assert.False(World.IsPause());
        game.OpenStory(2);
        game.AwaitMove();
        Assert.True(World.IsPause());

        game.SkipStory();
        Assert.False(World.IsPause());
    }

    [Fact]
    public void Only_a_developer_gets_the_menu_that_plays_any_group()
    {
        using var game = new TestGame().EnterLobby();
        game.OpenStory();
        Assert.DoesNotContain("Debug", Hand.Texts());

        game.OpenStory(debug: true);
        game.Click("ToggleDebug");
        game.Click("UIDialogue/Groups");
        game.AwaitMove();
        game.Click(Hand.FindText("Group_4"));
        game.Click("ButtonChange");
        Assert.Equal(401, UIDialogue.CurrentDialogueData.ID);

        game.AwaitMove();
        game.SkipStory();
        Assert.True(game.Logged("[UIDialogue] Debug Dialogue Close ! , GroupId:4"));
    }
}
