namespace LanternDrift.Client;

/// <summary>The rows of the tables that several of the battle's panels look up.</summary>
internal static class BattleRows
{
    /// <summary>The section that the server has started. None in a story battle or a developer's.</summary>
    public static CDatasetStage_sectionData? StartedSection =>
        LogicWorld.Instance._StageStartSC is { } start ? Section((int)start.SectionId) : null;

    public static bool IsStoryBattle => LogicWorld.Instance._SectionDataNow?.Type == LogicWorld.SectionType.eStageActor;

    /// <summary>The squad that the story battle brings along.</summary>
    public static CDatasetStage_actorData? StorySquad => IsStoryBattle
        ? GameDataManager.GetData<CDatasetStage_actorData>(LogicWorld.Instance._SectionDataNow!.StageActorID)
        : null;

    public static CDatasetStage_sectionData? Section(int id) => GameDataManager.GetData<CDatasetStage_sectionData>(id);

    public static CDatasetActorData? Actor(int id) => GameDataManager.GetData<CDatasetActorData>(id);

    public static CDatasetWeaponData? Weapon(int id) => GameDataManager.GetData<CDatasetWeaponData>(id);

    public static CDatasetArsenalData? Arsenal(int id) => GameDataManager.GetData<CDatasetArsenalData>(id);

    public static bool IsSupport(this CDatasetWeaponData weapon) =>
        weapon.WeaponType == (int)GlobalEnum.eWeaponType.CommonSupport;

    public static int TopLevelOf(int weaponID) => LogicWeapon.GetMaxArsenalLv((uint)weaponID, 1);

    /// <summary>The names of a stage and of one of its sections; none if a row is missing.</summary>
    public static string? TitleOf(uint stageID, uint sectionID)
    {
        if (GameDataManager.GetData<CDatasetStageData>(stageID) is not { } stage) return null;
        if (Section((int)sectionID) is not { } section) return null;

        var stageName = UITools.GetLocalizeText(stage.Name);
        var sectionName = UITools.GetLocalizeText(section.Name);
        return UITools.GetLocalizeText("ui_general_39", stageName, sectionName);
    }
}
