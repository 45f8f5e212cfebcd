using static LanternDrift.Client.UIItemView;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>
/// Puts the large art of an item into a view or onto a card: the keeper or weapon that it stands for, or else its icon.
/// A keeper on the whole screen is an object that moves; all other art is a picture.
/// </summary>
public sealed class ItemArt(WidgetGroup pictureView, Image picture, WidgetGroup objectView, SceneObject objectRoot)
{
    private SceneObject? _curGo;

    /// <summary>Counts the items, so that a keeper who arrives after the next item is known to be late.</summary>
    private int _request;

    public void Clear()
    {
        _request++;
        pictureView.Hide();
        objectView.Hide();
        _curGo?.Destroy();
        _curGo = null;
    }

    /// <param name="onPlaced">For a picture it runs at once, without waiting for the file.</param>
    public void LoadGraphic(in CDatasetItemData item, eItemViewType type, Action? onPlaced)
    {
        Clear();
        var art = ArtOf(item, type);
        var isKeeper = item.TransformType == (int)eItemTransformType.Actor;

        if (string.IsNullOrEmpty(art)) LoadImage(item.Icon, onPlaced);
        else if (isKeeper && type == eItemViewType.FullScreen) LoadActor(art, item.Icon, onPlaced);
        else LoadImage(art, onPlaced);
    }

    private static string? ArtOf(in CDatasetItemData item, eItemViewType type) => type switch
    {
        eItemViewType.FullScreen => item.Actor()?.Img.Text ?? item.Weapon()?.Img.Text,
        eItemViewType.Vertical => item.Actor()?.Gacha.Text ?? item.Weapon()?.Gacha.Text,
        _ => null,
    };

    private void LoadActor(string address, string fallback, Action? onPlaced)
    {
        var request = _request;
        LoadFileManager.LoadAndInstantiate<SceneObject>(address, objectRoot).Completed += keeper =>
        {
            if (request != _request || objectRoot.IsNull())
            {
                keeper?.DestroyNow();
            }
            else if (keeper is null)
            {
                LoadImage(fallback, onPlaced);
            }
            else
            {
                _curGo = keeper;
                keeper.Get<Puppet>()?.Late = true;
                objectView.Show();
                onPlaced?.Invoke();
            }
        };
    }

    private void LoadImage(string address, Action? onPlaced)
    {
        UITools.SetRawImage(picture, address, hideWhenFailed: true);
        pictureView.Show();
        onPlaced?.Invoke();
    }
}
