/*
 * Keeps the mails by guid, from list replies and from pushes of new mail, and sends the requests
 * to extract attachments and to remove mails. A mail leaves the dictionary when the server's reply
 * to a removal names it, not when the request goes out. Extracting everything and then removing
 * takes two round trips, which a flag links: the handler of the extraction's reply sends the
 * removal.
 */
using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

/// <summary>The player's mail. None of its requests locks the screen.</summary>
public sealed class LogicMail : LogicBase<LogicMail>
{
    private const int MailsAtLogin = 100;

    /// <summary>
    /// Set by ExtractAllAndRemove and used up by the next extraction reply, whichever request that
    /// answers.
    /// </summary>
    private bool _removeWhatIsExtracted;

    public Dictionary<ulong, MailDetail> MailsByGuid { get; } = [];

    public override int InitPriority() => -1000;

    public override void ResetData()
    {
        MailsByGuid.Clear();
        // A reply that never came must not turn a later, plain extraction into a removal.
        _removeWhatIsExtracted = false;
    }

    public override void RequestNetMsg() => SendMailListRequest(eMailType.eMailType_System, MailsAtLogin);

    public void SendMailListRequest(eMailType mailType, int mailCount) =>
        Send(new MailList_CS { MailType = mailType, Count = mailCount });

    /// <param name="mailGuids">Counts only for the action that works on a list.</param>
    public void SendMailExtractRequest(eMailType mailType, eActionType actionType, ulong[]? mailGuids) =>
        Send(new MailExtract_CS
        {
            MailType = mailType,
            ActionType = (int)actionType,
            MailGuid = { Guids(actionType, mailGuids) },
        });

    /// <inheritdoc cref="SendMailExtractRequest"/>
    public void SendMailRemoveRequest(eMailType mailType, eActionType actionType, ulong[]? mailGuids) =>
        Send(new MailRemove_CS
        {
            MailType = mailType,
            ActionType = (int)actionType,
            MailGuid = { Guids(actionType, mailGuids) },
        });

    /// <summary>Whether some mail has an attachment that the player hasn't taken.</summary>
    public bool HasRewards() => MailsByGuid.Values.Any(HoldsReward);

    /// <summary>Takes every attachment. A mail is removed only when the reply says that its attachments have arrived.</summary>
    public void ExtractAllAndRemove(eMailType mailType)
    {
        _removeWhatIsExtracted = true;
        SendMailExtractRequest(mailType, eActionType.eActionType_Onekey, null);
    }

    /// <summary>
    /// Both bits come from one status word. The read bit stands for "taken" here, so a read mail
    /// with an attachment doesn't count.
    /// </summary>
    private static bool HoldsReward(MailDetail mail)
    {
        var hasAttachment = (mail.Status & (int)eMailStatus.eMailStatus_Attach) != 0;
        var isRead = (mail.Status & (int)eMailStatus.eMailStatus_Read) != 0;
        return hasAttachment && !isRead;
    }

    /// <summary>
    /// Gives an empty array instead of null, because adding null to a protobuf repeated field
    /// throws.
    /// </summary>
    private static ulong[] Guids(eActionType action, ulong[]? guids) =>
        action == eActionType.eActionType_List ? guids ?? [] : [];

    [RegistProtoEvent(eMsgID.eMsg_MailList_SC)]
    private void ReceiveMailListSc(MailList_SC reply)
    {
        foreach (var mail in reply.Mails)
            MailsByGuid[mail.Guid] = mail;
    }

    [RegistProtoEvent(eMsgID.eMsg_MailNew_PC)]
    private void ReceiveMailNewPc(MailNew_PC push)
    {
        if (Carries(push.Mail, "Mail")) MailsByGuid[push.Mail.Guid] = push.Mail;
    }

    [RegistProtoEvent(eMsgID.eMsg_MailExtract_SC)]
    private void ReceiveMailExtractSc(MailExtract_SC reply)
    {
        // Results are judged one by one. With error codes 0, 7, 0 the first and third mail are
        // extracted, index 1 is logged, and the player is told of code 7.
        List<ExtractResult> extracted = [];
        foreach (var (index, result) in reply.Results.Index())
        {
            if (result.ErrCode == 0) extracted.Add(result);
            else Log.Info($"[Net][Mail] Mail Result fail ,Index: {index}");
        }

        // One hint is enough however many mails were refused, so the first refusal speaks for the
        // rest.
        var refused = reply.Results.FirstOrDefault(static result => result.ErrCode != 0);
        if (refused is not null) UIHint.Refused((eErrCode)refused.ErrCode);

        // Names the extracted mails by guid, so that a refused one keeps its attachments on the
        // server. With nothing extracted no removal is sent.
        if (_removeWhatIsExtracted && extracted.Count > 0)
            SendMailRemoveRequest(reply.MailType, eActionType.eActionType_List, [.. extracted.Select(result => result.MailGuid)]);
        // Cleared even when nothing was extracted, so the wish to remove ends with this reply.
        _removeWhatIsExtracted = false;

        // Gathers the attachments of all extracted mails into a single popup; mails without any
        // open none.
        List<ItemEx> rewards = [.. extracted.SelectMany(result => result.Attachexs)];
        if (rewards.Count > 0) UIReward.ShowReward(rewards, RewardTitle);
    }

    [RegistProtoEvent(eMsgID.eMsg_MailRemove_SC)]
    private void ReceiveMailRemoveSc(MailRemove_SC reply)
    {
        foreach (var guid in reply.MailGuid)
            MailsByGuid.Remove(guid);
    }
}
