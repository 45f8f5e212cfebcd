/*
 * Checks the boundary that the client calls across: handles of twins and functions, argument
 * buffers, the log and converted memory images. FakeClient.New returns a twin's handle, and Call
 * takes a function by name or by handle and returns a reply with the function's handle and the
 * buffer. Inputs and outputs share that buffer, so an input that is still there afterwards shows
 * that nothing ran. Bytes that nobody wrote hold FakeClient.Reply.Rubbish.
 */
using System.Runtime.InteropServices;
using Google.Protobuf;
using Msg;

namespace LanternDrift.Tests;

public sealed unsafe class BoundaryTests : IDisposable
{
    private readonly FakeClient _client = new();

    public void Dispose() => _client.Dispose();

    [Fact]
    public void A_function_handle_runs_at_once_and_then_serves_every_twin_of_its_class_only()
    {
        // A call by name both looks the function up and runs it, so the first world is paused here
        // already.
        var first = _client.New("World");
        var second = _client.New("World");
        var pause = _client.Call(first, "PauseC", 1).Function;
        Assert.Equal((1, 0), (Paused(first), Paused(second)));

        _client.Call(second, pause, 1);
        Assert.Equal(1, Paused(second));

        var mobIsEnd = _client.Call(_client.New("Mob"), "IsEndC").Function;
        // IsEndC would write its result over the 55 at offset 0. Reading 55 back means that a
        // handle from Mob did nothing on an Actor.
        Assert.Equal(55, _client.Call(_client.New("Actor"), mobIsEnd, 55).At<int>(0));
        Assert.Equal(55, _client.Call(first, (nint)(-3), 55).At<int>(0));
        Assert.Empty(_client.Log);
    }

    [Fact]
    public void Unknown_classes_and_functions_have_no_handle()
    {
        Assert.Equal(0, _client.New("Unit"));
        Assert.Equal(0, _client.Call(_client.New("World"), "SetValue").Function);
        // The comparison takes in the whole log, so the unknown class must not have left a line.
        Assert.Equal(["1 World has no function SetValue"], _client.Log);
    }

    [Fact]
    public void A_stale_handle_reaches_neither_the_heir_of_its_slot_nor_a_twin_of_the_next_run()
    {
        var stale = _client.New("World");
        _client.Destroy(stale);
        var heir = _client.New("World");
        _client.Call(stale, "PauseC", 1);
        // Destroying the stale handle again must not hit the heir. If it did, IsPauseC would not
        // run and the buffer would hold rubbish instead of 0.
        _client.Destroy(stale);
        Assert.Equal(0, Paused(heir));

        var isPause = _client.Call(heir, "IsPauseC").Function;
        // This ends the run, and the test class disposes the same client once more at the end, so
        // a second Dispose has to be harmless.
        _client.Dispose();
        Assert.Equal(55, _client.Call(heir, isPause, 55).At<int>(0));
        Assert.Equal(0, _client.New("World"));

        using var next = new FakeClient();
        next.New("World");
        Assert.Equal(55, next.Call(stale, isPause, 55).At<int>(0));
    }

    [Fact]
    public void A_failure_inside_a_function_is_logged_and_does_not_cross()
    {
        // The expression breaks off and fails inside the function. An exception that escaped from
        // an unmanaged entry point would end the process, so it has to end as a log line.
        _client.Call(_client.New("TestNativeComponent"), "TestMath", "2 +");

        Assert.StartsWith("2 A call to TestNativeComponent failed", Assert.Single(_client.Log));
    }

    [Fact]
    public void A_client_method_is_called_by_name_once_and_by_its_index_from_then_on()
    {
        _client.Call(_client.New("TestNativeComponent", index: 3), "TestNative02C", 41);
        _client.Call(_client.New("TestNativeComponent", index: 4), "TestNative02C", 42);

        // The two calls come from different twins, so the index learned with the first serves the
        // second as well.
        Assert.Equal(["3 TestFunction01 41", "4 #7 42"], _client.Calls);
    }

