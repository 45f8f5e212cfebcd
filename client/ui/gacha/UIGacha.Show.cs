using System.Collections;

namespace LanternDrift.Client;

// The steps of a draw, and those after the signal: stars rise, each find is shown, and all lie side by side as cards.
public sealed partial class UIGacha
{
    [Bound] private WidgetGroup _viewGachaStarShow = null!;
    [Bound] private Button _btnSkipStarShow = null!;
    [Bound] private Animator _animatorWhiteLight = null!;
    [Bound] private List<UIGachaStar> _gachaStars = [];

    /// <summary>By the draw's best rarity, from 0. The last one stands for all above it.</summary>
    [Bound] private List<SceneObject> _starScreenEffects = [];

    [Bound] private WidgetGroup _viewGachaItemShow = null!;
    [Bound] private UIItemView _uiItemView = null!;
    [Bound] private Button _btnSkipItemShow = null!;
    [Bound] private Button _btnNextItemShow = null!;

    [Bound] private WidgetGroup _viewRewards = null!;
    [Bound] private List<UIGachaItem> _rewardItems = [];
    [Bound] private Button _btnConfirmRewards = null!;
    [Bound] private Button _btnPlayAgain = null!;
    [Bound] private Label _textPlayAgainCost = null!;
    [Bound] private Image _rawImgPlayAgain = null!;

    /// <summary>One for each card. They are no part of the cards, since they must lie behind all of them.</summary>
    [Bound] private List<UIRarity> _rewardLights = [];

    // Seconds: before the first star, between two, and after the last.
    [Bound] private float _starStartTime = 1;
    [Bound] private float _starsTimeInterval = 0.5f;
    [Bound] private float _starEndTime = 1;

    // Seconds: until the flash hides the stars, and from then until the first find.
    [Bound] private float _whiteLightTime = 0.23f;
    [Bound] private float _waitFadeToItemShowTime = 0.5f;

    /// <summary>Seconds between two cards.</summary>
    [Bound] private float _rewardsTimeInterval = 0.1f;

    private SceneObject? _curStarScreenEffect;
    private int _curItemShowIndex = -1;

    public enum eGachaState { None, MorseCodeInput, TranslateMorseCode, GachaStarShow, GachaItemShow, ShowRewards }

    /// <summary>It stays at the last step when the pools show again.</summary>
    public eGachaState _gachaState { get; private set; }

    private static List<ItemEx> Rewards => Gacha.LastPlayLog?.FirstOrDefault()?.Rewards ?? [];

    /// <summary>A reward without a row has no name and no art. Its view or card would go on showing an earlier find.</summary>
    private static List<ItemEx> Finds => Rewards.FindAll(static reward => RarityOf(reward) is not null);

    /// <summary>Ends the step that runs, and enters this one.</summary>
    public void ChangeGachaState(eGachaState state)
    {
        if (state == _gachaState) return;

        _gachaState = state;
        StopAllRoutines();
        switch (state)
        {
            case eGachaState.MorseCodeInput: EnterMorseCodeInput(); break;
            case eGachaState.TranslateMorseCode: StartRoutine(PerformMorseCodeTranslation()); break;
            case eGachaState.GachaStarShow: StartRoutine(PerformGachaStarShow()); break;
            case eGachaState.GachaItemShow: StartRoutine(PerformFadaToGachaItemShow()); break;
            case eGachaState.ShowRewards: StartRoutine(PerformGachaRewardsShow()); break;
        }
    }

    public void NextGachaItemShow()
    {
        if (Finds.ElementAtOrDefault(_curItemShowIndex + 1) is not { } find)
        {
            ChangeGachaState(eGachaState.ShowRewards);
            return;
        }

        _curItemShowIndex++;
        _btnNextItemShow.SetActive(false);
        _uiItemView.SetImageType(UIItemView.eItemViewType.FullScreen);
        _uiItemView.SetData(find, () =>
        {
            _uiItemView.Play();
            _btnNextItemShow.SetActive(true);
        });
    }

