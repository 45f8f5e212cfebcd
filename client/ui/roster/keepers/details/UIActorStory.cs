namespace LanternDrift.Client;

/// <summary>A sheet for one chapter of an actor's story. The tables hold no chapters, and no screen leads here.</summary>
public sealed class UIActorStory : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIActor/UIActorStory" + Template.Extension;

    [Bound] private Button _btnReturn = null!;
    [Bound] private Label _textStory = null!;

    private uint _baseId;
    private int _storyIndex;

    public void SetData(uint baseId, int storyIndex)
    {
        if (baseId == _baseId && storyIndex == _storyIndex) return;

        _baseId = baseId;
        _storyIndex = storyIndex;
        UpdateStory();
    }

    public void UpdateUI() => UpdateStory();

    public void UpdateStory()
    {
        if (GameDataManager.GetData<CDatasetActorData>(_baseId) is not null) _textStory.Text = "";
    }

    protected override void OnCreate() => _btnReturn.Clicked += Close;
}
