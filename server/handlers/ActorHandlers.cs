namespace LanternDrift.Server;

internal static class ActorHandlers
{
    private const int ActorsPerPacket = 400;

    public static void AddTo(Routes routes)
    {
        routes.Read<Actor_GetInfo_CS>((turn, _) => List(turn));
        routes.On<Actor_Upgrade_CS>(LevelUp);
        routes.On<Actor_RankUp_CS>(RankUp);
        routes.On<Actor_SkillUp_CS>(SkillUp);
        routes.On<Actor_Evolution_CS>(Evolve);
        routes.On<Actor_ChangeWeapon_CS>(ChangeWeapon);
        routes.Refuse(eMsgID.eMsg_Actor_Create_CS);
    }

    private static Actor_GetInfo_SC List(Turn turn) =>
        turn.InPackets(turn.Player.Actors.Select(Messages.ToMessage), ActorsPerPacket, (actors, _, _) =>
            new Actor_GetInfo_SC { ErrCode = eErrCode_Success, ActorData = { actors } });

    private static Actor_Upgrade_SC LevelUp(Turn turn, Actor_Upgrade_CS request)
    {
        var actor = Owned(turn, request.Guid);
        Item?[] slots = [request.UseItem1, request.UseItem2, request.UseItem3, request.UseItem4, request.UseItem5];
        var experience = turn.SpendExperienceItems(slots, GlobalDefine.ActorExpItems, eErrCode_Actor_ItemError);
        Refusal.Unless(experience > 0, eErrCode_Actor_NoAddExp);

        var curve = (uint)turn.Tables.Get<CDatasetAttributesData>(RowOf(turn, actor).Attributes).GrowingType;
        long? NeedAt(uint level) => turn.Tables.Find<CDatasetActor_lvData>(GlobalDefine.ToActorLvId(curve, level))?.EXP;
        actor.AddExperience(experience, NextRank(turn, actor)?.LV, NeedAt, eErrCode_Actor_LvTop);
        turn.Count(Deed.ActorRaised);
        return new Actor_Upgrade_SC { ErrCode = eErrCode_Success, ActorData = actor.ToMessage() };
    }

    private static Actor_RankUp_SC RankUp(Turn turn, Actor_RankUp_CS request)
    {
        var actor = Owned(turn, request.Guid);
        var next = NextRank(turn, actor) ?? throw new Refusal(eErrCode_Actor_RankTableNotFound);
        turn.RankUp(actor, next.LV, next.CostItem, next.CostCount, GoldPrices.OfActorRank(turn.Tables, actor.Rank + 1));
        return new Actor_RankUp_SC { ErrCode = eErrCode_Success, ActorData = actor.ToMessage() };
    }

    /// <summary>The request names the row of the present level, which holds the cost of leaving it.</summary>
    private static Actor_SkillUp_SC SkillUp(Turn turn, Actor_SkillUp_CS request)
    {
        var actor = Owned(turn, request.Guid);
        GlobalDefine.FromActorSkillId(request.SkillId, out var baseId, out var type, out var level);
        Refusal.Unless(baseId == actor.BaseId && level == actor.SkillLevel(type), eErrCode_Actor_SkillLvNotMatch);

        var present = SkillRow(turn, (int)request.SkillId);
        var next = SkillRow(turn, present.ID + 1);
        Refusal.Unless(actor.Rank >= next.UnlockRank, eErrCode_LvNotEnough);
        turn.Pay(present.CostItem, present.CostCount);
        turn.Pay(AttributeIds.Gold, GoldPrices.OfSkillLevel(turn.Tables, level + 1));

        actor.RaiseSkill(type);
        return new Actor_SkillUp_SC { ErrCode = eErrCode_Success, ActorData = actor.ToMessage() };
    }

    private static Actor_Evolution_SC Evolve(Turn turn, Actor_Evolution_CS request)
    {
        var actor = Owned(turn, request.Guid);
        var stages = RowOf(turn, actor).EvolutionSkill;
        Refusal.Unless(actor.Evolution < stages.Count, eErrCode_Actor_LvTop);

        var stage = SkillRow(turn, stages[(int)actor.Evolution]);
        turn.Pay(stage.CostItem, stage.CostCount);
        actor.Evolution++;
        return new Actor_Evolution_SC { ErrCode = eErrCode_Success, ActorData = actor.ToMessage() };
    }

    private static Actor_ChangeWeapon_SC ChangeWeapon(Turn turn, Actor_ChangeWeapon_CS request)
    {
        var actor = Owned(turn, request.Guid);
        var weapon = turn.Player.WeaponOf(request.ToWeaponGuid) ?? throw new Refusal(eErrCode_ActorWeaponNotFound);
        var weaponType = turn.Tables.Get<CDatasetWeaponData>(weapon.BaseId).WeaponType;
        Refusal.Unless(weaponType == RowOf(turn, actor).WeaponType, eErrCode_ActorWeaponInvalid);

        var reply = new Actor_ChangeWeapon_SC { ErrCode = eErrCode_Success, Guid = actor.Guid, ToWeaponGuid = weapon.Guid };
        if (turn.Player.WearerOf(weapon.Guid) is { } other && other.Guid != actor.Guid)
        {
            other.WeaponGuid = actor.WeaponGuid;
            reply.Guid2 = other.Guid;
            reply.ToWeaponGuid2 = other.WeaponGuid;
        }

        actor.WeaponGuid = weapon.Guid;
        return reply;
    }

    private static SavedActor Owned(Turn turn, ulong guid) =>
        turn.Player.Actors.Find(actor => actor.Guid == guid) ?? throw new Refusal(eErrCode_Actor_ObjNotFound);

    private static CDatasetActorData RowOf(Turn turn, SavedActor actor) => turn.Tables.Get<CDatasetActorData>(actor.BaseId);

    private static CDatasetActor_rankData? NextRank(Turn turn, SavedActor actor) =>
        turn.Tables.Find<CDatasetActor_rankData>(GlobalDefine.ToActorRankId(actor.BaseId, actor.Rank + 1));

    private static CDatasetActor_skillData SkillRow(Turn turn, int id) =>
        turn.Tables.Find<CDatasetActor_skillData>(id) ?? throw new Refusal(eErrCode_Actor_SkillTableNotFound);
}
