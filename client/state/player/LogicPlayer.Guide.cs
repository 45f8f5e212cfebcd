using static LanternDrift.Client.Requests;

namespace LanternDrift.Client;

// One bit for each tutorial that is done, in two words. Guide groups and screen types serve as the bits' numbers.
public sealed partial class LogicPlayer
{
    /// <summary>The bit that marks the beginners' stage as completed.</summary>
    public const int _NoobStageGuideID = 100;

    private const int GuideWords = 2;
    private const int WordBits = 64;

    /// <summary>Finished here, but not yet known to be on the server.</summary>
    private readonly HashSet<int> _unconfirmedGuides = [];

    public bool CheckGuide(int id) => id >= 0 && GuideWord(id / WordBits)[id % WordBits];

    public void SetGuideFinish(int id)
    {
        if (id is < 1 or >= GuideWords * WordBits || PlayerInfo is null || CheckGuide(id)) return;

        _unconfirmedGuides.Add(id);
        SendUnconfirmedGuides();
    }

    /// <summary>The bits stay as they are until the reply.</summary>
    public void ResetGuide()
    {
        _unconfirmedGuides.Clear();
        Send(new SetGuide_CS { Guide1 = 0, Guide2 = 0 });
    }

    /// <summary>Also after each login, so that a tutorial that was finished without a connection stays finished.</summary>
    private void SendUnconfirmedGuides()
    {
        if (_unconfirmedGuides.Count == 0) return;

        SetUnconfirmedBits();
        Send(new SetGuide_CS { Guide1 = GuideWord(0).Bits, Guide2 = GuideWord(1).Bits });
    }

    private void SetUnconfirmedBits()
    {
        BitArray64[] words = [GuideWord(0), GuideWord(1)];
        foreach (var id in _unconfirmedGuides)
            words[id / WordBits].SetBit(id % WordBits);

        StoreGuide(words[0].Bits, words[1].Bits);
    }

    private BitArray64 GuideWord(int index) => new(PlayerInfo?.Guide.ElementAtOrDefault(index) ?? 0);

    [RegistProtoEvent(eMsgID.eMsg_SetGuide_SC)]
    private void OnSetGuide_SC(SetGuide_SC reply)
    {
        // A refusal carries no words, and zeros would start every tutorial anew.
        if (reply.Result != eErrCode.eErrCode_Success)
        {
            Log.Info($"OnSetGuide_SC fail: {reply.Result.DisplayName()}");
            return;
        }

        StoreGuide(reply.Guide1, reply.Guide2);
        _unconfirmedGuides.RemoveWhere(CheckGuide);
        SetUnconfirmedBits();
    }

    private void StoreGuide(ulong first, ulong second)
    {
        if (PlayerInfo?.Guide is not { } guide) return;
        while (guide.Count < GuideWords)
            guide.Add(0);

        guide[0] = first;
        guide[1] = second;
    }
}
