namespace LanternDrift.Client;

/// <summary>Keeps one indicator for each <see cref="WorldHint"/> that is active.</summary>
public sealed class UIWorldHint : Component
{
    private readonly Dictionary<WorldHint, UIWorldHintItem> _worldHints = [];

    [Bound] private UIWorldHintItem _item = null!;

    /// <summary>In the order of <see cref="WorldHint.Type"/>, as the colours are.</summary>
    [Bound] private Picture[] _icon = [];

    [Bound] private Color[] _bgColor = [];

    private SceneObject _itemRoot = null!;

    public static UIWorldHint? Instance { get; private set; }

    /// <summary>White for a text that is no colour.</summary>
    public static Color HexToColor(string hex) => Color.TryParse(hex, out var color) ? color : Color.White;

    public void AddHint(WorldHint hint)
    {
        if (_worldHints.ContainsKey(hint)) return;

        var item = _itemRoot.AddCloneChild(_item);
        item.Setup(hint, hint._IconTexture ?? _icon[(int)hint._Type], _bgColor[(int)hint._Type]);
        _worldHints[hint] = item;
    }

    public void RemoveHint(WorldHint hint)
    {
        if (_worldHints.Remove(hint, out var item)) item.SceneObject.Destroy();
    }

    protected override void OnCreate()
    {
        Instance = this;
        _itemRoot = new SceneObject("ItemRoot", SceneObject);
        _itemRoot.Add<Box>().FillParent();
        _item.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }
}
