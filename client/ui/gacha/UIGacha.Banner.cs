/*
 * Shows the chosen pool's banner, either a loaded template or the built-in view. UpdateBannerInfo
 * gives new data to a template banner that is already up; otherwise it clears the old one with
 * RemoveBanner and starts afresh. A load finishes later, so it remembers _bannerRequest and its
 * result is used only if no RemoveBanner has run since. A template that can't be had falls back to
 * the built-in view.
 */
namespace LanternDrift.Client;

// The chosen pool's banner: a template of its own, or a picture in the built-in one.
public sealed partial class UIGacha
{
    [Bound] private WidgetGroup _viewBanner = null!;
    [Bound] private WidgetGroup _viewDefaultBanner = null!;
    [Bound] private Image _rawImageMainBanner = null!;
    [Bound] private Label _textLotteryType = null!;
    [Bound] private Label _textLotteryTitle = null!;
    [Bound] private Label _textLotterySubTitle = null!;
    [Bound] private Label _textLotteryDetail = null!;
    [Bound] private Label _textRemainingTime = null!;

    [Bound] private Color _colorRegularPool = Color.White;
    [Bound] private Color _colorDailyPool = Color.White;
    [Bound] private Color _colorBeginnerPool = Color.White;
    [Bound] private Color _colorEventPool = Color.White;

    private string _curBannerPath = "";
    private UIGachaBanner? _curBanner;

    /// <summary>Counts the banners, so that one which arrives after another pool was chosen is known to be late.</summary>
    private int _bannerRequest;

    public string StrRegularPool { get; private set; } = "Standard Explore";

    public string StrDailyPool { get; private set; } = "Daily Explore";

    public string StrBeginnerPool { get; private set; } = "Beginner's Explore";

    public string StrEventPool { get; private set; } = "Event Explore";

    private void LocalizePoolNames()
    {
        StrEventPool = UITools.GetLocalizeText("ui_gacha_33");
        StrRegularPool = UITools.GetLocalizeText("ui_gacha_34");
        StrDailyPool = UITools.GetLocalizeText("ui_gacha_35");
        StrBeginnerPool = UITools.GetLocalizeText("label_draw_beginner");
    }

    private void UpdateBannerInfo(CDatasetGacha_configData row, long endTime)
    {
        // A row without an image leaves the earlier banner standing.
        if (string.IsNullOrEmpty(row.Image)) return;

        // The path alone isn't enough: it is also set while a template loads and for the built-in
        // view. In both cases _curBanner is null and the banner is set up again.
        if (row.Image.Text == _curBannerPath && _curBanner is not null)
        {
            _curBanner.SetData(row, endTime);
            return;
        }

        // Must come before the path is set, which it empties, and before LoadBanner, which takes
        // the number it raises.
        RemoveBanner();
        _curBannerPath = row.Image;
        if (_curBannerPath.Contains(Template.Extension, StringComparison.OrdinalIgnoreCase)) LoadBanner(row, endTime);
        else ShowDefaultBanner(row, endTime, row.Image);
    }

    private void RemoveBanner()
    {
        // Makes a load that is still under way late, even if no other banner follows.
        _bannerRequest++;
        _curBannerPath = "";
        _curBanner?.SceneObject.Destroy();
        _curBanner = null;
        _viewBanner.Hide();
        _viewDefaultBanner.Hide();
    }

    private void LoadBanner(CDatasetGacha_configData row, long endTime)
    {
        // A copy for the callback to compare. If this load has 3 and another pool raises the field
        // to 4, the banner that then arrives is destroyed.
        var request = _bannerRequest;
        LoadFileManager.LoadAndInstantiate<UIGachaBanner>(row.Image, _viewBanner.SceneObject).Completed += banner =>
        {
            // The screen itself may be gone by now, too. Nothing else holds the new banner, so it
            // has to be destroyed here.
            if (request != _bannerRequest || IsDestroyed)
            {
                banner?.SceneObject.DestroyNow();
            }
            else if (banner is null)
            {
                // Uses the row's Button picture, because Image names the template here.
                ShowDefaultBanner(row, endTime, row.Button);
            }
            else
            {
                _curBanner = banner;
                _viewBanner.Show();
                banner.SetData(row, endTime);
            }
        };
    }

    private void ShowDefaultBanner(in CDatasetGacha_configData row, long endTime, string picture)
    {
        // A type that is none of the three named ones is shown as an event pool.
        var (poolName, color) = (ePoolType)row.Type switch
        {
            ePoolType.Regular => (StrRegularPool, _colorRegularPool),
            ePoolType.Daily => (StrDailyPool, _colorDailyPool),
            ePoolType.Beginner => (StrBeginnerPool, _colorBeginnerPool),
            _ => (StrEventPool, _colorEventPool),
        };

        UITools.SetRawImage(_rawImageMainBanner, picture);
        _textLotteryType.Text = poolName;
        _textLotteryTitle.Text = UITools.GetLocalizeText(row.Name);
        _textLotteryTitle.Color = color;
        // The text gets both guarantee counts as one sum: 10 and 80 would show as 90.
        _textLotterySubTitle.Text = UITools.GetLocalizeText(row.Subtitle, row.GuaranteeCount1 + row.GuaranteeCount2);
        _textLotteryDetail.Text = UITools.GetLocalizeText(row.Description);
        _textRemainingTime.Text = LotteryExtension.TimeLeftText(endTime);
        // A pool without an end has an empty text, so its label is hidden.
        _textRemainingTime.SetActive(endTime != 0);

        _viewDefaultBanner.Show();
        // The view may have been showing before, so the entrance is started over explicitly.
        Restart(_viewDefaultBanner);
    }

    /// <summary>Plays the entrance of an object that is shown already.</summary>
    private static void Restart(Component animated)
    {
        animated.SetActive(false);
        animated.SetActive(true);
    }
}
