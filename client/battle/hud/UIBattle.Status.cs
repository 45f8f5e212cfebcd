namespace LanternDrift.Client;

// Clock, goal, kills and the warning. They are read in every frame, and written only when they have changed.
public sealed partial class UIBattle
{
    private const int WarningSeconds = 30;
    private const int CountdownSeconds = 10;
    private const int AllMobs = 0;
    private const int NothingShown = -1;

    [Bound] private SceneObject _clockPlate = null!;

    /// <summary>The clock as it usually looks.</summary>
    [Bound] private Label _textTime = null!;

    /// <summary>The clock when time runs short.</summary>
    [Bound] private Label _textTime2 = null!;

    /// <summary>The last seconds, each with a beat of its animator.</summary>
    [Bound] private Label _textTime3 = null!;

    [Bound] private Animator _animatorTime3 = null!;
    [Bound] private ConditionTarget _targetItem = null!;
    [Bound] private Label _killCountText = null!;
    [Bound] private SceneObject _lowHP = null!;

    /// <summary>The leader's share of health below which the warning shows.</summary>
    private float _lowHPRate;

    private CDatasetStage_sectionData? _sectoinData;
    private int _shownKills = NothingShown;
    private int _shownSeconds = NothingShown;
    private int _shownProgress = NothingShown;

    /// <summary>What a section asks of the squad.</summary>
    private enum ClearType { AllWaves, Kills, HoldOut, Described }

    /// <summary>Seconds of battle without its pauses; 0 without a world.</summary>
    internal static float BattleSeconds => World.Instance is { } world ? World.GetUpdateTimeC.DoOut(world).v0 : 0;

    private static int WholeSeconds => Math.Max(0, (int)BattleSeconds);

    /// <param name="id">0 for any creature.</param>
    public static string GetMobName(int id) =>
        UITools.GetLocalizeText(id == AllMobs ? "ui_battle_9" : GameDataManager.GetData<CDatasetMobData>(id)?.Name.ToString());

    /// <summary>Lets the goal make its entrance once more.</summary>
    public static void ShowTargetFX()
    {
        Instance?._targetItem.SetActive(false);
        Instance?._targetItem.SetActive(true);
    }

    private static int KillsOf(int mobID) => World.Instance is { } world ? World.GetMobKillCountC.DoInOut(world, mobID, 0).v1 : 0;

    /// <summary>Notes the value as shown, and tells whether it is a new one.</summary>
    private static bool Changes(ref int shown, int value)
    {
        var isNew = value != shown;
        shown = value;
        return isNew;
    }

    private void UpdateKillCount()
    {
        if (World.Instance is not null && Changes(ref _shownKills, KillsOf(AllMobs))) _killCountText.Text = $"{_shownKills}";
    }

    private void UpdateTime()
    {
        // A test battle has no section, and so neither clock nor goal.
        _clockPlate.Active = _sectoinData is not null;
        if (_sectoinData is not { } section)
        {
            _textTime.Text = "";
            return;
        }

        var hasLimit = section.TimeLimit > 0;
        var seconds = hasLimit ? Math.Max(0, section.TimeLimit - WholeSeconds) : WholeSeconds;
        if (!Changes(ref _shownSeconds, seconds)) return;

        var clock = seconds switch
        {
            <= CountdownSeconds when hasLimit => _textTime3,
            <= WarningSeconds when hasLimit => _textTime2,
            _ => _textTime,
        };
        _textTime.SetActive(clock == _textTime);
        _textTime2.SetActive(clock == _textTime2);
        _textTime3.SetActive(clock == _textTime3);

        clock.Text = clock == _textTime3 ? $"{seconds}" : $"{seconds / 60:D2}:{seconds % 60:D2}";
        if (clock == _textTime3) _animatorTime3.SetTrigger(_FireHash);
    }

    private void UpdateTarget()
    {
        _targetItem.SetActive(_sectoinData is not null);
        if (_sectoinData is not { } section) return;

        var progress = ((ClearType)section.ClearType, section.ClearVar) switch
        {
            (ClearType.Kills, [var mobID, _, ..]) => KillsOf(mobID),
            (ClearType.HoldOut, _) => WholeSeconds,
            _ => 0,
        };
        if (!Changes(ref _shownProgress, progress)) return;

        if (GoalText(section, progress) is { } text) _targetItem._textCondition.Text = text;
    }

    /// <summary>None where the row doesn't say enough.</summary>
    private static string? GoalText(CDatasetStage_sectionData section, int progress) =>
        ((ClearType)section.ClearType, section.ClearVar) switch
        {
            (ClearType.AllWaves, _) => UITools.GetLocalizeText("ui_battle_30"),
            (ClearType.Kills, [var mobID, var count, ..]) =>
                UITools.GetLocalizeText("ui_battle_10", GetMobName(mobID), progress, count),
            (ClearType.HoldOut, [var seconds, ..]) => UITools.GetLocalizeText("ui_battle_11", progress, seconds),
            (ClearType.Described, _) when BattleRows.StartedSection is { } started =>
                UITools.GetLocalizeText(started.ClearDescription),
            _ => null,
        };

    private void UpdateLowHP()
    {
        if (World.Instance is not { _IsStart: true }) return;

        _lowHP.Active = Actor.MyActor is { } leader && leader.HealthShare() < _lowHPRate;
    }
}
