using System.Collections;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>What every "go" and "find" button does: it leads to its screen, or says what opens that.</summary>
public static class GoButton
{
    /// <summary>A row's access list holds the screen, and then at most so many values.</summary>
    private const int MostAccessValues = 2;

    /// <summary>Leaves only the hub, and opens the screen above it. A condition that isn't met gives its toast instead.</summary>
    /// <param name="unlockId">0 for none. Ask for it beforehand with an <see cref="UnlockComponent"/>: unknown is locked.</param>
    public static void Follow(int unlockId, eUIType screen, IReadOnlyList<int>? values = null)
    {
        if (!IsOpenOrSayWhy(unlockId)) return;

        UIManager.CloseUIPanelLobby();
        RedirectionUI.Go(screen, values);
        RoutineManager.DoRoutine(WakeHubIfNothingComes());
    }

    /// <summary>The same for an item's list, in which the screen comes first and its values follow.</summary>
    public static void FollowAccess(int unlockId, IReadOnlyList<int> access)
    {
        if (access.Count == 0) IsOpenOrSayWhy(unlockId);
        else Follow(unlockId, (eUIType)access[0], [.. access.Skip(1).Take(MostAccessValues)]);
    }

    /// <summary>The toast that says what opens a feature.</summary>
    public static void ShowLockTips(int unlockId)
    {
        var condition = GameDataManager.GetData<CDatasetUnlockData>(unlockId);
        UITip.ShowTip(condition?.Name.Text ?? $"{unlockId} condition fail.");
    }

    /// <summary>The hub hides its buttons until it is told that it is on top. A screen that never opens tells nobody.</summary>
    private static IEnumerator WakeHubIfNothingComes()
    {
        yield return Wait.Until(static () => !UIManager.IsOpeningAny() && !UIScreenBlock.IsLock());
        UIManager.UpdateOnTop();
    }

    private static bool IsOpenOrSayWhy(int unlockId)
    {
        if (unlockId == 0 || LogicUnlock.Instance.CheckCondition(unlockId)) return true;

        ShowLockTips(unlockId);
        return false;
    }
}
