/*
 * Draws an actor's growth from GrowthState and the level limits from LogicActor, then sets the
 * buttons by ownership. The buttons only open other panels or show a tip; nothing is sent from
 * here.
 */
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>Level, experience and the five main attributes. An actor that isn't owned shows as it would begin.</summary>
public sealed class ActorPage_Info : ActorPageBase
{
    private static readonly eBattleAttr[] _showAttrList =
        [eBattleAttr.HPMax, eBattleAttr.Attack, eBattleAttr.Defend, eBattleAttr.Critical, eBattleAttr.CriticalDM];

    [Bound] private List<Image> _imgEvoList = [];
    [Bound] private Label _textLv = null!;
    [Bound] private Label _textExp = null!;
    [Bound] private Bar _ImgBarExp = null!;
    [Bound] private AttrRows _attrRows = null!;
    [Bound] private Button _btnDetail = null!;
    [Bound] private Button _btnRankUp = null!;
    [Bound] private Button _btnLvUp = null!;

    public override ActorPageMgr.ePageType GetPageType() => ActorPageMgr.ePageType.Info;

    public override void UpdateUI()
    {
        var growth = GrowthState.Of(OwnedActor);
        // Without a figure for the needed experience the page keeps what it showed, buttons
        // included.
        if (new ActorGrowth(BaseId).GetNeedExp(growth.Lv) is not { } needExp) return;

        // Subtracted as long, so a level below the default gives a negative number and can't wrap.
        _imgEvoList.ShowFirst((long)growth.EvoLv - GlobalDefine.DefaultActorEvo);
        _textLv.Text = UITools.GetLocalizeText("ui_general_4", growth.Lv, LogicActor.GetMaxLv(BaseId, growth.Rank));
        // Two limits are in play. If the rank allows level 20 and the actor can reach 60 in the
        // end, level 20 still shows experience, and only level 60 shows the fixed text.
        _textExp.Text = growth.Lv < LogicActor.GetMaxLv(BaseId)
            ? UITools.GetLocalizeText("ui_general_4", growth.Exp, needExp)
            : UITools.GetLocalizeText("ui_general_17");
        _ImgBarExp.Value = UITools.GetFillAmount(growth.Exp, needExp);
        _attrRows.Show(_showAttrList.Select(attr => AttrText.OfActor(attr, BaseId, growth.Lv, growth.Rank, growth.EvoLv)));
        SetBtnState();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _btnLvUp.Clicked += OnBtnLevelUp;
        _btnRankUp.Clicked += OnBtnRankUp;
        _btnDetail.Clicked += OnBtnDetail;
    }

    private void SetBtnState()
    {
        // The handlers for rank and details make no check of their own and rely on these flags.
        var isOwned = OwnedActor is not null;
        _btnLvUp.Interactable = isOwned;
        _btnRankUp.Interactable = isOwned;
        _btnDetail.Interactable = isOwned;
    }

    private void OnBtnLevelUp()
    {
        if (OwnedActor is not { } actor) return;

        // The final limit is tested first. At the highest rank both limits may be equal, and the
        // tip about the rank would then win wrongly.
        if (actor.Lv == LogicActor.GetMaxLv(BaseId)) UITip.ShowTip("ui_actor_6");
        else if (actor.Lv == LogicActor.GetMaxLv(BaseId, actor.Rank)) UITip.ShowTip("ui_actor_5");
        else UIActorLvUp.Open(BaseId);
    }

    private void OnBtnRankUp() => UIActorRankUp.Open(BaseId);

    private void OnBtnDetail() => UIActorDetail.Open(BaseId);
}
