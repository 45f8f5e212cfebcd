using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>
/// A panel that shows what a step of growth would bring and cost, and asks the server for it. The preview comes from the
/// tables and stores; nothing changes before the reply.
/// </summary>
public abstract class UIGrowthPanel : UIPanelBase
{
    [Bound] protected Button _btnOK = null!;
    [Bound] private Button _btnClose = null!;
    [Bound] private Label _textCost = null!;

    protected static long Gold => LogicPlayer.Instance.GetAttr(eAttrID.eAttrID_Gold);

    public abstract void UpdateUI();

    /// <summary>"have/need", with the first number red when it falls short.</summary>
    protected static string GetNeedText(long have, long need, string colorWhenEnough)
    {
        var haveText = UITools.GetColorText($"{have}", have < need ? GlobalDefine.ColorRed : colorWhenEnough);
        return UITools.GetLocalizeText("ui_general_4", haveText, need);
    }

    /// <summary>An override calls this one first.</summary>
    protected override void OnCreate()
    {
        _btnOK.Interactable = false;
        _btnOK.Clicked += Send;
        _btnClose.Clicked += Close;
    }

    protected abstract void Send();

    /// <summary>Forgets what the player has picked or browsed, and shows the next step from what the stores hold now.</summary>
    protected abstract void ShowNextStep();

    protected override void OnLoggedInAgain() => ShowNextStep();

    protected void UpdateCostGold(long cost) => _textCost.Text = GetNeedText(Gold, cost, GlobalDefine.ColorBlack);
}
