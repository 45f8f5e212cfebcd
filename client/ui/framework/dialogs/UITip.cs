namespace LanternDrift.Client;

/// <summary>The toasts: short lines that appear one in a frame and leave by themselves.</summary>
public sealed class UITip : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIConfirm/UITip" + Template.Extension;

    private static readonly Queue<TextData> _textDataList = [];
    private static bool _opening;

    /// <summary>Whether a new toast pushes the oldest out when all items show, or waits for one to leave.</summary>
    [Bound] private bool _useStackTip = true;

    [Bound] private SceneObject _showRoot = null!;
    [Bound] private SceneObject _tipItemPool = null!;

    public static UITip? Instance { get; private set; }

    public override int _SortPriority => 1;

    public override bool _DontDestroy => true;

    public static void ShowTip(string text, bool isKey = true)
    {
        _textDataList.Enqueue(new TextData(text, isKey));
        if (Instance is not null || _opening) return;
        _opening = true;
        UIManager.OpenUIPanel<UIPanelBase>(Address, onDropped: ForgetToasts);
    }

    /// <summary>True while more than one toast shows.</summary>
    public static bool IsPlaying() => Instance?._showRoot.Children.Count > 1;

    /// <summary>For a screen that needs the place where the toasts are.</summary>
    public static void HideAll()
    {
        if (Instance is not { } tips) return;

        foreach (var item in tips._showRoot.Children)
            item.Active = false;
    }

    protected override void OnStart()
    {
        Instance = this;
        _opening = false;
        foreach (var item in _tipItemPool.Children)
            item.Active = false;
    }

    protected override void OnUpdate()
    {
        RecycleItems();
        if (_textDataList.Count > 0) ShowNext();
    }

    protected override void OnDestroy()
    {
        if (Instance != this) return;
        Instance = null;
        ForgetToasts();
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void ForgetToasts()
    {
        _textDataList.Clear();
        _opening = false;
    }

    private void RecycleItems()
    {
        for (var i = _showRoot.Children.Count - 1; i >= 0; i--)
        {
            var item = _showRoot.Children[i];
            if (!item.Active) item.SetParent(_tipItemPool);
        }
    }

    private void ShowNext()
    {
        if (FindItem() is not { } item) return;

        // Off first: an item that shows already begins its motion anew.
        item.Active = false;
        item.SetParent(_showRoot);
        item.MoveToLast();

        var (text, isKey) = _textDataList.Dequeue();
        item.Get<UITipItem>()!.Show(isKey ? UITools.GetLocalizeText(text) : text);
    }

    /// <summary>An idle item, or the one that has shown for longest. Null when the toast has to wait.</summary>
    private SceneObject? FindItem()
    {
        if (_tipItemPool.Children is [.., var idle]) return idle;
        if (_useStackTip && _showRoot.Children is [var oldest, ..]) return oldest;

        return null;
    }

    private readonly record struct TextData(string text, bool isKey);
}
