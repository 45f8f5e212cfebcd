using System.Collections;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Sends the player to the screen that a table row names by its id and a few values.</summary>
public static class RedirectionUI
{
    private const float SecondsBetweenChecks = 0.1f;
    private const int MostChecks = 30;

    private static Routine? _delayAction;

    /// <param name="values">What is missing counts as 0.</param>
    public static void Go(eUIType screen, IReadOnlyList<int>? values = null)
    {
        KillDelayAction();

        var first = values?.ElementAtOrDefault(0) ?? 0;
        var second = values?.ElementAtOrDefault(1) ?? 0;
        switch (screen)
        {
            case eUIType.UIWorld: GoToBlock(first, second); break;
            case eUIType.UIActorList: UIActorList.Open(); break;
            case eUIType.UITeamActor: UITeamActor.Open((uint)Math.Max(0, first)); break;
            case eUIType.UIWeaponList: UIWeaponList.Open(); break;
            case eUIType.UIRecycle: UIRecycle.OpenOverWeapons(); break;
            case eUIType.UIRank: UIRank.Open(Known((eOperationType)first, eOperationType.None)); break;
            case eUIType.UIGacha: UIGacha.Open(); break;
            case eUIType.UISection: UISection.OpenStage(first); break;
            case eUIType.UITask: UITask.Open(Known((eTaskType)first, eTaskType.eTaskType_NewDaily), second); break;
        }
    }

    /// <summary>Runs the action once the condition holds, or never if that takes more than three seconds.</summary>
    public static void DoDelayAction(Func<bool>? condition, Action? action) =>
        _delayAction = condition is null || action is null ? null : RoutineManager.DoRoutine(RunWhen(condition, action));

    /// <summary>Stops the latest delayed action. Older ones run on.</summary>
    [RunHook(RunMoment.AfterQuit)]
    public static void KillDelayAction()
    {
        _delayAction?.Stop();
        _delayAction = null;
    }

    private static void GoToBlock(int blockID, int stageID)
    {
        if (UIManager.GetUIPanel<UIWorld>() is { IsBeingDestoryed: false } world)
        {
            world.SelectBlockStage(blockID, stageID);
            return;
        }

        UIWorld.PreselectBlockStage(blockID, stageID);
        LogicWorld.OpenUIWorld(null);
    }

    private static IEnumerator RunWhen(Func<bool> condition, Action action)
    {
        for (var check = 0; check < MostChecks; check++)
        {
            yield return Wait.Seconds(SecondsBetweenChecks);
            if (!condition()) continue;

            action();
            break;
        }
    }

    private static T Known<T>(T value, T otherwise) where T : struct, Enum => Enum.IsDefined(value) ? value : otherwise;
}
