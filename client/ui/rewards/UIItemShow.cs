using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Presents finds one by one on the whole screen. Items without a row are left out, and none opens nothing.</summary>
public sealed class UIItemShow : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIItem/UIItemShow" + Template.Extension;

    private readonly List<(CDatasetItemData Item, bool IsNew)> _itemDatas = [];

    [Bound] private Button _btnNext = null!;
    [Bound] private Button _btnSkip = null!;
    [Bound] private UIItemView _itemView = null!;

    private int _curItemIndex = -1;

    public static void Show(IEnumerable<ItemEx?>? items, bool onlyNew, eItemTransformType filterType) =>
        Show(GetFilteredItemDatas(items ?? [], onlyNew, filterType));

    public static void Show(IEnumerable<ItemEx?>? items) => Show(items, onlyNew: false, eItemTransformType.All);

    public static void Show(IEnumerable<Item>? items, bool isNew) => Show(items?.Select(static item => (int)item.Id), isNew);

    public static void Show(IEnumerable<int>? itemIDs, bool isNew) => Show(itemIDs?.Select(id => (id, isNew)));

    public static void Show(IEnumerable<(int Id, bool IsNew)>? items) => Show(
        from each in items ?? []
        let row = GameDataManager.GetData<CDatasetItemData>(each.Id)
        where row is not null
        select (row.Value, each.IsNew));

    public static void Show(IEnumerable<(CDatasetItemData Item, bool IsNew)>? itemDatas)
    {
        if (itemDatas?.ToList() is not { Count: > 0 } sequence) return;

        UIManager.OpenUIPanelHeld<UIItemShow>(Address, show =>
        {
            show.ResetData();
            show._itemDatas.AddRange(sequence);
            show.NextItem();
        });
    }

    public static List<(CDatasetItemData Item, bool IsNew)> GetFilteredItemDatas(
        IEnumerable<ItemEx?> items, bool onlyNew, eItemTransformType filterType)
    {
        List<(CDatasetItemData, bool)> kept = [];
        foreach (var reward in items.OfType<ItemEx>())
        {
            if (GameDataManager.GetData<CDatasetItemData>(reward.Id) is not { } item) continue;

            var type = (eItemTransformType)item.TransformType;
            if (filterType != eItemTransformType.All && filterType != type) continue;

            // A keeper who didn't turn into shards has joined the crew, with or without the mark.
            var hasJoined = type == eItemTransformType.Actor && reward.ResolveItems is null;
            if (!onlyNew || reward.IsNew || hasJoined) kept.Add((item, reward.IsNew));
        }

        return kept;
    }

    protected override void OnCreate()
    {
        _btnSkip.Clicked += Close;
        _btnNext.Clicked += NextItem;
    }

    private void ResetData()
    {
        _curItemIndex = -1;
        _itemDatas.Clear();
    }

    private void NextItem()
    {
        ShowButtons(false);
        if (_curItemIndex + 1 >= _itemDatas.Count)
        {
            Close();
            return;
        }

        var (item, isNew) = _itemDatas[++_curItemIndex];
        _itemView.SetImageType(UIItemView.eItemViewType.FullScreen);
        _itemView.SetData(item, isNew, () =>
        {
            ShowButtons(true);
            _itemView.Play();
        });
    }

    private void ShowButtons(bool shown)
    {
        _btnNext.SetActive(shown);
        _btnSkip.SetActive(shown);
    }
}
