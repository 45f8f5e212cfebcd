/*
 * Chooses by the condition's type what the localized text is filled with: the count and a
 * looked-up name, the count and the bare value, the count alone, or nothing.
 */
using static Msg.eTaskRequireType;

namespace LanternDrift.Client;

/// <summary>Words a task's condition: its text with the count, and with the name of the thing that it is about.</summary>
public static class TaskName
{
    /// <param name="eType">An <see cref="eTaskRequireType"/>.</param>
    public static string Get(int eType, string textKey, int conditionValue, int conditionCount)
    {
        // An item or mob without a row fails its guard and falls to the last case, with the count
        // alone. A stage or block without a row still goes through Naming, with a null key.
        return (eTaskRequireType)eType switch
        {
            eTaskRequireType_Items when Row<CDatasetItemData>() is { } item => Naming(item.Name),
            eTaskRequireType_KillMob when Row<CDatasetMobData>() is { } mob => Naming(mob.Name),
            eTaskRequireType_ActorUpgrade or eTaskRequireType_WeaponUpgrade =>
                UITools.GetLocalizeText(textKey, conditionCount, conditionValue),
            eTaskRequireType_PassSomeStage or eTaskRequireType_StageKillMobAccu or eTaskRequireType_StageKillMobAccu_Day =>
                Naming(Row<CDatasetStageData>()?.Name.Text),
            eTaskRequireType_PassSomeBlock or eTaskRequireType_PasBlockAnyOneStage or eTaskRequireType_EnterBlockAnyOneStage
                or eTaskRequireType_PasBlockAnyOneStage_Day => Naming(Row<CDatasetWorld_blockData>()?.Name.Text),
            eTaskRequireType_WatchRanking or eTaskRequireType_OpenUI or eTaskRequireType_WatchRanking_Day =>
                UITools.GetLocalizeText(textKey),
            _ => UITools.GetLocalizeText(textKey, conditionCount),
        };

        // The condition's value is the row's id, in the table that the case names.
        T? Row<T>() where T : unmanaged, IRecord => GameDataManager.GetData<T>(conditionValue);

        // The name is itself a text key, so it is localized before it goes in.
        string Naming(string? nameKey) => UITools.GetLocalizeText(textKey, conditionCount, UITools.GetLocalizeText(nameKey));
    }
}
