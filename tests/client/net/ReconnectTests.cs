using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>What a screen shows after a connection was lost while it was open.</summary>
public sealed class ReconnectTests
{
    /// <summary>Every screen that shows something of the player's, and the clicks that lead to what it shows.</summary>
    private static readonly (string Name, Action Open, string[] Clicks)[] _screens =
    [
        ("harbour", () => { }, []),
        ("stage map", () => UISection.OpenStage(101), []),
        ("teams to choose from", () => UISection.OpenStage(101), ["UISection/ButtonTeam"]),
        ("sea chart", () => UIWorld.Open(), []),
        ("daily tasks", () => UITask.Open(eTaskType.eTaskType_NewDaily), []),
        ("main tasks", () => UITask.Open(eTaskType.eTaskType_NewMain), []),
        ("event tasks", () => UITask.Open(eTaskType.eTaskType_StageActivity), []),
        ("ranking", () => UIRank.Open(), []),
        ("second ranking", () => UIRank.Open(), ["Tab2"]),
        ("bag", UIItemList.Open, []),
        ("use of an item", () => UIItemUse.Open(47), []),
        ("item", () => UIItemTip.Open(47, 2201), []),
        ("keepers", UIActorList.Open, []),
        ("keeper", () => UIActor.Open(105), []),
        ("keeper's values", () => UIActorDetail.Open(105), []),
        ("keeper's level", () => UIActorLvUp.Open(105), []),
        ("keeper's rank", () => UIActorRankUp.Open(105), []),
        ("keeper's skill", () => UIActorSkillUp.Open(105, GlobalEnum.eSkillType.Battle), []),
        ("weapons", () => UIWeaponList.Open(), []),
        ("weapon's level", () => UIWeaponLvUp.Open(11), []),
        ("weapon's rank", () => UIWeaponRankUp.Open(11), []),
        ("change of weapon", () => UIWeaponSwap.Open(101), []),
        ("recycling", UIRecycle.OpenOverWeapons, []),
        ("teams", () => UITeamActor.Open(1), []),
        ("members", () => UITeamActorList.Open(1), []),
        ("draws", UIGacha.Open, []),
        ("history", UIGachaHistory.OpenGachaHistory, []),
        ("settings", UIOptions.Open, []),
    ];

    [Fact]
    public void Every_screen_shows_after_a_reconnect_what_a_fresh_look_would_show()
    {
        using var game = new TestGame().EnterLobby();
        List<string> stale = [];
        foreach (var (name, open, clicks) in _screens)
        {
            Open();
            LoseTheConnectionWhile(game, Move);
            var seen = Sight();

            game.BackToHub();
            Open();
            var isThere = Sight();
            game.BackToHub();

            if (!seen.SequenceEqual(isThere))
                stale.Add($"{name} shows {Listed(seen.Except(isThere))}, not {Listed(isThere.Except(seen))}");

            void Open()
            {
                open();
                game.Rest();
                game.Choose(clicks);
            }
        }

        Assert.True(stale.Count == 0, string.Join('\n', stale));
    }

    private static string Listed(IEnumerable<string> parts) => $"[{string.Join(", ", parts)}]";

    private static void LoseTheConnectionWhile(TestGame game, Action<SavedPlayer> change)
    {
        game.Faults.CutNow();
        game.StepUntil(UIManager.IsOpen<UIConfirm>);
        game.Server.ChangePlayer(change);
        game.Choose("UIConfirm/ButtonSubmit");
        game.AwaitLogin();
        game.Rest();
    }

    private static void Move(SavedPlayer player)
    {
        foreach (var id in (int[])[AttributeIds.Gold, AttributeIds.Diamond, AttributeIds.Energy, AttributeIds.Experience])
            player.SetAmount(id, player.Amount(id) + 1);

        player.Bag.ForEach(stack => stack.Amount++);
        player.ActorOf(105)!.Level++;
        player.WeaponOf(11)!.Level++;
        player.Teams[0].Name += "!";
    }

    /// <summary>All texts and pictures, but for the lighthouse's flash, which comes and goes.</summary>
    private static List<string> Sight() =>
    [
        .. Scenes.FindAll<Label>().Where(label => label.Enabled).Select(label => $"{label.SceneObject.Name} \"{label.Text}\""),
        .. Scenes.FindAll<Image>().Select(image => $"{image.SceneObject}").Where(path => !path.EndsWith("/Flash")).Order(),
    ];
}
