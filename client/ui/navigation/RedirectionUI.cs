using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Sends the player to the screen that a table row names by its id and a few values.</summary>
public static class RedirectionUI
{
    /// <param name="values">What is missing counts as 0.</param>
    public static void Go(eUIType screen, IReadOnlyList<int>? values = null)
    {
        var (first, second) = (values?.ElementAtOrDefault(0) ?? 0, values?.ElementAtOrDefault(1) ?? 0);
        switch (screen)
        {
            case eUIType.UIWorld: Routes.ToWorldMap(first, second); break;
            case eUIType.UIActorList: Routes.ToActors(); break;
            case eUIType.UITeamActor: Routes.ToTeam(values is { Count: > 0 } ? (uint)first : GlobalDefine.TeamIdMin); break;
            case eUIType.UIWeaponList: Routes.ToWeapons(); break;
            case eUIType.UIRecycle: Routes.ToRecycling(); break;
            case eUIType.UIRank: Routes.ToRanking(Known((eOperationType)first, eOperationType.None)); break;
            case eUIType.UIGacha: Routes.ToGacha(); break;
            case eUIType.UISection: Routes.ToStage(first); break;
            case eUIType.UITask: Routes.ToTasks(Known((eTaskType)first, eTaskType.eTaskType_NewDaily), second); break;
        }
    }

    private static T Known<T>(T value, T otherwise) where T : struct, Enum => Enum.IsDefined(value) ? value : otherwise;
}