    public void HideRewardsView()
    {
        _viewRewards.Hide();
        _rewardItems.ShowFirst(0);
        _rewardLights.ShowFirst(0);
    }

    private static int? RarityOf(ItemEx reward) => GameDataManager.GetData<CDatasetItemData>(reward.Id)?.Rarity;

    private void BindShowButtons()
    {
        _btnSkipStarShow.Clicked += () => ChangeGachaState(eGachaState.GachaItemShow);
        _btnSkipItemShow.Clicked += () => ChangeGachaState(eGachaState.ShowRewards);
        _btnNextItemShow.Clicked += NextGachaItemShow;
        _btnPlayAgain.Clicked += PullAgain;
        _btnConfirmRewards.Clicked += OnConfirmRewards;
    }

    private IEnumerator PerformGachaStarShow()
    {
        _viewMorseCode.Hide();
        _viewGachaStarShow.Show();
        var rarities = Rewards.ConvertAll(RarityOf);
        if (rarities.Count > 0)
        {
            var best = rarities.Max() ?? 0;
            _curStarScreenEffect = _starScreenEffects[Math.Clamp(best, 0, _starScreenEffects.Count - 1)];
            _curStarScreenEffect.Active = true;
            yield return Wait.Seconds(_starStartTime);

            foreach (var (star, rarity) in _gachaStars.Zip(rarities))
            {
                star.ShowStar(rarity ?? 1);
                yield return Wait.Seconds(_starsTimeInterval);
            }

            yield return Wait.Seconds(_starEndTime);
        }

        ChangeGachaState(eGachaState.GachaItemShow);
    }

    private IEnumerator PerformFadaToGachaItemShow()
    {
        Restart(_animatorWhiteLight);
        yield return Wait.Seconds(_whiteLightTime);

        HideStarsAndItems();
        yield return Wait.Seconds(_waitFadeToItemShowTime);

        _viewGachaItemShow.Show();
        _curItemShowIndex = -1;
        NextGachaItemShow();
    }

    private IEnumerator PerformGachaRewardsShow()
    {
        HideStarsAndItems();
        _btnConfirmRewards.SetActive(false);
        _btnPlayAgain.SetActive(false);
        _viewRewards.Show();
        var dealt = DealCards();

        foreach (var (card, light, find) in dealt)
        {
            card.Play();
            light.SetRarity(RarityOf(find) ?? 0);
            yield return Wait.Seconds(_rewardsTimeInterval);
        }

        foreach (var (card, _, _) in dealt)
        {
            if (!card.HasResolveItems) continue;

            card.PlayResolveItems();
            yield return Wait.Seconds(_rewardsTimeInterval);
        }

        _btnConfirmRewards.SetActive(true);
        _btnPlayAgain.SetActive(CheckAllCostEnough(LastPlayLottery, out _));
        if (LastPlayLottery is { } lottery) ShowCost(lottery, _textPlayAgainCost, _rawImgPlayAgain);
    }

    /// <summary>Lays out a card for each find, as far as there are cards. None of them is seen yet.</summary>
    private List<(UIGachaItem Card, UIRarity Light, ItemEx Find)> DealCards()
    {
        var dealt = _rewardItems.Zip(_rewardLights, Finds).ToList();
        _rewardItems.ShowFirst(dealt.Count);
        _rewardLights.ShowFirst(dealt.Count);
        foreach (var (card, light, find) in dealt)
        {
            card.SetData(find, null);
            light.SetRarity(GlobalEnum.eRarity.None);
        }

        return dealt;
    }

    private void HideStarsAndItems()
    {
        _curStarScreenEffect?.Active = false;
        foreach (var star in _gachaStars)
            star.HideStar();

        _viewGachaStarShow.Hide();
        _viewGachaItemShow.Hide();
        _uiItemView.Reset();
    }

    private void OnConfirmRewards()
    {
        if (Gacha.CheckNeedRefreshGachaVisible()) ResetLotteryInfos();
        UpdateCostButtons();
        HideRewardsView();
        _imageGalaxyBG.SetActive(false);
        _viewMain.Show();
        Restart(_viewMain);
    }
}
