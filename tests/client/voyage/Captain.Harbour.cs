/*
 * Runs the errands of the harbour by clicks and checks each against the server or the client's own
 * data. An errand starts with Visit, which returns to the lobby first, so errands can follow one
 * another from any screen that Escape leaves. Items are picked from lists by id, and ids needed
 * for a later check are noted before the click that uses the item up.
 */
using static LanternDrift.Tests.KeeperSteps;

namespace LanternDrift.Tests;

// Errands between two voyages: collecting, the bag, the draws and the seats in the boat.
internal sealed partial class Captain
{
    private static IEnumerable<WeaponObj> Weapons => LogicWeapon.Instance.DataMgrGuid.All;

    private static IEnumerable<ActorObj> Keepers => LogicActor.Instance.DataMgrBaseId.All;

    /// <summary>
    /// A weapon is spare when no keeper carries it. The query runs anew at each use and so follows
    /// the latest data.
    /// </summary>
    private static IEnumerable<WeaponObj> SpareWeapons =>
        Weapons.Where(weapon => Keepers.All(keeper => keeper.WeaponGuid != weapon.Guid));

    public void CollectMail()
    {
        Assert.NotEmpty(game.Server.Player.Mail);
        Visit("ButtonRanking");
        Click("ButtonCollect");
        Assert.Empty(game.Server.Player.Mail);
    }

    public void CollectTasks()
    {
        Visit("ButtonTasks");
        foreach (var tab in new[] { "TabMain", "TabDaily", "TabWeekly" })
        {
            Click(tab);
            // The tab may lack this button or show it disabled. Whatever it leaves is then claimed
            // one by one, and the chests come last, when the claims are in.
            if (Voyages.Shows("ButtonClaimAll") && CanPress("ButtonClaimAll")) Click("ButtonClaimAll");
            ClickAll("ButtonClaim");
            ClickAll("ChestReady");
        }

        Assert.DoesNotContain(game.Server.Player.MainTasks, task => task is { Finished: true, Claimed: false });
    }

    public void UseFromBag(int item)
    {
        Visit("ButtonBag");
        ClickCell<UICellItemList>(cell => cell._itemBaseId == item);
        Click("ButtonUse");
        Click("ButtonMax");
        Click("ButtonConfirm");
        // The maximum was chosen, so nothing of the item may be left.
        Assert.Equal(0, game.Server.Player.Held(item));
    }

    public void DrawAsBeginner()
    {
        var tickets = Agreement.Amount(Draws.Tickets);
        Visit("ButtonDraw");
        game.ChoosePool(Draws.BeginnerPool);
        Rest();
        Click("UIGacha/ButtonDraw");
        game.SkipToCards();
        Click("ButtonGoOn");

        // The ten rewards cost five tickets here, so the check compares with the amount noted
        // before the draw.
        Assert.Equal(tickets - 5, Agreement.Amount(Draws.Tickets));
        Assert.Equal(10, LogicGacha.Instance.LastPlayLog![0].Rewards.Count);
    }

    public void TakeAWeaponApart()
    {
        // Noted now, because after the scrapping the weapon is no longer among the spare ones.
        var spare = SpareWeapons.First().Guid;
        Visit("ButtonWeapons");
        Click("ButtonTakeApart");
        ClickCell<CellRecycle>(cell => cell.SceneObject.GetInChildren<WeaponIconItem>()!.Guid == spare);
        Click("ButtonScrap");
        ConfirmIfAsked();
        Assert.Null(game.Server.Player.WeaponOf(spare));
    }

    public void Seat(uint team, params uint[] keepers)
    {
        Visit("ButtonTeam");
        Repeat(() => Click("ButtonNext"), until: () => UIManager.GetUIPanel<UITeamActor>()!.TeamId == team);
        Click("Member1");

        // A click takes a seated keeper off the boat, and gives any other the first free seat.
        foreach (var keeper in TeamSeats.Of(team).Where(seated => seated != 0).Concat(keepers))
            ClickCell<UICellTeamActorList>(cell => cell.BaseId == keeper);

        Click("ButtonAboard");
        // Compares the order too: the keepers must sit in the order in which they were passed.
        Assert.Equal(keepers, game.Server.Player.TeamOf(team)!.Seats.Where(seated => seated != 0));
    }

    private void ClickAll(string name)
    {
        // The button is searched again after each click, since the click may have changed the
        // screen. With none in reach nothing is clicked.
        Repeat(() => Click(Next()!), until: () => Next() is null);

        SceneObject? Next() => Scenes.FindAll<Button>().Where(button => button.Interactable).Select(button => button.SceneObject)
            .FirstOrDefault(button => button.Name == name && Hand.CanReach(button));
    }
}
