/*
 * Shows one pool's picture and outline, and hands the pool's index to the callback from SetData
 * when the player clicks. A click outlines this button but leaves the others as they are.
 */
namespace LanternDrift.Client;

/// <summary>A pool's button in the list beside the banner.</summary>
public sealed class UILotteryItem : Component
{
    [Bound] private Button _btnChangeLottery = null!;
    [Bound] private Image _rawImageLotteryInfo = null!;
    [Bound] private Graphic _imageOutline = null!;

    private int _lotteryIndex = -1;
    private Action<int>? _onItemClick;

    public void SetData(int curSelectIndex, int lotteryIndex, Action<int>? onClickCallback)
    {
        if (lotteryIndex < 0) return;

        _lotteryIndex = lotteryIndex;
        _onItemClick = onClickCallback;
        SetOutline(curSelectIndex == lotteryIndex);
        // Index and callback are set already, so without a row the button still answers clicks and
        // keeps its former picture.
        if (!LogicGacha.Instance.TryGetLotteryData(lotteryIndex, out var pair) || pair.first.Row() is not { } row) return;

        UITools.SetRawImage(_rawImageLotteryInfo, row.Button);
        UIGuideItem.Mark(_btnChangeLottery.SceneObject, $"PoolButton_{row.ID}");
    }

    public void SetOutline(bool enable) => _imageOutline.Enabled = enable;

    protected override void OnCreate() => _btnChangeLottery.Clicked += OnClick;

    private void OnClick()
    {
        SetOutline(true);
        _onItemClick?.Invoke(_lotteryIndex);
    }
}
