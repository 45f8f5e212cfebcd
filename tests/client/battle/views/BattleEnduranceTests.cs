/*
 * Runs real battles on damaged game data, and six in a row in one game, to show that they still
 * end and leave nothing behind. The data tests give StoryRun.With pairs of a path and a changed
 * text, which Mended and WithoutRow make through Changed in memory, without touching the file. The
 * last test calls Fight and then Count for each battle. Fight has to be back in the lobby with all
 * panels closed before Count looks, or the counts wouldn't compare.
 */
using System.Runtime.CompilerServices;
using static LanternDrift.Client.World.EventType;

namespace LanternDrift.Tests;

public sealed class BattleEnduranceTests
{
    [Fact]
    public void Missing_models_and_effects_are_told_once_each_and_the_battle_is_still_won()
    {
        using var game = StoryRun.With(
            Mended("mob", "mob/mob_501", "mob/nothing"),
            Mended("bullet", "pickup/spark1", "pickup/nothing"),
            Mended("res_prefab", "fx/hit", "fx/nothing"));
        game.ExpectError("Load Mob(");

        game.StartBattle().AutoPlayToResult();

        Assert.True(Assert.Single(game.Sent<Stage_Complete_CS>()).BattleLv > 1);
        Assert.True(UIBattle.Instance!._BattleLevel > 1);
        var told = game.LogLines.Select(line => line.Text).Where(text => text.Contains("/nothing")).ToList();
        // The list equals its own Distinct only if no text repeats. At least three lines are asked
        // for, as many as there are broken paths.
        Assert.Equal(told.Distinct(), told);
        Assert.True(told.Count >= 3);
    }

    [Theory]
    [InlineData("mob", 501)]
    [InlineData("attributes", 501)]
    [InlineData("bullet", 1)]
    [InlineData("skill", 300101)]
    [InlineData("res_prefab", 1001)]
    public void A_missing_row_is_told_once_and_the_battle_is_still_won(string table, int id)
    {
        using var game = StoryRun.With(WithoutRow(table, id));

        game.StartBattle().AutoPlayToResult();

        Assert.Equal(1, game.Victories());
        // The text matches the beginning of a number too: for id 1, a warning with " 12" would
        // count as a second line and fail the test.
        Assert.Single(game.LogLines, line => line.Level != LogLevel.Info && line.Text.Contains($" {id}"));
    }

    [Fact]
    public void A_battle_without_its_HUD_leads_back_to_the_lobby()
    {
        using var game = StoryRun.With((UIBattle.Address, "<object/>"));
        game.ExpectError("The battle can't begin");

        Playing.AskToStart(101, 1);
        // The world must have appeared first. Otherwise the next wait could end at once, in the
        // lobby that the game hasn't left yet.
        game.StepUntil(() => World.Instance is not null);
        game.StepUntil(() => game.IsInLobby);
    }

    [Fact]
    public void Battles_that_are_won_lost_and_left_leave_nothing_behind()
    {
        using var game = new TestGame().LogIn();
        List<(int Objects, int Twins)> left = [];
        List<WeakReference> worlds = [];
        // Null means that the battle is left in the middle of the fight. Each of the three ends
        // comes twice.
        foreach (var end in new World.EventType?[] { eSuccessEnd, eFailEnd, null, eSuccessEnd, eFailEnd, null })
        {
            worlds.Add(Fight(game, end));
            left.Add(Count());
        }

        // The first two counts are left out, so things that are made once and then kept do no
        // harm. The other four must be equal.
        Assert.Single(left[2..].Distinct());
        Assert.Equal((0, 0, 0, false), (Actor._Actors.Count, Mob._Mobs.Count, FXFlyToPlayer._FlyingCounter, World.IsPause()));

        // A weak reference stays alive until a collection has run. The world of the last battle is
        // exempt from the check.
        GC.Collect();
        Assert.DoesNotContain(worlds[..^1], world => world.IsAlive);
    }

    /// <summary>
    /// Breaks a reference: "mob/mob_501.prefab" becomes "mob/nothing.prefab" wherever the table
    /// names it.
    /// </summary>
    private static (string, string) Mended(string table, string from, string to) =>
        Changed(table, text => text.Replace($"{from}.prefab", $"{to}.prefab"));

    /// <summary>
    /// Relies on one row per line with the ID first. The comma after the id keeps row 5010 when 501
    /// is dropped. If no row matches, the table stays as it was.
    /// </summary>
    private static (string, string) WithoutRow(string table, int id) =>
        Changed(table, text => string.Join('\n', text.Split('\n').Where(row => !row.StartsWith($"{{\"ID\": {id},"))));

    private static (string, string) Changed(string table, Func<string, string> change)
    {
        var path = $"AddressableBundle/GameData/{table}.json";
        return (path, change(File.ReadAllText(Path.Combine(Folders.FindContent(), path))));
    }

    // Not inlined, or the test itself would keep the world alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Fight(TestGame game, World.EventType? end)
    {
        const int oneSectionStage = 301;
        const int supplyBlock = 3001;
        game.StartBattle(oneSectionStage, block: supplyBlock);
        var world = new WeakReference(World.Instance);
        // The battle ends or is left while an orb is in flight, so the counter of flying orbs has
        // something to clear.
        game.AutoPlayUntil(() => FXFlyToPlayer._FlyingCounter > 0);
        if (end is { } type)
        {
            Reports.Raise(type);
            game.AutoPlayToResult();
        }

        // Taken before the return to the lobby, while the battle's camera is still there to ask.
        var picture = CameraController._Camera!.Target!;
        game.ReturnToLobby();
        game.StepSeconds(1);
        Assert.True(picture.IsDisposed, "The battle's last picture keeps its textures.");

        UIManager.CloseUIPanelAll();
        game.Step(2);
        return world;
    }

    private static (int Objects, int Twins) Count()
    {
        // The sound players come from a pool that has a limit of its own.
        var objects = Scenes.Roots.SelectMany(root => root.Tree()).Count(each => each.Get<AudioObject>() is null);
        return (objects, Enumerable.Range(0, 10_000).Count(index => NativeComponent.IndexToReference(index) is not null));
    }
}
