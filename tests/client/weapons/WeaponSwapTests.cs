/*
 * Covers giving a keeper another weapon from the team screen. SwappingFor opens the list of one
 * member of team 1, and the tests choose, compare and carry, then read the result from the stored
 * actors through WornBy. Carrying a free weapon sends the change at once, while one that another
 * keeper wears needs a yes first and makes the two keepers trade.
 */
using LanternDrift.Server;
using static LanternDrift.Tests.Armoury;

namespace LanternDrift.Tests;

public sealed class WeaponSwapTests
{
    /// <summary>
    /// Gives 0 for an actor without a weapon. The actor itself must exist.
    /// </summary>
    private static ulong WornBy(uint actorId) => LogicActor.Instance.DataMgrBaseId.Get(actorId)!.WeaponGuid;

    private static TestGame SwappingFor(string member, Action<SavedPlayer>? prepare = null)
    {
        var game = Enter("ButtonTeam", prepare);
        game.Choose($"{member}/ButtonWeapon");
        return game;
    }

    [Fact]
    public void A_free_weapon_is_compared_and_carried_without_a_question()
    {
        // Level 30 gives 16 something to be sorted by: it starts last and comes right behind the
        // worn 11 under the third order.
        using var game = SwappingFor("Member1", player => player.WeaponOf(16)!.Level = 30);
        Assert.Equal([11, 19, 22, 16], Listed());
        Assert.False(Hand.Find<Button>("ButtonCarry").Interactable);
        Assert.Equal(NameOf(3001), Text("WeaponCard/Name"));

        game.Choose("SortChoice");
        // Escape closes just the open choice, and the screen beneath stays.
        game.PressKeys(Key.Escape);
        Assert.False(Hand.Find<Dropdown>("SortChoice").IsOpen);
        game.Choose("SortChoice");
        game.Choose(Hand.Find("SortChoice").GetAllInChildren<Toggle>()[2].SceneObject);
        Assert.Equal([11, 16, 19, 22], Listed());

        TapWeapon(game, 22);
        Assert.Equal([NameOf(3001), NameOf(3002)], [Text("Carried/Heading/Name"), Text("Chosen/Heading/Name")]);
        Assert.False(Shows<WeaponContent_Basic>());

        game.Choose("ButtonCarry");
        Assert.Equal(22UL, WornBy(101));
        // The carried 22 takes the front place, and 11 drops back among the free weapons.
        Assert.Equal([22, 16, 11, 19], Listed());
        Assert.Equal([22], Ringed());
        Assert.Equal([22UL], from guid in Listed() where TextsIn(Cell(guid).SceneObject).Contains("In use") select guid);

        game.Choose("ButtonBack");
        Assert.Equal(22UL, Hand.Find<WeaponIconItem>("Member1/WeaponCell").Guid);
    }

    [Fact]
    public void Another_keepers_weapon_is_taken_only_after_a_yes_and_a_refusal_changes_nothing()
    {
        using var game = SwappingFor("Member2");
        TapWeapon(game, 14);
        game.Choose("ButtonCarry");
        game.Choose("UIConfirm/ButtonCancel");
        Assert.Empty(game.Sent<Actor_ChangeWeapon_CS>());

        Refuse(game, eMsgID.eMsg_Actor_ChangeWeapon_CS);
        game.Choose("ButtonCarry");
        game.Choose("UIConfirm/ButtonSubmit");
        game.ConfirmHint("ProcesseActorChangeWeapon fail error:");
        // After the refusal the order and the choice are as before, so the same press can be tried
        // again.
        Assert.Equal([12, 14, 17], Listed());
        Assert.Equal([14], Ringed());

        game.Choose("ButtonCarry");
        game.Choose("UIConfirm/ButtonSubmit");
        // The keepers trade: 102 gets 14, and 105 gets the 12 that 102 wore.
        Assert.Equal<ulong>([14, 12], [WornBy(102), WornBy(105)]);
    }

    [Fact]
    public void A_keeper_without_a_weapon_has_no_boxes_until_one_is_chosen()
    {
        using var game = SwappingFor("Member1", player => player.ActorOf(101)!.WeaponGuid = 0);
        Assert.Empty(Ringed());
        Assert.False(Shows<WeaponBox>());

        // With nothing chosen the button has no weapon to raise, so no panel opens.
        game.Choose("ButtonLevelUp");
        Assert.IsType<UIWeaponSwap>(UIManager.GetTopPanel());

        TapWeapon(game, 16);
        game.Choose("ButtonCarry");
        Assert.Equal(16UL, WornBy(101));
    }
}
