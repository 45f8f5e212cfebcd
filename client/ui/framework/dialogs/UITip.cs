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

    protected override void OnStart()
    {
        Instance = this;
        _opening = false;
        foreach (var item in _tipItemPool.Children)
            item.Active = false;
    }

    protected override void OnUpdate()
    {
        for (var i = _showRoot.Children.Count - 1; i >= 0; i--)
        {
            if (!_showRoot.Children[i].Active) _showRoot.Children[i].SetParent(_tipItemPool);
        }

        if (_textDataList.Count == 0 || TakeItem() is not { } item) return;
        var (text, isKey) = _textDataList.Dequeue();
        item.Get<UITipItem>()!.Show(isKey ? UITools.GetLocalizeText(text) : text);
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

    private SceneObject? TakeItem()
    {
        var item = _tipItemPool.Children is [.., var idle] ? idle
            : _useStackTip && _showRoot.Children is [var oldest, ..] ? oldest
            : null;
        if (item is null) return null;
        item.Active = false;
        item.SetParent(_showRoot);
        item.MoveToLast();
        return item;
    }

    private readonly record struct TextData(string text, bool isKey);
}
