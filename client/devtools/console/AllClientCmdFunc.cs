namespace LanternDrift.Client;

/// <summary>The commands that come with the console. The line of one that returns false goes to the server.</summary>
public static class AllClientCmdFunc
{
    [ClientCmdFunc("test")]
    public static bool Test(CmdParams cmdParams)
    {
        Log.Info("test");
        return true;
    }

    /// <summary>Takes a text, an int, a long, a float and a double.</summary>
    [ClientCmdFunc("testParams")]
    public static bool TestParams(CmdParams cmdParams)
    {
        if (cmdParams.Length < 5) return false;

        Log.Info($"testParams {cmdParams.Get(0)},{cmdParams.ToInt(1)},{cmdParams.ToLong(2)},"
            + $"{cmdParams.ToFloat(3)},{cmdParams.ToDouble(4)}");
        return true;
    }

    [ClientCmdFunc("lobby")]
    public static bool LoadSceneLobby(CmdParams cmdParams)
    {
        SceneManager.Instance?.LoadScene(MainSystem._LobbyScenePath);
        return true;
    }

    /// <summary>The lobby's hub has a button for it too, but only a battle has ground to build on.</summary>
    [ClientCmdFunc("fieldShop")]
    public static bool OpenFieldShop(CmdParams cmdParams)
    {
        UIAntShop.Open();
        return true;
    }

    /// <summary>Only sends the message: no screen of the game listens to it.</summary>
    [ClientCmdFunc("testUIBoss")]
    public static bool TestShowBoss(CmdParams cmdParams)
    {
        var boss = cmdParams.ToInt(0);
        if (boss != 0) UIManager.SendUIMsg(UIMsgId.TestShowBossHP, EventParam<int, int>.Set(boss, cmdParams.ToInt(1)));
        else UIManager.SendUIMsg(UIMsgId.TestHideBossHP, EventParamBase.Data);
        return true;
    }

    [ClientCmdFunc("testConfirm")]
    public static bool TestConfirm(CmdParams cmdParams)
    {
        UIConfirm.Open(LogSubmit, static () => Log.Info("press cancel"), "TestConfirm msg", "TestConfirm title");
        return true;
    }

    [ClientCmdFunc("testHint")]
    public static bool TestHint(CmdParams cmdParams)
    {
        UIHint.Open(LogSubmit, "TestHint msg", "TestHint title");
        return true;
    }

    /// <summary>Takes ids and counts in turn. It shows them and gives nothing.</summary>
    [ClientCmdFunc("testReward")]
    public static bool TestReward(CmdParams cmdParams)
    {
        var (ids, counts) = IdsAndCounts(cmdParams);
        if (ids.Count > 0 && counts.Count > 0) UIReward.ShowReward(ids, counts, "ui_general_24");
        return true;
    }

    [ClientCmdFunc("testRewardPreview")]
    public static bool TestRewardPreview(CmdParams cmdParams)
    {
        var (ids, counts) = IdsAndCounts(cmdParams);
        if (ids.Count > 0 && counts.Count > 0) UIRewardReview.ShowReward(dropGroupID: 0, ids, counts, "test reward");
        return true;
    }

    private static void LogSubmit() => Log.Info("press submit");

    private static (List<int> Ids, List<int> Counts) IdsAndCounts(CmdParams cmdParams)
    {
        List<int> ids = [];
        List<int> counts = [];
        for (var i = 0; i < cmdParams.Length; i++)
            (i % 2 == 0 ? ids : counts).Add(cmdParams.ToInt(i));
        return (ids, counts);
    }
}
