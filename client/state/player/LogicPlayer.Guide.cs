using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

// One bit for each tutorial that is done, in two words. Guide groups and screen types serve as the bits' numbers.
public sealed partial class LogicPlayer
{
    /// <summary>The bit that marks the beginners' stage as completed.</summary>
    public const int _NoobStageGuideID = 100;

    private const int GuideWords = 2, WordBits = 64;

    public bool CheckGuide(int id) => id >= 0 && GuideWord(id / WordBits)[id % WordBits];

    public void SetGuideFinish(int id)
    {
        if (id is < 1 or >= GuideWords * WordBits || PlayerInfo is null || CheckGuide(id)) return;

        BitArray64[] words = [GuideWord(0), GuideWord(1)];
        words[id / WordBits].SetBit(id % WordBits);
        StoreGuide(words[0].Bits, words[1].Bits);
        Send(new SetGuide_CS { Guide1 = words[0].Bits, Guide2 = words[1].Bits });
    }

    /// <summary>The bits stay as they are until the reply.</summary>
    public void ResetGuide() => Send(new SetGuide_CS { Guide1 = 0, Guide2 = 0 });

    private BitArray64 GuideWord(int index) => new(PlayerInfo?.Guide.ElementAtOrDefault(index) ?? 0);

    [RegistProtoEvent(eMsgID.eMsg_SetGuide_SC)]
    private void OnSetGuide_SC(SetGuide_SC reply)
    {
        // A refusal carries no words, and zeros would start every tutorial anew.
        if (reply.Result == eErrCode.eErrCode_Success) StoreGuide(reply.Guide1, reply.Guide2);
        else Log.Info($"OnSetGuide_SC fail: {reply.Result.DisplayName()}");
    }

    private void StoreGuide(ulong first, ulong second)
    {
        if (PlayerInfo?.Guide is not { } guide) return;
        while (guide.Count < GuideWords) guide.Add(0);
        (guide[0], guide[1]) = (first, second);
    }
}
