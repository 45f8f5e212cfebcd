/*
 * Covers taking weapons apart: what can be chosen, what the screen promises for it, and what is
 * left afterwards. InRecycling gets there through the weapon screen, which stays beneath and is
 * checked again on the way back. Yield reads the promised amounts and Held the owned ones, both in
 * the order of the same five items, so that they can be added place by place.
 */
using static LanternDrift.Tests.Armoury;

namespace LanternDrift.Tests;

public sealed class WeaponRecycleTests
{
    /// <summary>
    /// The game is handed over open, and the calling test disposes of it.
    /// </summary>
    private static TestGame InRecycling()
    {
        var game = Enter("ButtonWeapons");
        game.Choose("ButtonTakeApart");
        return game;
    }

    private static long[] Yield() =>
        [.. Scenes.FindAll<RecycleToItem>().Select(row => long.Parse(row.SceneObject.Find("Amount")!.Get<Label>()!.Text))];

    private static long[] Held() =>
        [.. GlobalDefine.WeaponExpItems.Select(id => (long)LogicItem.Instance.DataMgr.GetAmountByBaseId(id))];

    [Fact]
    public void Pressing_everything_takes_only_the_spare_weapons_and_brings_what_was_shown()
    {
        using var game = InRecycling();
        Assert.False(Hand.Find<Button>("ButtonScrap").Interactable);

        // Both lists are read before the first press, so each weapon is pressed twice. The second
        // press doesn't take a weapon out again; that is what ButtonRemove is for.
        foreach (var guid in Listed().Concat(Listed()))
            TapWeapon(game, guid);

        Assert.Equal([12, 10, 2, 0, 0], Yield());

        game.Choose("ButtonScrap");
        game.Choose("UIConfirm/ButtonCancel");
        Assert.Empty(game.Sent<Weapon_Disassemble_CS>());

        // Added up before the scrapping, because that changes both sides: the items grow and the
        // promise falls back to zeros.
        long[] promised = [.. Held().Zip(Yield(), (held, more) => held + more)];
        game.Choose("ButtonScrap");
        game.Choose("UIConfirm/ButtonSubmit");
        Assert.Single(game.ClosePopups());
        Assert.Equal(promised, Held());
        Assert.Equal<ulong>([11, 12, 13, 14, 15, 19], Listed().Order());
        Assert.Equal([0, 0, 0, 0, 0], Yield());

        game.Choose("ButtonBack");
        Assert.Equal([12, 11, 13, 14, 15, 19], Listed());
        Assert.Equal([12], Ringed());
    }

    [Fact]
    public void The_choice_outlasts_sorting_a_filter_and_a_refusal_and_common_weapons_go_unasked()
    {
        using var game = InRecycling();
        foreach (var guid in new ulong[] { 16, 22, 17 })
            TapWeapon(game, guid);

        game.Choose("SortDirection");
        game.Choose(Cell(22).SceneObject.Parent!.Find("ButtonRemove")!);
        // Pistol hides 16, but it stays chosen and still counts in the yield and in the request.
        Filter(game, "ButtonOK", "Pistol");
        Assert.Equal([14, 17, 12], Listed());
        Assert.Equal([6, 2, 0, 0, 0], Yield());

        Refuse(game, eMsgID.eMsg_Weapon_Disassemble_CS);
        game.Choose("ButtonScrap");
        game.ConfirmHint("ProcesseWeaponDisassemble fail error:");
        Assert.NotNull(Stored(16));

        // No question comes up for these weapons, so the press alone sends the request. The
        // refused and the repeated one must both name 16 and 17.
        game.Choose("ButtonScrap");
        Assert.All(game.Sent<Weapon_Disassemble_CS>(), request => Assert.Equal([16UL, 17UL], request.Guid));
        Assert.Null(Stored(16));
    }

    [Fact]
    public void After_a_reply_was_lost_both_screens_show_what_the_server_has_done()
    {
        using var game = Enter("ButtonWeapons");
        TapWeapon(game, 16);
        game.Choose("ButtonTakeApart");
        TapWeapon(game, 16);
        // Only the reply is held back, so the server has already taken 16 apart while the client
        // still lists it. Reconnecting brings the two together.
        game.Faults.Delay(eMsgID.eMsg_Weapon_Disassemble_SC);
        game.Choose("ButtonScrap");
        WaitOutTheLock(game);
        game.Reconnect();
        game.StepSeconds(0.5f);

        Assert.DoesNotContain(16UL, Listed());
        Assert.False(Hand.Find<Button>("ButtonScrap").Interactable);
        game.Choose("ButtonBack");
        // 16 was also the choice on the weapon screen, which has to fall back to the first weapon.
        Assert.Equal([12], Ringed());
    }

    [Fact]
    public void A_task_leads_to_taking_apart_with_the_weapon_screen_beneath()
    {
        using var game = new TestGame().EnterLobby();
        RedirectionUI.Go(GlobalEnum.eUIType.UIRecycle);
        game.StepSeconds(0.5f);
        Assert.IsType<UIRecycle>(UIManager.GetTopPanel());

        game.PressKeys(Key.Escape);
        Assert.IsType<UIWeaponList>(UIManager.GetTopPanel());
    }
}
