/*
 * Turns UI messages and server replies into saves and redraws of the team screen. A picked line-up
 * is passed to SaveTeamActor, and the reply to that save ends _isSaving and redraws the cards.
 * Replies about weapons go through RedrawAfter, since the cards show weapons too. The reply
 * handlers take at most the error code from a message and read the rest from the Logic stores.
 */
namespace LanternDrift.Client;

// Refusals about weapons are reported by the screens that asked.
public sealed partial class UITeamActor
{
    private void RedrawAfter(eErrCode code)
    {
        // The cards look their weapons up again when BaseId is set, so redrawing the seats is
        // enough to show the change.
        if (code == eErrCode.eErrCode_Success) UpdateTeamActor();
    }

    [RegistUIMsg(UIMsgId.ApplyTeamActor)]
    private void OnApplyTeamActor(EventParamBase param)
    {
        // The values are the team and its actors in seat order. The team comes with the message,
        // so the pick is saved for the team it was made for, and the cards show it only once the
        // reply redraws them.
        if (param is EventParam<uint, uint, uint, uint> picked) SaveTeamActor(picked.v0, picked.v1, picked.v2, picked.v3);
    }

    [RegistProtoEvent(eMsgID.eMsg_Team_Set_One_SC)]
    private void ProcesseTeamSetOneSc(Team_Set_One_SC reply)
    {
        // The flag is cleared for a refusal as well, or OnUpdate would go on waiting. The redraw
        // below also runs in both cases, and on a refusal it puts the stored members back.
        _isSaving = false;
        UpdateTeamActor();
        if (!UIHint.Refused(reply.ErrCode)) UpdateTeamName();
    }

    [RegistProtoEvent(eMsgID.eMsg_Team_Change_Name_SC)]
    private void ProcesseTeamChangeNameSc(Team_Change_Name_SC reply)
    {
        if (!UIHint.Refused(reply.ErrCode)) UpdateTeamName();
    }

    /// <summary>Whoever comes here from a defeat has just given the voyage up.</summary>
    [RegistProtoEvent(eMsgID.eMsg_Stage_GetInfo_SC)]
    private void OnStage_GetInfo_SC(Stage_GetInfo_SC reply) => UpdateNote();

    [RegistProtoEvent(eMsgID.eMsg_Actor_ChangeWeapon_SC)]
    private void ProcesseActorChangeWeapon(Actor_ChangeWeapon_SC reply) => RedrawAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Upgrade_SC)]
    private void ProcesseWeaponUpgradeSc(Weapon_Upgrade_SC reply) => RedrawAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_RankUp_SC)]
    private void ProcesseWeaponRankUpSc(Weapon_RankUp_SC reply) => RedrawAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Evolution_SC)]
    private void ProcesseWeaponEvolutionSc(Weapon_Evolution_SC reply) => RedrawAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Lock_SC)]
    private void ProcesseWeaponLock(Weapon_Lock_SC reply) => RedrawAfter(reply.ErrCode);

    [RegistProtoEvent(eMsgID.eMsg_Weapon_Disassemble_SC)]
    private void ProcesseWeaponDisassemble(Weapon_Disassemble_SC reply) => RedrawAfter(reply.ErrCode);
}
