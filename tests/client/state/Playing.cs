using LanternDrift.Server;

namespace LanternDrift.Tests;

/// <summary>What the screens would do, and what the player would see.</summary>
internal static class Playing
{
    private static LogicWorld Map => LogicWorld.Instance;

    /// <summary>How many panels of a victory have been shown, as the analytics have heard of them.</summary>
    public static int Victories(this TestRun run) =>
        run.LogLines.Count(line => line.Text.Contains("event Battle_Win", StringComparison.Ordinal));

    /// <summary>Time passes in one long frame, as for a game that was put aside.</summary>
    public static void Pass(this TestGame game, float seconds)
    {
        game.Step(seconds: seconds);
        game.Settle();
    }

    public static bool AskToStart(int stage, int node, bool sweep = false, int block = 1001, uint team = 1)
    {
        var request = Map._StageStartCS;
        request.BlockId = (uint)block;
        request.StageId = (uint)stage;
        request.OrderId = (uint)node;
        request.TeamId = team;
        if (sweep) Map._Sweep = true;
        return Map.SendStage_Start_CS();
    }

    public static void EnterBattle(this TestGame game, int stage, int node)
    {
        Assert.True(AskToStart(stage, node));
        game.StepUntil(() => ShootGameMain.Instance is not null && ShootGameMain._NextStageData is null);
    }

    public static void Win(this TestGame game)
    {
        Map.SendStage_Complete_CS();
        game.Settle();
    }

    public static void ReturnToLobby(this TestGame game)
    {
        UIBattle.LeaveBattle(null, null);
        game.StepUntil(() => game.IsInLobby);
        game.Settle();
    }

    public static void Play(this TestGame game, int stage, int node)
    {
        game.EnterBattle(stage, node);
        game.Win();
        game.ReturnToLobby();
    }

    public static void Reconnect(this TestGame game)
    {
        NetManager.Instance.DisConnect();
        LogicLogin.Instance.Reconnect();
        game.AwaitLogin();
    }

    public static void LogInAsAnother(this TestGame game)
    {
        LogicLogin.Instance.SendLogin(LocalServer.Host, $"{LoginInfo.korrid + 1}", game.Server.Port);
        game.AwaitLogin();
    }

    public static void AwaitLogin(this TestGame game)
    {
        game.StepUntil(() => LogicLogin.Instance.IsLoggedIn);
        game.Settle();
    }

    /// <summary>Waits for a hint with this text, and presses its button.</summary>
    public static void ConfirmHint(this TestGame game, string text)
    {
        game.StepUntil(UIManager.IsOpen<UIHint>);
        game.StepSeconds(1);
        Assert.Contains(Hand.Texts(), shown => shown.Contains(text, StringComparison.Ordinal));
        game.Click("UIHint/ButtonSubmit");
        game.StepUntil(() => !UIManager.IsOpen<UIHint>());
    }
}
