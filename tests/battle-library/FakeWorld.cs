/*
 * Drives a whole scene as the client would: SetUp chooses a section and its keepers, Step updates
 * the world and then clears away ended views, and Play and PlayUntil repeat Step. Whatever the
 * library asks of the client meanwhile arrives in Answer, which sorts it into Events, new views,
 * calls to a living view's index, or OtherCalls.
 */
using Google.Protobuf;
using Msg;

namespace LanternDrift.Tests;

/// <summary>Plays a battle scene through the entry points: a world, and views that behave as the client's.</summary>
internal sealed class FakeWorld : IDisposable
{
    public const float Frame = 1f / 30;

    private const int WorldIndex = 0;

    public FakeWorld(int seed = 1)
    {
        // The twin must exist before Exports.Find can lead to its library's tables. Answer comes
        // last, so calls made before it are listed in Client.Calls.
        Twin = Client.New("World", WorldIndex);
        Tables = Shipped.CopyTo(Exports.Find(Twin)!.Library.Tables);
        Client.SetInt(Twin, "Seed", seed);
        Client.Answer = Answer;
    }

    public FakeClient Client { get; } = new();

    public nint Twin { get; }

    /// <summary>The library's own. Changes count from the next set-up.</summary>
    public Tables Tables { get; }

    public List<BattleEvent> Events { get; } = [];

    /// <summary>All there ever were. A view's index is its place here + 1.</summary>
    public List<FakeView> Views { get; } = [];

    public List<FakeView> LiveViews { get; } = [];

    /// <summary>Calls that are neither events nor about a body, as "method first-number".</summary>
    public List<string> OtherCalls { get; } = [];

    /// <summary>
    /// Level 0 is left out, any other level counts as a complaint.
    /// </summary>
    public IEnumerable<string> Complaints => Client.Log.Where(line => !line.StartsWith('0'));

    public bool IsOver => Events.Exists(news => news.Type is World.EventType.eSuccessEnd or World.EventType.eFailEnd);

    public FakeView Actor(int id) => Views.Single(view => view.Class == "Actor" && view.Id == id);

    public FakeClient.Reply Call(string function, params object[] values) => Client.Call(Twin, function, values);

    /// <summary>Sets up a section of the stage that its id belongs to.</summary>
    public FakeWorld SetUp(int section, params int[] keepers)
    {
        // Section 10403 belongs to stage 104, by whole division. The stage comes before its
        // keepers.
        Call("SetupGameModeStageC", section / 100, section, Tables.Get<CDatasetStage_sectionData>(section).Scene[0]);
        foreach (var keeper in keepers)
            Call("AddTeamMemberC", keeper);

        return this;
    }

    public void Receive(Stage_Start_SC reply) =>
        Client.Call(Client.New("ProtoMsgManager"), "MsgRecv", (int)eMsgID.eMsg_Stage_Start_SC, reply.ToByteArray());

    public void Step(float seconds = Frame)
    {
        Client.Update(Twin, seconds);
        LiveViews.RemoveAll(view => view.RemoveIfEnded());
    }

    public void Play(float seconds)
    {
        // A part of a frame counts as a whole one: 0.05 seconds are 1.5 frames and take two steps.
        for (var frame = 0; frame < seconds / Frame; frame++)
            Step();
    }

    public void PlayUntil(Func<bool> isDone)
    {
        // In frames, 30 to a second.
        const int TenMinutes = 18_000;
        for (var frame = 0; frame < TenMinutes && !isDone(); frame++)
            Step();

        Assert.True(isDone(), "The battle went on and on.");
    }

    public void Dispose() => Client.Dispose();

    private unsafe void Answer(int component, string method, Block block)
    {
        if (method == "SendEventCS")
        {
            // A zero address means an event without text.
            var text = block.Read<nint>(8) is not 0 and var image ? ((SStr*)image)->Text : null;
            Events.Add(new BattleEvent(block.Read<World.EventType>(0), block.Read<int>(4), text));
        }
        else if (method is "CreateActorCS" or "CreateMobCS" or "CreateBulletCS")
        {
            // "CreateMobCS" becomes the class "Mob". The index is counted before the view is
            // added, so the first gets 1 and 0 stays the world's. BindDataC has to wait until the
            // view is in Views, since calls it sets off are looked up there by that index.
            var view = new FakeView(Client, method["Create".Length..^"CS".Length], Views.Count + 1, block.Read<int>(8));
            Views.Add(view);
            LiveViews.Add(view);
            view.Call("BindDataC", block.Read<ulong>(0));
        }
        else if (component > WorldIndex && component <= Views.Count)
        {
            Views[component - 1].Receive(method, block);
        }
        else
        {
            OtherCalls.Add($"{method} {block.Read<int>(0)}");
        }
    }
}
