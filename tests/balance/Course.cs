namespace LanternDrift.Tests;

/// <summary>All but the person and the collector take their cards by chance, as the game's auto-play does.</summary>
internal enum Player
{
    Auto,

    /// <summary>Plays as <see cref="Tests.Person"/> does, with a squad at the level that each leg recommends.</summary>
    Person,

    /// <summary>Decides twice a second and badly, sees no shot or charge coming, casts only the leader's ultimate.</summary>
    Clumsy,

    /// <summary>Clumsy, and has raised nobody.</summary>
    Novice,

    /// <summary>Auto-play that takes the cards for the leader's merge.</summary>
    Collector,

    /// <summary>Auto-play until a boss comes. From then on it walks in circles and looks at nothing.</summary>
    Circler,

    /// <summary>Never touches a stick or the ultimate.</summary>
    Still,

    /// <summary>Runs into a corner and stays there.</summary>
    Cornered,
}

/// <summary>A stage, a kind of player, and how far the squad is raised by then.</summary>
internal sealed record Trial(int Stage, uint KeeperLevel, uint WeaponLevel, uint Rank = 0)
{
    public Player Player { get; init; }

    /// <summary>How often it is sailed.</summary>
    public int Voyages => Player switch
    {
        // Only there to get stuck, which a few voyages show.
        Player.Cornered => 12,

        // Its share of merges lies near the target, and over 120 voyages chance alone moves that by four points.
        Player.Collector => 720,
        _ => 120,
    };

    public Team Team { get; init; } = Stage is 101 or 102 ? Team.Starters : Team.WithIlvane;
}

/// <summary>
/// The stages in the order in which a player meets them, with the levels that the rewards up to there pay for. Both 301 and 103
/// may come right after 102, so neither counts on the other's.
/// </summary>
internal static class Course
{
    public static readonly Trial[] Stages =
    [
        new(101, KeeperLevel: 1, WeaponLevel: 1),
        new(102, KeeperLevel: 11, WeaponLevel: 13),
        new(301, KeeperLevel: 11, WeaponLevel: 13),
        new(103, KeeperLevel: 11, WeaponLevel: 13),
        new(302, KeeperLevel: 16, WeaponLevel: 16),
        new(104, KeeperLevel: 16, WeaponLevel: 16),
        new(105, KeeperLevel: 20, WeaponLevel: 20, Rank: 1),
        new(303, KeeperLevel: 26, WeaponLevel: 25, Rank: 1),
        new(201, KeeperLevel: 26, WeaponLevel: 25, Rank: 1),
        new(202, KeeperLevel: 31, WeaponLevel: 29, Rank: 1),
        new(203, KeeperLevel: 36, WeaponLevel: 34, Rank: 1),
        new(204, KeeperLevel: 43, WeaponLevel: 38, Rank: 2),
        new(205, KeeperLevel: 48, WeaponLevel: 39, Rank: 2),
    ];

    public static readonly int[] WithBoss = [105, 303, 203, 205];

    public static readonly Trial[] Trials =
    [
        .. from player in new[] { Player.Auto, Player.Clumsy, Player.Still, Player.Cornered }
           from stage in Stages
           select stage with { Player = player },
        .. from stage in Stages
           from team in Team.All
           where team == Team.Starters || stage.Team != Team.Starters
           select stage with { Player = Player.Person, Team = team },
        .. from stage in Stages
           where WithBoss.Contains(stage.Stage)
           select stage with { Player = Player.Circler },
        new(102, KeeperLevel: 11, WeaponLevel: 13) { Player = Player.Collector },
        new(102, KeeperLevel: 1, WeaponLevel: 1) { Player = Player.Novice },
    ];
}
