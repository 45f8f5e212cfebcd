namespace LanternDrift.Tests;

/// <summary>What the tests of tasks, rankings, settings and news do alike.</summary>
internal static class Errands
{
    /// <summary>The first object of this name at any depth, shown or not.</summary>
    public static SceneObject Part(this SceneObject whole, string name) => whole.Tree().First(each => each.Name == name);

    public static void Receive(this TestGame game, Google.Protobuf.IMessage push)
    {
        game.Faults.Push(push);
        game.Rest();
    }

    public static void BackToHub(this TestGame game)
    {
        UIManager.CloseUIPanelLobby();
        UIManager.UpdateOnTop();
        game.Rest();
    }
}
