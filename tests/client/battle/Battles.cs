namespace LanternDrift.Tests;

/// <summary>Takes a game into a real battle, and lets it play itself.</summary>
internal static class Battles
{
    /// <summary>Long frames, for speed, and still above the rate at which the world hides mobs.</summary>
    private const float FrameSeconds = 1 / 20f;

    /// <summary>From the lobby into a section's fight, past the loading screen and the opening dialogue.</summary>
    /// <param name="seed">Decides the waves and the hits.</param>
    public static TestGame StartBattle(this TestGame game, int stage = 101, int node = 1, int block = 1001, int seed = 1)
    {
        Assert.True(Playing.AskToStart(stage, node, block: block));
        game.AwaitBattle(seed);
        UIDialogue.CloseDialogue();
        game.StepUntil(() => !World.IsPause());
        return game;
    }

    /// <summary>After the request to start: until the battle has begun and the loading screen is gone.</summary>
    public static void AwaitBattle(this TestGame game, int seed = 1)
    {
        var before = World.Instance;
        game.StepUntil(() => World.Instance is not null && World.Instance != before);
        World.Instance!.SetNativeInt("Seed", seed);

        game.StepUntil(() => World.Instance._IsStart && !UIManager.IsOpen<UILoading>());
    }

    /// <summary>Steps in automatic play, which also picks cards and opens chests, until the condition holds.</summary>
    public static void AutoPlayUntil(this TestGame game, Func<bool> condition, float withinSeconds = 600)
    {
        World.SetAutoPlayC.Do(World.Instance!, 1);
        for (var end = Time.UnscaledNow + withinSeconds; !condition(); game.Step(seconds: FrameSeconds))
        {
            Assert.True(Time.UnscaledNow < end, $"The battle didn't get there within {withinSeconds} s.");
            if (UIManager.IsOpen<UIDialogue>()) UIDialogue.CloseDialogue();
        }
    }

    /// <summary>Plays until the result panel shows, of a victory or a defeat.</summary>
    public static void AutoPlayToResult(this TestGame game) =>
        game.AutoPlayUntil(() => UIBattle.Instance!._UIBattleResult.IsActive());
}
