namespace LanternDrift.Client;

/// <summary>One find, large: its art, name, rarity and whether it is new. For the item show and the draw.</summary>
public sealed class UIItemView : Component
{
    [Bound] private WidgetGroup _viewImage = null!;
    [Bound] private Image _rawImgMain = null!;
    [Bound] private WidgetGroup _viewSceneObject = null!;
    [Bound] private SceneObject _sceneObjectRoot = null!;
    [Bound] private Graphic? _imageNew;
    [Bound] private UIRarity? _uiRarity;
    [Bound] private Animator? _animator;

    /// <summary>The animator's state that reveals a find.</summary>
    [Bound] private string _playHashKey = "Base Layer.ViewItemFullScreen";

    private eItemViewType _viewType;

    public enum eItemViewType { None, FullScreen, Vertical }

    private ItemArt Art => field ??= new ItemArt(_viewImage, _rawImgMain, _viewSceneObject, _sceneObjectRoot);

    public void SetImageType(eItemViewType type) => _viewType = type;

    public void SetData(ItemEx? reward, Action? onLoadImageCompleted)
    {
        if (reward is not null) SetData((int)reward.Id, reward.IsNew, onLoadImageCompleted);
    }

    public void SetData(int itemId, bool isNew, Action? onLoadImageCompleted) =>
        SetData(GameDataManager.GetData<CDatasetItemData>(itemId), isNew, onLoadImageCompleted);

    /// <summary>Without a row the view stays as it is, but reports all the same: its owner's buttons wait for that.</summary>
    /// <param name="onLoadImageCompleted">Runs when the art is in place, unless another item has taken over by then.</param>
    public void SetData(CDatasetItemData? row, bool isNew, Action? onLoadImageCompleted)
    {
        if (row is not { } item)
        {
            onLoadImageCompleted?.Invoke();
            return;
        }

        Reset();
        _uiRarity?.SetName(UITools.GetLocalizeText(item.Name));
        _uiRarity?.SetRarity(item.Rarity);
        _imageNew.SetActive(isNew);
        Art.LoadGraphic(item, _viewType, onLoadImageCompleted);
    }

    public void Play()
    {
        _animator?.Enabled = true;
        _animator?.Play(_playHashKey);
    }

    public void Stop() => _animator?.Enabled = false;

    public void Reset()
    {
        // Held at the reveal's first frame, so that the next name doesn't show before its art.
        Play();
        Stop();
        Art.Clear();
    }
}
