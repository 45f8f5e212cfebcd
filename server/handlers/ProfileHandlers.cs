namespace LanternDrift.Server;

/// <summary>The last steps of a login, and the player's own record: attributes, energy, name, tutorials, unlocks.</summary>
internal static class ProfileHandlers
{
    private const int MinNameBytes = 6;
    private const int MaxNameBytes = 18;
    private const int UsualRenameCost = 50;
    private const string CaptainKey = "player_01";

    public static void AddTo(Routes routes)
    {
        routes.Read<LoginFinish_CS>((_, _) => new LoginFinish_SC());
        routes.Read<LoginFinish_MainUI_CS>((_, _) => new LoginFinish_MainUI_SC());
        routes.Read<ClientReady_CS>((_, _) => new ClientReady_SC());
        routes.Read<PlayerInfo_CS>((turn, _) => Info(turn));
        routes.Read<GetEnergyInfo_CS>((turn, _) => turn.EnergyInfo());
        routes.Read<Number_CS>(Numbers);
        routes.Read<CheckConditions_CS>(CheckConditions);
        routes.On<ChangePlayerName_CS>(Rename);
        routes.On<SetGuide_CS>(SetGuide);
        routes.On<Quel_OpenUI_CS>(OpenScreen);
        routes.Read<Building_GetInfo_CS>((_, _) => new Building_GetInfo_SC { ErrCode = eErrCode_Success });
    }

    /// <summary>Players who haven't chosen a name are called "Captain", in the language that they log in with.</summary>
    public static void NameCaptain(Turn turn, eLanguage_Type language)
    {
        var english = turn.Tables.Find<CDatasetText_englishData>(CaptainKey)?.Contents.Text;
        var simplified = turn.Tables.Find<CDatasetText_chinesesimplifiedData>(CaptainKey)?.Contents.Text;
        var traditional = turn.Tables.Find<CDatasetText_chinesetraditionalData>(CaptainKey)?.Contents.Text;

        var player = turn.Player;
        if (player.Name != english && player.Name != simplified && player.Name != traditional) return;

        var name = language switch
        {
            eLanguage_Type.eLanguage_ChineseSimplified => simplified,
            eLanguage_Type.eLanguage_ChineseTraditional => traditional,
            _ => english,
        };
        player.Name = name ?? player.Name;
    }

    private static PlayerInfo_SC Info(Turn turn) => new()
    {
        Guid = turn.Player.AccountId,
        Korrid = turn.Player.AccountId,
        Name = turn.Player.Name,
        Attrs = { AttributeIds.All.Select(turn.Player.AttributeMessage) },
        Guide = { turn.Player.Guide1, turn.Player.Guide2 },
        TimeStamp = (ulong)turn.Now,
        Regtime = (ulong)turn.Player.Created,
    };

    private static Number_SC Numbers(Turn turn, Number_CS request)
    {
        var reply = new Number_SC { Type = request.Type };
        if (request.Type == eNumberType.eNumberType_ChangeName) reply.Num.Add(turn.Player.Renames);
        return reply;
    }

    private static CheckConditions_SC CheckConditions(Turn turn, CheckConditions_CS request) => new()
    {
        Conditons = { request.ConditionIds.Select(id => new ConditonState { ConditionId = id, IsReach = turn.IsReached(id) }) },
        PkgParams = { request.PkgParams },
    };

    private static ChangePlayerName_SC Rename(Turn turn, ChangePlayerName_CS request)
    {
        var player = turn.Player;
        var name = request.ChangeName;
        Refusal.Unless(Names.Fits(name, MinNameBytes, MaxNameBytes), eErrCode_Name_Len_error);
        Refusal.Unless(Names.IsPrintable(name) && Names.ShowsSomething(name), eErrCode_Invalid_Name);
        if (player.Renames > 0) turn.Pay(AttributeIds.Jewel, turn.Variable(eVarIntKey.ChangeNameCost, UsualRenameCost));

        player.Name = name;
        player.Renames++;
        turn.Extras.Add(new Number_PC { Type = eNumberType.eNumberType_ChangeName, Num = { player.Renames } });
        return new ChangePlayerName_SC { Result = eErrCode_Success, ChangeName = name };
    }

    private static SetGuide_SC SetGuide(Turn turn, SetGuide_CS request)
    {
        turn.Player.Guide1 = request.Guide1;
        turn.Player.Guide2 = request.Guide2;
        return new SetGuide_SC { Result = eErrCode_Success, Guide1 = request.Guide1, Guide2 = request.Guide2 };
    }

    private static Quel_OpenUI_SC OpenScreen(Turn turn, Quel_OpenUI_CS request)
    {
        // Every screen has a counter in the save, so made-up numbers must not get one.
        Refusal.Unless(request.UiId <= byte.MaxValue, eErrCode_Param);
        turn.Count(Deed.ScreenOpened, (int)request.UiId);
        return new Quel_OpenUI_SC { ErrCode = eErrCode_Success, UiId = request.UiId };
    }
}
