namespace LanternDrift.Client;

/// <summary>Loads a battle that the server knows nothing of, and that therefore costs and earns nothing.</summary>
internal static class TestLaunch
{
    public static void Stage(string scene, ShootGameMain.StageData stage) =>
        DevTools.Run(() => Load(scene, stage, tempSceneID: 0));

    public static void TempScene(CDatasetTemp_sceneData row) => DevTools.Run(() => Load(row.Scene, stage: null, row.ID));

    private static void Load(string scene, ShootGameMain.StageData? stage, int tempSceneID)
    {
        // A load under way would refuse this one, and then find its own hand-over replaced.
        if (SceneManager.Instance is not { IsLoading: false } scenes) return;

        ForgetRealBattle();
        ShootGameMain._NextStageData = stage;
        ShootGameMain._NextTempSceneID = tempSceneID;
        scenes.LoadScene(scene, forceEnter: true);
    }

    /// <summary>Or the test battle would be fought with that one's weapons, and its win reported as that one's.</summary>
    private static void ForgetRealBattle()
    {
        var battle = LogicWorld.Instance;
        battle._SectionDataNow = null;
        battle._StageStartSC = null;
        battle._ActorArsenals.Clear();
        battle._WeaponCombineData.Clear();
    }
}
