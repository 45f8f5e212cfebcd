namespace LanternDrift.Tests.Tour;

/// <summary>The panels that the game has, and that no button leads to.</summary>
internal static class Unreached
{
    public static void Walk(Visit visit)
    {
        visit.EnterLobby();
        visit.Open(UIActorStory.Address, "keeper-chapter");
        visit.Back();
        visit.Open(UIActorFavorability.Address, "keeper-friendship");
        visit.Back();
        visit.Open(UILogin.Address, "developer-login");
    }
}
