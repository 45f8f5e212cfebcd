namespace LanternDrift.Tests.Tour;

/// <summary>The story's last voyage, which calls at every island and ends at the Ferryman.</summary>
internal static class Voyage
{
    private const uint KeeperLevel = 20;

    /// <summary>The legs of the way. The third is one side of a fork.</summary>
    private static readonly (int Node, string? Picture)[] _legs =
    [
        (10501, "battle-ruins"),
        (10502, "battle-meadow"),
        (10503, "battle-harbour"),
        (10505, null),
        (10506, "battle-late"),
        (10507, "battle-ring"),
    ];

    /// <summary>They come when the battles bring them.</summary>
    private static readonly string[] _sights = ["cards", "chest", "merge", "battle-boss"];

    public static void Equip(SavedPlayer player)
    {
        player.ClearedStages = [101, 102, 103, 104];
        foreach (var keeper in player.Actors)
            keeper.Level = KeeperLevel;

        foreach (var weapon in player.Weapons)
            weapon.Level = KeeperLevel;
    }

    public static void Walk(Visit visit)
    {
        // Whether such a squad wins is for ./balance to say. The tour has to get to the end.
        Actor._GodMode = true;

        visit.EnterLobby();
        ChooseBestGraphics(visit);
        visit.Tap("ButtonExpedition");
        foreach (var (node, picture) in _legs)
        {
            SetOut(visit, node);
            new Fight(visit).Win(picture);
            Celebrate(visit);
        }

        visit.PictureAfter(2, "stage-cleared");
        visit.Tap("Anywhere");
        AwaitMap(visit);

        if (Array.Find(_sights, sight => !visit.HasPicture(sight)) is { } missed)
            throw new InvalidOperationException($"The whole voyage has brought no {missed}.");
    }

    /// <summary>The other chapters' battles have the level that the game picks for the machine.</summary>
    private static void ChooseBestGraphics(Visit visit)
    {
        visit.Tap("ButtonSettings");
        visit.Tap("Graphics/high");
        visit.Tap("Edges/on");
        visit.Back();
    }

    private static void SetOut(Visit visit, int node)
    {
        AwaitMap(visit);
        visit.Tap($"NodeButton_{node}");
        if (node == _legs[2].Node) visit.Picture("stage-map-fork");
        visit.Click("ButtonSetOut");
    }

    private static void Celebrate(Visit visit)
    {
        if (UIManager.IsOpen<UILevelUp>()) visit.FirstPicture("captain-level-up");
        visit.ClosePopups();
        visit.FirstPicture("result");
        visit.Tap("ButtonDetail");
        visit.FirstPicture("battle-details");
        visit.Tap("ButtonClose");
        visit.Tap("ButtonOk");
    }

    private static void AwaitMap(Visit visit)
    {
        visit.Await<UISection>();
        visit.ClosePopups();
    }
}
