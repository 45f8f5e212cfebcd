/*
 * Drives dialogs and toasts the way a player does, with clicks, keys and typing, and checks what
 * they answer and what stays open. UIRun supplies the canvas and moves the frames on; an open
 * takes effect only as frames run, so a test settles or steps before it looks for a button.
 * Answers arrive through callbacks that add a word to _heard, which is then compared as a whole,
 * so a missing, doubled or misplaced answer fails. The test framework makes a new instance per
 * test case, so _heard starts empty.
 */
namespace LanternDrift.Tests;

public sealed class DialogTests : IDisposable
{
    private readonly UIRun _run = UIRun.WithGameContent();
    private readonly List<string> _heard = [];

    /// <summary>
    /// Reads only the labels below Shown, in child order, so a toast that has left that branch no
    /// longer counts.
    /// </summary>
    private static string[] Toasts => [.. Hand.Find("UITip/Shown").GetAllInChildren<Label>().Select(label => label.Text)];

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData("ButtonSubmit", "yes")]
    [InlineData("ButtonCancel", "no")]
    [InlineData(null, "back")]
    public void A_confirm_gives_one_answer_and_leaves_nothing_behind(string? button, string answer)
    {
        UIConfirm.Open(Note("yes"), Note("no"), "Sure?", onBackKey: Note("back"));
        _run.Settle();

        if (button is null) _run.PressKeys(Key.Escape);
        else _run.Click(button);
        Assert.False(UIManager.IsOpen<UIConfirm>());
        Assert.Null(Input.HitAt(Screen.Size / 2));
        // This Escape comes after the answer. If the closed dialog still heard it, _heard would
        // hold a second entry.
        _run.PressKeys(Key.Escape);
        _run.Settle();

        Assert.Equal([answer], _heard);
        Assert.Equal(["Layer3D"], _run.Canvas.Children.Select(child => child.Name));
    }

    [Fact]
    public void A_question_that_two_quick_clicks_ask_is_answered_once()
    {
        UIConfirm.Open(Note("yes"), null, "Sure?");
        // Asked before a frame has run, so the first confirm is not up yet. One click must still
        // answer both and leave no confirm open.
        UIConfirm.Open(Note("yes"), null, "Sure?");
        _run.Settle();

        _run.Click("ButtonSubmit");
        _run.Settle();

        Assert.False(UIManager.IsOpen<UIConfirm>());
        Assert.Equal(["yes"], _heard);
    }

    [Fact]
    public void Two_taps_in_one_frame_answer_once()
    {
        UIConfirm.Open(Note("yes"), Note("no"), "Sure?");
        _run.Settle();
        // Both buttons are fetched before either is clicked, and no frame runs between the clicks,
        // so cancel is hit right after submit has answered.
        var submit = Hand.Find<Button>("ButtonSubmit");
        var cancel = Hand.Find<Button>("ButtonCancel");

        submit.Click();
        cancel.Click();

        Assert.Equal(["yes"], _heard);
    }

    [Fact]
    public void A_second_confirm_replaces_message_and_callbacks_but_keeps_captions_that_it_does_not_give()
    {
        UIConfirm.Open(Note("first"), null, "One", "Title", "Sail", "Stay");
        _run.Settle();
        UIConfirm.Open(Note("second"), null, "Two", cancelCaption: "Wait");
        _run.Step();

        // The second call gives no submit caption, so Sail stays, while Wait replaces Stay. Title
        // is gone: a title that is left out is not kept. Order sorts the texts, so their place on
        // screen does not matter.
        Assert.Equal(["Sail", "Two", "Wait"], Hand.Texts().Order());
        _run.Click("ButtonSubmit");
        Assert.Equal(["second"], _heard);
    }

    [Fact]
    public void A_hint_answers_however_it_is_closed_and_its_answer_may_open_the_next()
    {
        UIHint.Open(() => UIHint.Open(Note("done"), "Second"), "First");
        _run.Settle();
        // The first hint is closed by its close button and the second by submit; both must run the
        // callback. The first callback opens a hint while its own is closing, and that new one
        // must survive.
        _run.Click("ButtonClose");
        _run.Settle();

        Assert.Equal("Second", Hand.Find<Label>("UIHint/Message").Text);
        _run.Click("ButtonSubmit");
        Assert.Equal(["done"], _heard);
    }

    [Fact]
    public void A_message_of_any_length_leaves_the_buttons_in_reach_and_can_be_read_to_its_end()
    {
        UIConfirm.Open(Note("yes"), null, string.Join(' ', Enumerable.Repeat("lantern", 900)), "Title");
        _run.Settle();

        _run.Scroll(Hand.Find("MessageView"), notches: 100);
        var view = Hand.Find<Box>("MessageView").ScreenRect;
        var message = Hand.Find<Label>("Message");

        // Even after 100 notches the label's box starts at the top of the view, so the text
        // scrolls inside it. All 900 words are equal, so the last shown line must end in a whole
        // word.
        Assert.Equal(view.Y, message.Box.ScreenRect.Y, tolerance: 1);
        Assert.EndsWith("lantern", message.ShownLines[^1]);
        _run.Click("ButtonSubmit");
    }

    [Theory]
    [InlineData(6, 18, "", "", false)]
    [InlineData(6, 18, "abcdef", "abcdef", true)]
    [InlineData(6, 18, "abcdefghijklmnopqrs", "abcdefghijklmnopqr", true)]
    [InlineData(6, 18, "a灯灯灯灯灯灯", "a灯灯灯灯灯", true)]
    [InlineData(0, 4, "abe\u0301", "ab", true)]
    [InlineData(3, 0, "ab", "ab", false)]
    [InlineData(3, 0, "a very long name without any limit", "a very long name without any limit", true)]
    [InlineData(0, 0, "", "", true)]
    public void An_input_counts_bytes_and_cuts_whole_characters(int least, int most, string typed, string kept, bool canSubmit)
    {
        // Lengths are UTF-8 bytes. With a limit of 18, "a" and six three-byte characters make 19,
        // so one whole character goes and 16 bytes stay. With a limit of 4, "abe" plus a two-byte
        // accent makes 5, and the accent takes its letter along, leaving "ab". A limit of 0 means
        // none.
        UIInput.Open(_heard.Add, null, "Name", least, most);
        _run.Settle();

        _run.Type(typed);
        Assert.Equal(kept, Hand.Find<TextField>("Field").Text);
        _run.PressKeys(Key.Enter);

        Assert.Equal(canSubmit ? [kept] : [], _heard);
        // A refused Enter leaves the field open and focused, so the player can type on.
        Assert.Equal(!canSubmit, UIManager.IsOpen<UIInput>());
        Assert.Equal(!canSubmit, TextField.Focused is not null);
    }

    [Fact]
    public void An_input_answers_before_it_closes()
    {
        // The callback looks up its own panel, which works only if the cancel runs while the panel
        // is still registered and not yet marked for destruction.
        UIInput.Open(null, () => _heard.Add($"closing {UIManager.GetUIPanel<UIInput>()!.IsBeingDestoryed}"), "Name");
        _run.Settle();

        _run.PressKeys(Key.Escape);

        Assert.Equal(("closing False", false), (_heard.Single(), UIManager.IsOpen<UIInput>()));
    }

    [Fact]
    public void The_element_page_closes_with_a_tap_beside_it_but_not_on_it()
    {
        UIElement.Open();
        _run.Settle();

        _run.Click(Screen.Size / 2);
        Assert.True(UIManager.IsOpen<UIElement>());
        _run.Click(Vector2.One);
        Assert.False(UIManager.IsOpen<UIElement>());
    }

    [Fact]
    public void Toasts_come_one_in_a_frame_push_the_oldest_out_and_leave_by_themselves()
    {
        // The first text is a key that reads "OK"; with isKey false the same text is shown as it
        // is, and so is an unknown key.
        UITip.ShowTip("button_all_ok");
        UITip.ShowTip("button_all_ok", isKey: false);
        UITip.ShowTip("no_such_key");
        UITip.ShowTip("fourth", isKey: false);

        _run.StepUntil(() => UITip.Instance is not null);
        Assert.Equal(["OK"], Toasts);
        Assert.False(UITip.IsPlaying());
        _run.Step(2);
        Assert.Equal(["OK", "button_all_ok", "no_such_key"], Toasts);
        // Three toasts fit. The fourth arrives a frame later and drops the oldest, "OK".
        _run.Step();
        Assert.Equal(["button_all_ok", "no_such_key", "fourth"], Toasts);
        Assert.Null(Input.HitAt(Hand.MiddleOf(Hand.Find("Toast"))));

        _run.StepSeconds(2.5f);
        Assert.True(UITip.IsPlaying());
        _run.StepSeconds(0.6f);
        Assert.Empty(Toasts);
    }

    [Fact]
    public void Without_stacking_a_toast_waits_for_a_free_item()
    {
        _run.Show("""
            <object name="UITip" component="UITip" _useStackTip="false">
              <column name="Shown" bind="_showRoot"/>
              <object bind="_tipItemPool"><text component="UITipItem" bind="_text"/></object>
            </object>
            """);
        UITip.ShowTip("first");
        UITip.ShowTip("second");

        // The pool has one item, so at 1.9 seconds "second" is still waiting, and by 2.2 seconds
        // it has taken over.
        _run.StepSeconds(1.9f);
        Assert.Equal(["first"], Toasts);
        _run.StepSeconds(0.3f);
        Assert.Equal(["second"], Toasts);
    }

    [Fact]
    public void Toasts_still_show_after_a_bulk_close_has_cancelled_the_first()
    {
        UITip.ShowTip("lost");
        // Cancels the open that "lost" started. The next ShowTip has to start another, or no toast
        // would appear again.
        UIManager.CloseUIPanelAll();
        UITip.ShowTip("shown");
        _run.Settle();

        Assert.Equal(["shown"], Toasts);
    }

    private Action Note(string what) => () => _heard.Add(what);
}
