using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

// The player's name, id and level, on the plate and in the menu.
public sealed partial class UILobbyMain
{
    private const int ExpWithoutLevelRow = 100;

    private readonly Dictionary<eAttrID, UpdateAction> _watchingAttr = [];

    [Bound] private Label _textPlayerName = null!;
    [Bound] private Label _textKORRId = null!;
    [Bound] private Label _textLevel = null!;
    [Bound] private Label _textLevelMenu = null!;
    [Bound] private Label _textExpMenu = null!;
    [Bound] private Graphic _ImgBarExp = null!;
    [Bound] private Slider _sliderExpMenu = null!;
    [Bound] private int _defaultChangeNameCost = 50;
    [Bound] private int _minCharacterNameCount = 6;
    [Bound] private int _maxCharacterNameCount = 18;

    private string _wishedName = "";

    private delegate void UpdateAction(eAttrID attrId);

    public void UpdatePlayerData()
    {
        if (LogicPlayer.Instance.PlayerInfo is { } info)
        {
            _textPlayerName.Text = Markup.Literal(info.Name);
            _textKORRId.Text = info.HasKorrid ? $"{info.Korrid}" : "";
        }

        foreach (var (attrId, update) in _watchingAttr)
            update(attrId);
    }

    public void UpdatePlayerLevel()
    {
        var level = LogicPlayer.Instance.GetAttr(eAttrID.eAttrID_Level);
        var exp = LogicPlayer.Instance.GetAttr(eAttrID.eAttrID_Exp);
        var need = GameDataManager.GetData<CDatasetLevelData>((int)level)?.EXP ?? ExpWithoutLevelRow;

        _textLevel.Text = $"{level}";
        _textLevelMenu.Text = UITools.GetLocalizeText("ui_general_7", level);
        _textExpMenu.Text = UITools.GetLocalizeText("ui_general_4", exp, need);

        var share = UITools.GetFillAmount(exp, need);
        _ImgBarExp.FillAmount = share;
        _sliderExpMenu.Value = share;
    }

    public void OnChangePlayerName() => AskForName("");

    private static string ExplainRefusedName(eErrCode code) => code switch
    {
        eErrCode.eErrCode_Invalid_Name => UITools.GetLocalizeText("label_lobby_rename_invalid"),
        eErrCode.eErrCode_Name_Len_error => UITools.GetLocalizeText("label_lobby_rename_length"),
        eErrCode.eErrCode_Diamond_NotEnough => UITools.GetLocalizeText("label_lobby_rename_cost"),
        _ when UITools.SaveTroubleKey(code) is not null => UITools.DescribeRefusal(code),
        _ => UITools.WithSmallPrint(UITools.GetLocalizeText("label_lobby_rename_refused"), UITools.DescribeRefusal(code)),
    };

    private void AskForName(string typed)
    {
        var currency = GameDataManager.GetData<CDatasetItemData>((int)eAttrID.eAttrID_Jewel);
        var cost = GameDataManager.GetVarInt(eVarIntKey.ChangeNameCost) is not 0 and var price ? price : _defaultChangeNameCost;
        var isFirst = LogicPlayer.Instance.GetNumbers(eNumberType.eNumberType_ChangeName, 0) < 1;

        var message = UITools.GetLocalizeText(
            isFirst ? "ui_general_35" : "ui_general_36", cost, UITools.GetLocalizeText(currency?.Name.Text));
        var title = UITools.GetLocalizeText("ui_general_33");
        UIInput.Open(OnConfirmChangePlayerName, null, message, _minCharacterNameCount, _maxCharacterNameCount, title, "", typed);
    }

    private void OnConfirmChangePlayerName(string newName)
    {
        _wishedName = newName;
        if (LogicPlayer.Instance.PlayerInfo is not { HasName: true } info || info.Name != newName)
            LogicPlayer.Instance.SendChangePlayerName(newName);
    }

    private void InitWatchingAttr()
    {
        _watchingAttr[eAttrID.eAttrID_Level] = _ => UpdatePlayerLevel();
        _watchingAttr[eAttrID.eAttrID_Exp] = _ => UpdatePlayerLevel();
    }

    private void CopyId()
    {
        Clipboard.Text = _textKORRId.Text;
        UIHint.Open(null, UITools.GetLocalizeText("ui_general_31"));
    }

    [RegistProtoEvent(eMsgID.eMsg_PlayerInfoUpdate_SC)]
    private void ProcessPlayerInfoUpdateSc(PlayerInfoUpdate_SC push)
    {
        foreach (var attr in push.Attrs)
            _watchingAttr.GetValueOrDefault((eAttrID)attr.AttrId)?.Invoke((eAttrID)attr.AttrId);
    }

    /// <summary>After a reconnect: it brings what was lost with the connection.</summary>
    [RegistProtoEvent(eMsgID.eMsg_PlayerInfo_SC)]
    private void ProcessPlayerInfoSc(PlayerInfo_SC reply) => UpdatePlayerData();

    [RegistProtoEvent(eMsgID.eMsg_ChangePlayerName_SC)]
    private void ProcessChangePlayerNameSc(ChangePlayerName_SC reply)
    {
        UpdatePlayerData();
        if (reply.Result == eErrCode.eErrCode_Success) return;

        UIHint.Open(() => AskForName(_wishedName), ExplainRefusedName(reply.Result));
    }
}
