using Lotteries = LanternDrift.Client.Pair<Msg.Quel_Lottery, Msg.Quel_Lottery?>;

namespace LanternDrift.Client;

/// <summary>
/// The screen of the draws. This file has the pools and the replies; the others have the banner, the costs, and the show
/// that follows a draw.
/// </summary>
[UITypeArribute(GlobalEnum.eUIType.UIGacha)]
public sealed partial class UIGacha : UIPanelBase
{
    public const string Address = "AddressableBundle/UI/UIGacha/UIGacha" + Template.Extension;

    /// <summary>The tutorial that leads a player from the first draw to the team.</summary>
    private const int GuideAfterDraw = 18;

    [Bound] private WidgetGroup _viewMain = null!;
    [Bound] private Graphic _imageGalaxyBG = null!;
    [Bound] private Button _btnClose = null!;
    [Bound] private Button _btnDetail = null!;
    [Bound] private Button _btnHistory = null!;
    [Bound] private RecyclingList _scrollViewBannerButtons = null!;
    [Bound] private SceneObject _bgEmpty = null!;

    /// <summary>Unseen, for the back key, which would also reach the buttons of the hidden views.</summary>
    [Bound] private Button _btnBackKey = null!;

    private Lotteries _curLottery;

    /// <summary>The pool that was chosen last. It may have gone from the list since.</summary>
    private uint? _chosenGroup;

    /// <summary>The chosen pool's place in the list, or -1.</summary>
    public int LotteryIndex { get; private set; } = -1;

    private static LogicGacha Gacha => LogicGacha.Instance;

    public static void Open() => UIManager.OpenUIPanel<UIGacha>(Address);

    /// <summary>
    /// Lists the pools that are visible now. The first is chosen to begin with, and later none in the player's stead: when theirs
    /// has gone with the last ticket, the same click would pay diamonds elsewhere.
    /// </summary>
    public void ResetLotteryInfos()
    {
        Gacha.RefreshGachaGroupIds();
        _bgEmpty.Active = Gacha.GachaGroupIds.Count == 0 && LotteryIndex < 0;
        if (Gacha.GachaGroupIds.Count == 0) return;

        LotteryIndex = -1;
        ChangeLottery(_chosenGroup is { } group ? Gacha.GachaGroupIds.IndexOf(group) : 0);
        if (LotteryIndex < 0) ShowAsClosed();
        _scrollViewBannerButtons.Count = Gacha.GachaGroupIds.Count;
        _scrollViewBannerButtons.ScrollTo(0);
    }

    public void ChangeLottery(int newLotteryIndex)
    {
        if (newLotteryIndex == LotteryIndex || !Gacha.TryGetLotteryData(newLotteryIndex, out var pair)) return;

        _curLottery = pair;
        _chosenGroup = pair.first.GroupId;
        LotteryIndex = newLotteryIndex;
        _btnDetail.Interactable = true;
        UpdateCostInfos(pair, pair.first.HasExpired());
    }

    /// <summary>The banner stays, but there is nothing to press.</summary>
    private void ShowAsClosed()
    {
        _curLottery = default;
        _btnDetail.Interactable = false;
        UpdateCostButtons();
        UpdatePullHint();
    }

    /// <summary>Logs a refusal, for the history as well.</summary>
    internal static bool Failed(eErrCode code, string handler)
    {
        if (code == eErrCode.eErrCode_Success) return false;

        Log.Info($"[UI][Gacha] {handler} fail , Code: {code.DisplayName()}");
        return true;
    }

    /// <summary>The tutorial leads to the beginners' draw and names its price in tickets, so it waits for those.</summary>
    public override void OnOpenGuide()
    {
        var forBeginners = Gacha.GachaGroups.Values
            .Select(static group => group.first)
            .FirstOrDefault(static lottery => lottery.Row()?.Type == (int)ePoolType.Beginner);
        if (forBeginners is null) return;

        if (CheckCostEnough(forBeginners.CostType1, forBeginners.CostCount1, out _)) base.OnOpenGuide();
    }

    protected override void OnCreate()
    {
        _btnClose.Clicked += OnClose;
        _btnBackKey.Clicked += OnBackKey;
        _btnDetail.Clicked += () => UIGachaDetails.OpenGachaDetails(LotteryIndex);
        _btnHistory.Clicked += UIGachaHistory.OpenGachaHistory;
        _btnOnePull.Clicked += PlayOnePull;
        _btnTenPulls.Clicked += PlayTenPulls;
        _scrollViewBannerButtons.SetFill<UILotteryItem>(OnLotteryCellRefresh);
        BindSignalButtons();
        BindShowButtons();
        LocalizePoolNames();
    }

    protected override void OnStart()
    {
        Reset();
        ResetLotteryInfos();
        Gacha.SendLotteryGetInfoRequest();
        Gacha.SendLotteryLogRequest();
    }

    private void Reset()
    {
        _imageGalaxyBG.SetActive(false);
        LotteryIndex = -1;
        _chosenGroup = null;
        RemoveBanner();
    }

    private void OnClose()
    {
        if (!LogicPlayer.Instance.CheckGuide(GuideAfterDraw)) UILobbyMain._NextGuideGroup = GuideAfterDraw;
        Close();
    }

    /// <summary>Takes the quickest way out of the step that shows.</summary>
    private void OnBackKey()
    {
        var wayOut = _gachaState switch
        {
            _ when _viewMain.IsVisible() => _btnClose,
            eGachaState.MorseCodeInput => _btnSendMorseCode,
            eGachaState.GachaStarShow => _btnSkipStarShow,
            eGachaState.GachaItemShow when _viewGachaItemShow.IsVisible() => _btnSkipItemShow,
            eGachaState.ShowRewards when _btnConfirmRewards.IsActive() => _btnConfirmRewards,
            _ => null,
        };
        wayOut?.Click();
    }

    private void OnLotteryCellRefresh(UILotteryItem cell, int index) => cell.SetData(LotteryIndex, index, OnLotteryClicked);

    private void OnLotteryClicked(int index)
    {
        var oldIndex = LotteryIndex;
        ChangeLottery(index);
        if (LotteryIndex != oldIndex) _scrollViewBannerButtons.Refresh(oldIndex);
    }

    [RegistProtoEvent(eMsgID.eMsg_Quel_Lottery_GetInfo_SC)]
    private void ReceiveLotteryGetInfoSc(Quel_Lottery_GetInfo_SC reply)
    {
        if (!Failed(reply.ErrCode, nameof(ReceiveLotteryGetInfoSc))) ResetLotteryInfos();
    }

    [RegistProtoEvent(eMsgID.eMsg_Quel_Lottery_Play_SC)]
    private void ReceiveLotteryPlaySc(Quel_Lottery_Play_SC reply)
    {
        if (Failed(reply.ErrCode, nameof(ReceiveLotteryPlaySc))) return;

        UpdatePullHint();
        ChangeGachaState(eGachaState.MorseCodeInput);
    }

    [RegistProtoEvent(eMsgID.eMsg_Quel_Lottery_Log_SC)]
    private void ReceiveLotteryLogSc(Quel_Lottery_Log_SC reply)
    {
        if (!Failed(reply.ErrCode, nameof(ReceiveLotteryLogSc))) UpdatePullHint();
    }

    [RegistProtoEvent(eMsgID.eMsg_PlayerInfoUpdate_SC)]
    private void ReceivePlayerInfoUpdateSc(PlayerInfoUpdate_SC push)
    {
        UpdateCostButtons();
        if (Gacha.CheckNeedRefreshGachaVisible()) ResetLotteryInfos();
    }
}