    [Fact]
    public void Only_an_accepted_stage_start_is_kept()
    {
        var twin = _client.New("ProtoMsgManager");
        void Receive(eMsgID id, uint stage, int error) => _client.Call(
            twin, "MsgRecv", (int)id, new Stage_Start_SC { StageId = stage, ErrCode = (eErrCode)error }.ToByteArray());

        // The second start replaces the first. The third carries an error code and the fourth
        // another message id, so stage 2 is what remains.
        Receive(eMsgID.eMsg_Stage_Start_SC, stage: 1, error: 0);
        Receive(eMsgID.eMsg_Stage_Start_SC, stage: 2, error: 0);
        Receive(eMsgID.eMsg_Stage_Start_SC, stage: 3, error: 1);
        Receive(eMsgID.eMsg_Stage_Start_CS, stage: 4, error: 0);

        Assert.Equal(2u, Exports.Find(twin)!.Library.StageStart!.StageId);
    }

    [Fact]
    public void Images_convert_to_addresses_and_element_counts_and_zeros_to_nothing()
    {
        SVecS texts = [new("a"), new("燈")];
        SVecS none = default;
        // Starting with values other than zero shows later that the empty vector really clears
        // both fields.
        var array = new NArray(1, 1);
        var toArray = (delegate* unmanaged<nint, nint, void>)&Exports.STDVectorToNArray_String;
        var toText = (delegate* unmanaged<nint, nint>)&Exports.STDStringToNString;

        toArray((nint)(&texts), (nint)(&array));
        Assert.Equal(2, array.Size);
        // The text images lie 24 bytes apart, so this is the second one.
        Assert.Equal("燈", Marshal.PtrToStringUTF8(toText(array.Address + 24)));

        toArray((nint)(&none), (nint)(&array));
        Assert.Equal(default, array);
    }

    /// <summary>
    /// The numbers are the first output byte and the end of the outputs. GetMobKillCountC, with 4
    /// and 8, takes four bytes of input and writes the four after them.
    /// </summary>
    [Theory]
    [InlineData("World", "IsPauseC", 0, 4)]
    [InlineData("World", "IsAutoPlayC", 0, 4)]
    [InlineData("World", "GetUpdateTimeC", 0, 4)]
    [InlineData("World", "GetBattleLevelC", 0, 12)]
    [InlineData("World", "GetMobKillCountC", 4, 8)]
    [InlineData("World", "GetTriggerStateC", 4, 8)]
    [InlineData("World", "GetDamageSumC", 16, 20)]
    [InlineData("World", "GetDomainGridByPosC", 12, 24)]
    [InlineData("World", "GetTileGridByPosC", 12, 20)]
    [InlineData("World", "GetHeightC", 8, 12)]
    [InlineData("World", "CheckBuildingPlaceC", 32, 36)]
    [InlineData("World", "FindBuildingPlacePosC", 32, 40)]
    [InlineData("Domain", "GetGridByPosC", 12, 20)]
    [InlineData("Actor", "GetTransformC", 0, 20)]
    [InlineData("Actor", "IsPlayerControlC", 0, 4)]
    [InlineData("Actor", "GetMainWeaponCastTimeC", 0, 8)]
    [InlineData("Mob", "IsEndC", 0, 4)]
    [InlineData("Mob", "GetFactionC", 0, 4)]
    [InlineData("Bullet", "GetTransformC", 0, 16)]
    [InlineData("Bullet", "IsEndC", 0, 4)]
    [InlineData("Bullet", "IsBulletHitEndC", 0, 4)]
    [InlineData("Bullet", "GetBattleExpRateTuneC", 0, 4)]
    [InlineData("MathManager", "GetBuffValueC", 8, 12)]
    [InlineData("GameDataManager", "GetDataByInt", 8, 16)]
    [InlineData("GameDataManager", "GetTableCountC", 4, 8)]
    [InlineData("GameDataManager", "LoopByTableIndex", 4, 12)]
    public void A_function_writes_all_its_outputs_and_nothing_else_even_with_nothing_to_tell(
        string twinClass, string function, int from, int to)
    {
        // No arguments are passed, so every byte that differs from rubbish was written by the
        // function. Too few would leave the caller with garbage, and too many would overwrite what
        // lies behind.
        var buffer = _client.Call(_client.New(twinClass), function).Buffer;

        Assert.Equal(
            Enumerable.Range(from, to - from),
            Enumerable.Range(0, buffer.Length).Where(at => buffer[at] != FakeClient.Reply.Rubbish));
    }

    private int Paused(nint world) => _client.Call(world, "IsPauseC").At<int>(0);
}
