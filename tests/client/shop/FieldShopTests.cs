/*
 * Covers the building shop in both places it can be opened: from the lobby, where it only lists,
 * and from a battle, where building puts an object into the scene and closes the shop.
 */
namespace LanternDrift.Tests;

public sealed class FieldShopTests
{
    /// <summary>
    /// One name per building row in the list, in the order the scene gives them.
    /// </summary>
    private static string[] Names =>
        [.. Scenes.FindAll<UIAntShopBuildingItem>().Select(row => row.SceneObject.Find("Name")!.Get<Label>()!.Text)];

    [Fact]
    public void In_the_lobby_its_tile_is_hidden_and_the_shop_lists_its_buildings_but_builds_nothing()
    {
        // Building 77 has no name to show but still gets a row, and the list keeps the table's
        // order instead of sorting by id.
        using var game = StoryRun.With(StoryRun.Table("building", "{'ID': 2}", "{'ID': 77}", "{'ID': 1}"));
        game.Click("ButtonMenu");
        game.AwaitMove();
        var tile = Hand.Find("MenuNews").Parent!.Find("MenuBuild")!;
        Assert.False(tile.Active);

        // The hidden tile is forced to show, then scrolled into reach, as the click needs it
        // visible.
        tile.Active = true;
        game.Scroll(tile.GetInParents<ScrollView>()!.SceneObject, notches: 10);
        game.Click("MenuBuild");
        game.AwaitMove();
        Assert.Equal(["Mist Mill", "", "Watch Lamp"], Names);

        game.Click("TabOrnaments");
        Assert.Empty(Names);
        game.Click("TabBuildings");
        Assert.Equal(3, Names.Length);

        game.Click("ButtonBuild");
        game.AwaitMove();
        // The shop closes after a successful build, so its staying open shows that nothing was
        // built.
        Assert.True(UIManager.IsOpen<UIAntShop>());
    }

    [Fact]
    public void In_a_battle_the_chosen_building_stands_where_the_camera_looks()
    {
        using var game = new TestGame().EnterLobby().StartBattle();
        game.Send("fieldShop");
        game.CloseConsole();
        game.AwaitMove();
        // Taken before building, as the point to measure from. The building may stand up to 4
        // units away.
        Assert.True(CameraController.RaycastCenter(out var middle));

        game.Click("ButtonBuild");
        game.AwaitMove();

        var building = Assert.Single(Scenes.FindAll<Building>()).SceneObject;
        Assert.StartsWith("Building_3_", building.Name);
        Assert.InRange((building.Position - middle).Length(), 0, 4);
        Assert.False(UIManager.IsOpen<UIAntShop>());
    }
}
