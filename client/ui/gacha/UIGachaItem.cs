/*
 * Shows one drawn item with its art, name and rarity, and the shards given for it if there are
 * any. SetData prepares the card while its animator's object is inactive; Play and
 * PlayResolveItems then activate the objects, which starts their animations. HasResolveItems tells
 * whether there are shards to show and also decides which tip a click opens.
 */
namespace LanternDrift.Client;

/// <summary>The card of one find. A keeper who was known already wears the cell of the shards that came instead.</summary>
public sealed class UIGachaItem : Component
{
    [Bound] private eImageType _imageType;
    [Bound] private Button? _btnItem;
    [Bound] private WidgetGroup _viewIcon = null!;
    [Bound] private Image _rawImgIcon = null!;
    [Bound] private WidgetGroup _viewSceneObject = null!;
    [Bound] private SceneObject _sceneObjectRoot = null!;
    [Bound] private Graphic? _imageNew;
    [Bound] private UIRarity? _uiRarity;
    [Bound] private UIItemIcon? _itemIconResolveItems;

    // Each plays when its object is shown.
    [Bound] private Animator _animator = null!;
    [Bound] private Animator? _animatorResolveItems;

    /// <summary>
    /// Null until SetData has found a row; a click opens no tip until then.
    /// </summary>
    private CDatasetItemData? _curItemData;

    /// <summary>
    /// The values equal those of UIItemView.eItemViewType, because SetData casts from one to the
    /// other. A new member needs its counterpart there.
    /// </summary>
    public enum eImageType
    {
        None = UIItemView.eItemViewType.None,
        FullScreen = UIItemView.eItemViewType.FullScreen,
        Vertical = UIItemView.eItemViewType.Vertical,
    }

    /// <summary>
    /// True only if the card has both the icon and the animator for shards, and the shards have an
    /// item row.
    /// </summary>
    public bool HasResolveItems { get; private set; }

    /// <summary>
    /// Created on first use and then kept, so the bound views must be set by that time.
    /// </summary>
    private ItemArt Art => field ??= new ItemArt(_viewIcon, _rawImgIcon, _viewSceneObject, _sceneObjectRoot);

    /// <summary>
    /// Counts from the next SetData on; art that is loaded already isn't changed.
    /// </summary>
    public void SetImageType(eImageType type) => _imageType = type;

    /// <summary>The card stays unseen until <see cref="Play"/>. A reward without a row changes nothing.</summary>
    public void SetData(ItemEx? itemEx, Action? onLoadImageCompleted)
    {
        // On this way out onLoadImageCompleted isn't called either.
        if (itemEx is null || GameDataManager.GetData<CDatasetItemData>(itemEx.Id) is not { } item) return;

        Stop();
        _curItemData = item;
        SetResolveItems(itemEx.ResolveItems);
        _uiRarity?.SetName(UITools.GetLocalizeText(item.Name));
        _uiRarity?.SetRarity(item.Rarity);
        _imageNew.SetActive(itemEx.IsNew);
        Art.LoadGraphic(item, (UIItemView.eItemViewType)_imageType, onLoadImageCompleted);
    }

    public void Play() => _animator.SetActive(true);

    public void Stop() => _animator.SetActive(false);

    public void PlayResolveItems() => _animatorResolveItems.SetActive(true);

    protected override void OnCreate()
    {
        _itemIconResolveItems?.CustomOnClickFunc = (_, _) => OpenTip();
        _btnItem?.Clicked += OpenTip;
    }

    private void SetResolveItems(Item? shards)
    {
        // Reset before the checks, so that a card filled again doesn't keep the shards of its last
        // item.
        HasResolveItems = false;
        _animatorResolveItems.SetActive(false);
        if (_itemIconResolveItems is null || _animatorResolveItems is null) return;
        if (shards is null || GameDataManager.GetData<CDatasetItemData>(shards.Id) is null) return;

        HasResolveItems = true;
        _itemIconResolveItems.SetData(ItemAmount.Of(shards));
    }

    private void OpenTip()
    {
        // HasResolveItems is set only after the icon was found not to be null, which is why the
        // null check can be waived here. Without shards, an actor opens no tip and other items
        // open theirs by row ID.
        if (HasResolveItems)
            UIItemTip.Open(_itemIconResolveItems!.Guid, _itemIconResolveItems.BaseId);
        else if (_curItemData is { TransformType: not (int)GlobalEnum.eItemTransformType.Actor } item)
            UIItemTip.Open(0, (uint)item.ID);
    }
}
