namespace LanternDrift.Client;

/// <summary>One unlock condition and the controls that wait for it. While it is locked, a cover button lies over each.</summary>
public sealed class UnlockGroupInfo
{
    public const string EmptyCoverAddress = "AddressableBundle/UI/UIUnlock/ButtonUnlockHint_Empty" + Template.Extension;

    private readonly Dictionary<Box, Button> _coverButtonsDict = [];

    /// <summary>The cover of a control that names none.</summary>
    public static string DefaultCoverObjPath { get; set; } = EmptyCoverAddress;

    [Bound] public int UnlockId { get; set; }

    [Bound] public List<SelectableUnlockItem> SelectableItems { get; set; } = [];

    /// <summary>A template may name them; locking does nothing to them.</summary>
    [Bound] public List<GraphicUnlockItem> GraphicItems { get; set; } = [];

    /// <summary>The state that was last applied.</summary>
    public bool IsUnlock { get; private set; }

    public void SetUnlock(bool unlocked)
    {
        IsUnlock = unlocked;
        foreach (var item in SelectableItems)
        {
            if (item.SelectableObj.IsNull()) continue;

            item.SelectableObj.Interactable = unlocked;
            SetCover(item.SelectableObj.Box, item.CoverPrefab);
        }
    }

    public void ClearLockButtons()
    {
        foreach (var cover in _coverButtonsDict.Values)
            cover.SceneObject.Destroy();
        _coverButtonsDict.Clear();
    }

    public void ShowLockTips() => GoButton.ShowLockTips(UnlockId);

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => DefaultCoverObjPath = EmptyCoverAddress;

    private void SetCover(Box control, SceneObject? coverPrefab)
    {
        if (_coverButtonsDict.TryGetValue(control, out var cover))
        {
            cover.SetActive(!IsUnlock);
        }
        else if (coverPrefab is not null)
        {
            PrepareCover(control, coverPrefab.Copy(control.SceneObject));
        }
        else
        {
            LoadFileManager.LoadAndInstantiate<SceneObject>(DefaultCoverObjPath, control.SceneObject).Completed +=
                loaded => PrepareCover(control, loaded);
        }
    }

    private void PrepareCover(Box control, SceneObject? made)
    {
        if (made is null) return;

        // An earlier load for the same control may have arrived first.
        if (made.Get<Button>() is not { } cover || !_coverButtonsDict.TryAdd(control, cover))
        {
            made.Destroy();
            return;
        }

        cover.Clicked += ShowLockTips;
        made.SiblingIndex = control.SceneObject.Children.Count - 1;
        cover.Box.FillParent();
        cover.Box.Pivot = new Vector2(0.5f);
        made.Active = !IsUnlock;
    }
}
