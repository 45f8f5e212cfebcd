using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using Google.Protobuf;

namespace LanternDrift.Client;

/// <summary>The steps that the requests and replies of all state managers share.</summary>
internal static class Requests
{
    /// <summary>The text key of the reward popup's title.</summary>
    public const string RewardTitle = "ui_general_24";

    public static void Send(IMessage request) => NetManager.Instance.SendMsg(MessageIds.IdOf(request), request);

    /// <summary>Locks the screen until the reply's handler calls <see cref="Release()"/>.</summary>
    public static void SendLocked(IMessage request)
    {
        UIScreenBlock.SetBlock(true);
        Send(request);
    }

    public static void Release() => UIScreenBlock.SetBlock(false);

    /// <summary>Releases the screen, and logs a refusal under the handler's name.</summary>
    public static bool Accepted(eErrCode code, [CallerMemberName] string handler = "")
    {
        Release();
        return Succeeded(code, handler);
    }

    /// <summary>Only logs a refusal, for a message that may come without having been asked for.</summary>
    public static bool Succeeded(eErrCode code, [CallerMemberName] string handler = "")
    {
        if (code != eErrCode.eErrCode_Success) Log.Info($"{handler} fail: {code.DisplayName()}");
        return code == eErrCode.eErrCode_Success;
    }

    /// <summary>Like <see cref="Accepted"/>, for a request of the player's whose refusal no screen reports.</summary>
    public static bool AcceptedOrTold(eErrCode code, [CallerMemberName] string handler = "")
    {
        UIHint.Refused(code, handler);
        return Accepted(code, handler);
    }

    /// <summary>Like <see cref="Accepted"/>, where the screens report all refusals but that of the save.</summary>
    public static bool AcceptedAndSaved(eErrCode code, [CallerMemberName] string handler = "")
    {
        if (UITools.SaveTroubleKey(code) is not null) UIHint.Refused(code, handler);
        return Accepted(code, handler);
    }

    /// <summary>Warns of a message that lacks the record which it is about.</summary>
    public static bool Carries([NotNullWhen(true)] IMessage? record, string kind, [CallerMemberName] string handler = "")
    {
        if (record is null) Log.Warn($"[Net] {handler} , {kind} Data is null");
        return record is not null;
    }
}
