using System.Collections;
using System.Globalization;
using LanternDrift.Client.Sdk;
using static LanternDrift.Client.Requests;
using static LanternDrift.Records.GlobalEnum;

namespace LanternDrift.Client;

/// <summary>The player's profile: name, attributes, counters, energy and the tutorials that are done.</summary>
public sealed partial class LogicPlayer : LogicBase<LogicPlayer>
{
    private readonly Dictionary<eAttrID, long> _attrs = [];
    private readonly Dictionary<eNumberType, List<long>> _numbers = [];

    /// <summary>Null until the first login. Its attributes are those of that moment: ask <see cref="GetAttr"/>.</summary>
    public PlayerInfo_SC? PlayerInfo { get; private set; }

    public override int InitPriority() => 1000;

    public override IEnumerator? Init()
    {
        LocalNotification.Player = new ReminderFacts(this);
        return base.Init();
    }

    public override void ResetData() => _attrs.Clear();

    public override void ResetAccountData()
    {
        _attrs.Clear();
        _numbers.Clear();
        _unconfirmedGuides.Clear();
        PlayerInfo = null;
        _maxEnergy = 0;
        NextAutoRecoverTime = 0;
    }

    public override void RequestNetMsg()
    {
        SendPlayerInfo();
        SendGetEnergyInfo();
        SendNumber(eNumberType.eNumberType_ChangeName);
    }

    /// <summary>The value that the server sent last. For energy, <see cref="GetEnergy"/> adds what has come back since.</summary>
    public long GetAttr(eAttrID AttrId) => _attrs.GetValueOrDefault(AttrId);

    /// <summary>The live list: it shows later updates too.</summary>
    public List<long>? GetNumbers(eNumberType numberType) => _numbers.GetValueOrDefault(numberType);

    public long GetNumbers(eNumberType numberType, int index) => GetNumbers(numberType)?.ElementAtOrDefault(index) ?? 0;

    /// <summary>When this player first logged in on this device, in local time. The first call for a name stores it.</summary>
    public bool GetFirstLoginTime(out DateTime dateTime)
    {
        dateTime = Time.Clock.GetLocalNow().DateTime;
        if (PlayerInfo is null) return false;

        var key = FirstLoginKey(PlayerInfo.Name);
        if (Preferences.GetString(key) is "") Preferences.Set(key, dateTime.ToString("O"));
        else if (!DateTime.TryParse(Preferences.GetString(key), CultureInfo.InvariantCulture, out dateTime)) dateTime = default;
        return true;
    }

    public void SendNumber(eNumberType numberType) => SendLocked(new Number_CS { Type = numberType });

    public void SendChangePlayerName(string name) => SendLocked(new ChangePlayerName_CS { ChangeName = name });

    public void SendOpenUI(eUIType uiType) => Send(new Quel_OpenUI_CS { UiId = (uint)uiType });

    public void UpdateAttr(eAttrID AttrId, long value)
    {
        var before = GetAttr(AttrId);
        _attrs[AttrId] = value;
        if (AttrId != eAttrID.eAttrID_Level || value == before) return;

        UILevelUp.Open(UILevelUp.eLevelUpType.PlayerLevel, (int)before, (int)value, 0);
        Analytics.PlayerLevelUp(value);
    }

    private static string FirstLoginKey(string name) => $"FirstLoginTime_{name}";

    private static void SendPlayerInfo() => Send(new PlayerInfo_CS());

    [RegistProtoEvent(eMsgID.eMsg_PlayerInfo_SC)]
    private void ProcessePlayerInfoSc(PlayerInfo_SC reply)
    {
        PlayerInfo = reply;
        SendUnconfirmedGuides();
        GetFirstLoginTime(out _);
        foreach (var attr in reply.Attrs)
            _attrs[(eAttrID)attr.AttrId] = attr.AttrValue;

        if (reply.HasName) SDKManager.Instance?.OmbrelSDKProvider.SetCharId(reply.Name);
    }

    [RegistProtoEvent(eMsgID.eMsg_PlayerInfoUpdate_SC)]
    private void ProcessPlayerInfoUpdateSc(PlayerInfoUpdate_SC push)
    {
        foreach (var attr in push.Attrs)
            UpdateAttr((eAttrID)attr.AttrId, attr.AttrValue);
    }

    [RegistProtoEvent(eMsgID.eMsg_Number_SC)]
    private void ProcessNumberSc(Number_SC reply)
    {
        Release();
        StoreNumbers(reply.Type, reply.Num);
    }

    [RegistProtoEvent(eMsgID.eMsg_Number_PC)]
    private void ProcessNumberPc(Number_PC push) => StoreNumbers(push.Type, push.Num);

    [RegistProtoEvent(eMsgID.eMsg_ChangePlayerName_SC)]
    private void ProcessChangePlayerNameSc(ChangePlayerName_SC reply)
    {
        if (!Accepted(reply.Result) || PlayerInfo is not { HasName: true }) return;

        // The time hangs on the name, and a new name is no new player.
        Preferences.Set(FirstLoginKey(reply.ChangeName), Preferences.GetString(FirstLoginKey(PlayerInfo.Name)));
        PlayerInfo.Name = reply.ChangeName;
    }

    /// <summary>Bound so that a refusal is logged.</summary>
    [RegistProtoEvent(eMsgID.eMsg_Quel_OpenUI_SC)]
    private void ProcessQuelOpenUISc(Quel_OpenUI_SC reply) { }

    private void StoreNumbers(eNumberType type, IEnumerable<long> numbers)
    {
        _numbers.TryAdd(type, []);
        _numbers[type].Clear();
        _numbers[type].AddRange(numbers);
    }
}
