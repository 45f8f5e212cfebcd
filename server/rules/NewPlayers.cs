/*
 * Loads a first state, from the configured file or else from an embedded resource, and makes a
 * running player of it. Begin moves its times to the present, adds the missing teams, and then
 * hands out the defaults of the tables if the state has no actors. The teams have to exist before
 * the defaults, because a default actor may take a seat in one.
 */
namespace LanternDrift.Server;

internal static class NewPlayers
{
    private enum DefaultKind { Item = 1, Actor = 2, Weapon = 3 }

    public static SavedPlayer Read(ServerOptions options)
    {
        if (options.FirstStateFile is { } path) return PlayerJson.ReadChecked(File.ReadAllBytes(path));
        // Resource names are case-sensitive, so the embedded one has to be in lower case.
        using var file = typeof(NewPlayers).Assembly.GetManifestResourceStream(options.FirstState.ToString().ToLowerInvariant())!;
        var json = new byte[file.Length];
        file.ReadExactly(json);
        return PlayerJson.ReadChecked(json);
    }

    /// <summary>Makes a player of a first state: places it in time, and completes it from the tables.</summary>
    public static void Begin(this Turn turn)
    {
        PlaceInTime(turn);
        for (var id = GlobalDefine.TeamIdMin; id <= GlobalDefine.TeamIdMax; id++)
        {
            if (turn.Player.TeamOf(id) is null) turn.Player.Teams.Add(new SavedTeam { Id = id });
        }

        // A first state with a roster of its own brings everything along.
        if (turn.Player.Actors.Count > 0) return;

        foreach (var row in turn.Tables.All<CDatasetPlayer_defaultData>())
            GiveDefault(turn, row);
    }

    /// <summary>A first state's times move with its creation, and its day, week and rounds are the running ones.</summary>
    private static void PlaceInTime(Turn turn)
    {
        var player = turn.Player;
        var shift = turn.Now - player.Created;
        // Has to be set before the rounds are placed below, since LatestRound counts from the day
        // of creation.
        player.Created = turn.Now;
        foreach (var owned in player.Actors.Concat<SavedGrowth>(player.Weapons))
            owned.Time += shift;

        foreach (var stack in player.Bag)
            stack.Time += shift;

        // With a creation at 1000 and now at 5000, mail of 1600 moves to 5600 and stays 600
        // seconds younger than the player.
        foreach (var mail in player.Mail)
            mail.Time += shift;

        player.Pulls = player.Pulls.ConvertAll(pull => pull with { Time = pull.Time + shift });
        // Only the bounds are new. The deeds already counted stay, as they do for the week and the
        // rounds.
        player.Day = turn.Today() with { Deeds = player.Day.Deeds };
        player.Week = turn.ThisWeek() with { Deeds = player.Week.Deeds };
        foreach (var round in player.Activities)
        {
            if (turn.Tables.Find<CDatasetActivityData>(round.ActivityId) is { } row)
                round.Period = turn.LatestRound(row) with { Deeds = round.Period.Deeds };
        }
    }

    private static void GiveDefault(Turn turn, CDatasetPlayer_defaultData row)
    {
        switch ((DefaultKind)row.Type)
        {
            case DefaultKind.Item:
                turn.Grant(row.TargetID, row.TargetNum);
                break;
            case DefaultKind.Actor:
                turn.AddActor((uint)row.TargetID);
                // For an actor the number is a seat counted from 1, not an amount: 2 fills index
                // 1, and 0 leaves the actor out of the team.
                if (row.TargetNum > 0) turn.Player.TeamOf(GlobalDefine.TeamIdMin)!.Seats[row.TargetNum - 1] = (uint)row.TargetID;
                break;
            case DefaultKind.Weapon:
                for (var i = 0; i < row.TargetNum; i++)
                    turn.AddWeapon((uint)row.TargetID);
                break;
            default:
                throw new InvalidDataException($"Row {row.ID} of player_default has the unknown type {row.Type}.");
        }
    }
}
