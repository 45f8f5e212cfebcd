using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace LanternDrift.Server;

/// <summary>Ends a request with an error code. Whatever the request had changed until then is thrown away.</summary>
internal sealed class Refusal(eErrCode code) : Exception(code.ToString())
{
    public eErrCode Code => code;

    public static void Unless(bool condition, eErrCode code)
    {
        if (!condition) throw new Refusal(code);
    }

    /// <summary>
    /// The request's reply with the code. Null where no reply can carry one: an empty reply would pass for an answer.
    /// </summary>
    public static Frame? ReplyTo(Frame request, eErrCode code)
    {
        if (EmptyReplyTo(request.Id) is not { } reply) return null;

        // Here each mail has a code of its own.
        if (reply is MailExtract_SC)
            return Frame.Of(new MailExtract_SC { Results = { new ExtractResult { ErrCode = (int)code } } });

        var field = reply.Descriptor.FindFieldByName("err_code") ?? reply.Descriptor.FindFieldByName("result");
        if (field is null) return null;

        RepeatValues(request, reply);
        field.Accessor.SetValue(reply, field.FieldType == FieldType.Enum ? code : (object)(int)code);
        return Frame.Of(reply);
    }

    private static IMessage? EmptyReplyTo(eMsgID request)
    {
        var hasReply = Enum.TryParse(request.ToString().Replace("_CS", "_SC"), out eMsgID replyId) && replyId != request;
        return hasReply ? MessageIds.ParserOf(replyId)?.ParseFrom(ByteString.Empty) : null;
    }

    /// <summary>Screens tell by such values as the activity id or the guid which of their requests was refused.</summary>
    private static void RepeatValues(Frame request, IMessage reply)
    {
        IMessage? asked;
        try
        {
            asked = MessageIds.ParserOf(request.Id)?.ParseFrom(request.Body);
        }
        catch (InvalidProtocolBufferException)
        {
            return;
        }

        foreach (var field in asked?.Descriptor.Fields.InDeclarationOrder() ?? [])
        {
            if (field is { IsRepeated: false }
                && field.FieldType is FieldType.UInt32 or FieldType.UInt64 or FieldType.Int32 or FieldType.Bool
                && reply.Descriptor.FindFieldByName(field.Name) is { IsRepeated: false } twin
                && twin.FieldType == field.FieldType)
                twin.Accessor.SetValue(reply, field.Accessor.GetValue(asked));
        }
    }
}
