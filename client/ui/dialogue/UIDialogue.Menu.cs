namespace LanternDrift.Client;

// The buttons around the story: hiding the interface, the log, auto-play, and the developers' choice of a group.
public sealed partial class UIDialogue
{
    private const string GroupPrefix = "Group_";

    /// <summary>Of the skip button, on a row that can't be skipped.</summary>
    private const float RefusingAlpha = 0.4f;

    [Bound] private WidgetGroup _viewMenuButtons = null!;
    [Bound] private Button _btnHideUI = null!;
    [Bound] private Button _btnShowUI = null!;
    [Bound] private Button _btnLog = null!;
    [Bound] private Button _btnSkip = null!;
    [Bound] private Toggle _togglePlayPause = null!;

    /// <summary>Unseen. It takes the back key, which would otherwise act on the screen behind the story.</summary>
    [Bound] private Button _btnBack = null!;

    [Bound] private WidgetGroup _viewLog = null!;
    [Bound] private Button _btnCloseLog = null!;
    [Bound] private Button _btnBesideLog = null!;
    [Bound] private RecyclingList _scrollView = null!;

    [Bound] private WidgetGroup _viewDebug = null!;
    [Bound] private WidgetGroup _viewDebugMenu = null!;
    [Bound] private Toggle _toggleDebug = null!;
    [Bound] private Dropdown _dropdownDialogueGroup = null!;
    [Bound] private Button _btnChangeDialogue = null!;

    /// <summary>Whether auto-play was on before the log or the hidden interface stopped it.</summary>
    private bool _lastPlayState = true;

    /// <summary>Without the interface the picture stands still, and everybody in it is lit.</summary>
    public void SetVisibleUI(bool visible)
    {
        if (visible)
        {
            RestoreAutoPlay();
            _actorImages.ForEach(static slot => slot.ResetColor());
        }
        else
        {
            HoldAutoPlay();
            _actorImages.ForEach(static slot => slot.ChangeColor(Color.White));
        }

        _viewMenuButtons.SetVisible(visible);
        (_dialogueIsCenter ? _viewDialogueCenter : _viewDialogue).SetVisible(visible);
        if (_isOptionsShow) _viewOptions.SetVisible(visible);
        _btnShowUI.SetActive(!visible);
        if (IsDebugMode) _viewDebug.SetVisible(visible);
    }

    /// <summary>For a view that makes an entrance, or takes room: it is also switched off while it is hidden.</summary>
    private static void Present(WidgetGroup view, bool visible)
    {
        view.SetVisible(visible);
        view.SetActive(visible);
    }

    private static void OnCellRefresh(SceneObject cell, int index) => cell.Get<UIDialogueLog>()?.SetData(_logs[index]);

    private static void PlayChosenGroup() => OpenDialogue(
        CurrentGroupIndex, isDebugMode: true, static group => Log.Info($"[UIDialogue] Debug Dialogue Close ! , GroupId:{group}"));

    private void BindMenu()
    {
        _btnHideUI.Clicked += () => SetVisibleUI(false);
        _btnShowUI.Clicked += () => SetVisibleUI(true);
        _btnLog.Clicked += OpenLog;
        _btnCloseLog.Clicked += CloseLog;
        _btnBesideLog.Clicked += CloseLog;
        _btnSkip.Clicked += Skip;
        _btnBack.Clicked += GoBack;
        _togglePlayPause.Changed += on => _isAutoPlay = on;
    }

    private void UpdateSkipButton() =>
        _btnSkip.SceneObject.GetOrAdd<WidgetGroup>().Alpha = ContainsFlag(eDialogueFlag.NoSkip) ? RefusingAlpha : 1;

    private void BindDebugMenu()
    {
        List<int> groups = [];
        GameDataManager.LoopTable<CDatasetDialogueData>(row =>
        {
            groups.Add(row.Group);
            return false;
        });
        _dropdownDialogueGroup.SetEntries(groups.Distinct().Select(static group => $"{GroupPrefix}{group}"));
        _dropdownDialogueGroup.SetSilently(0);

        _dropdownDialogueGroup.Changed += _ => ChooseGroup();
        _toggleDebug.Changed += on => Present(_viewDebugMenu, on);
        _btnChangeDialogue.Clicked += PlayChosenGroup;
    }

    private void ChooseGroup()
    {
        var number = _dropdownDialogueGroup.ChosenText.Replace(GroupPrefix, "", StringComparison.Ordinal);
        CurrentGroupIndex = DialoguePieces.IdIn(number) ?? CurrentGroupIndex;
    }

    private void ResetMenu()
    {
        // A new group may begin while the old one's log is open, or its interface hidden.
        if (_viewLog.IsActive()) CloseLog();
        if (_btnShowUI.IsActive()) SetVisibleUI(true);

        _lastPlayState = _togglePlayPause.IsOn;
        Present(_viewDebug, IsDebugMode);
    }

    private void GoBack()
    {
        if (_viewLog.IsActive()) CloseLog();
        else if (_btnShowUI.IsActive()) SetVisibleUI(true);
        else Skip();
    }

    private void OpenLog()
    {
        HoldAutoPlay();
        _scrollView.SetFill(OnCellRefresh);
        _scrollView.Count = _logs.Count;
        Present(_viewLog, true);
        _scrollView.RefreshAll();
        _scrollView.VerticalPosition = 0;
    }

    private void CloseLog()
    {
        RestoreAutoPlay();
        Present(_viewLog, false);
    }

    private void HoldAutoPlay()
    {
        _lastPlayState = _togglePlayPause.IsOn;
        _togglePlayPause.IsOn = false;
    }

    private void RestoreAutoPlay() => _togglePlayPause.IsOn = _lastPlayState;
}
