namespace LanternDrift.Server;

/// <summary>All mail is system mail.</summary>
internal static class MailHandlers
{
    private const int MailPerPacket = 50;

    public static void AddTo(Routes routes)
    {
        routes.Read<MailList_CS>(List);
        routes.On<MailExtract_CS>(Extract);
        routes.On<MailRemove_CS>(Remove);
    }

    private static MailList_SC List(Turn turn, MailList_CS request)
    {
        var all = OfType(turn, request.MailType);
        return turn.InPackets(all.TakeLast(request.Count), MailPerPacket, (mails, _, isLast) => new MailList_SC
        {
            MailType = request.MailType,
            Mails = { mails.Select(Messages.ToMessage) },
            Total = (uint)all.Count,
            Unread = (uint)all.Count(mail => !mail.Claimed),
            IsEnd = isLast,
        });
    }

    /// <summary>Mail with nothing left in it gets an empty result: the client removes only what the results name.</summary>
    private static MailExtract_SC Extract(Turn turn, MailExtract_CS request)
    {
        var reply = new MailExtract_SC { MailType = request.MailType, ActionType = request.ActionType };
        foreach (var mail in Chosen(turn, request.MailType, request.ActionType, request.MailGuid))
        {
            var attachments = HoldsSomething(mail) ? mail.Attachments : [];
            mail.Claimed = true;
            reply.Results.Add(new ExtractResult
            {
                ErrCode = (int)eErrCode_Success,
                MailType = request.MailType,
                MailGuid = mail.Guid,
                Status = (uint)mail.Status(),
                Attachexs = { turn.Grant(attachments).ToMessages() },
            });
        }

        return reply;
    }

    /// <summary>Leaves mail with an unclaimed attachment alone, whatever is asked.</summary>
    private static MailRemove_SC Remove(Turn turn, MailRemove_CS request)
    {
        var removed = Chosen(turn, request.MailType, request.ActionType, request.MailGuid).FindAll(mail => !HoldsSomething(mail));
        turn.Player.Mail.RemoveAll(removed.Contains);
        return new MailRemove_SC
        {
            MailType = request.MailType,
            ActionType = request.ActionType,
            MailGuid = { removed.Select(mail => mail.Guid) },
            IsEnd = true,
        };
    }

    private static bool HoldsSomething(SavedMail mail) => !mail.Claimed && mail.Attachments.Length > 0;

    private static List<SavedMail> OfType(Turn turn, eMailType type) =>
        type == eMailType.eMailType_System ? turn.Player.Mail : [];

    private static List<SavedMail> Chosen(Turn turn, eMailType type, int action, IEnumerable<ulong> guids) =>
        OfType(turn, type).FindAll(mail => action != (int)eActionType.eActionType_List || guids.Contains(mail.Guid));
}
