/*
 * Checks how a server message travels from NetRun.Deliver through ProtoEventManager to the
 * receivers, and how messages from the client and the native library go out again. The constructor
 * hands the receiver types to ProtoEventManager, then each test registers instances through
 * Register. That helper points a receiver's Heard callback at _calls, so the list shows who was
 * served, in what order and with which message object. The private classes at the end differ in
 * the interfaces and handler methods that decide whether and when they are served.
 */
using System.Runtime.InteropServices;

namespace LanternDrift.Tests;

// The receivers are generic so that no other test's search for handlers finds them.
public sealed class DeliveryTests : IDisposable
{
    private static readonly byte[] _malformed = [0x0A, 0x7F];

    private readonly NetRun _run = new();
    private readonly List<(string Who, Stage_Start_SC Message)> _calls = [];

    /// <summary>
    /// Wrong&lt;int&gt; is missing here because adding it logs two errors that belong to its own
    /// test.
    /// </summary>
    public DeliveryTests() =>
        ProtoEventManager.AddHandlers([typeof(Part<int>), typeof(Panel<int>), typeof(Manager<int>), typeof(Heir<int>)]);

    private IEnumerable<string> Called => _calls.Select(call => call.Who);

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Managers_hear_first_then_panels_then_parts_and_all_get_one_message()
    {
        // Registration runs nearly opposite to the expected order, so the result can come only
        // from the rank of the receivers, not from the time they joined.
        Register(new Part<int>(), "part");
        // Register has already registered this panel once. The second registration must not lead
        // to a second call, so "panel" is expected a single time.
        ProtoEventManager.RegistEventObject(Register(new Panel<int>(), "panel"));
        Register(new Panel<int>(), "second panel");
        Register(new Manager<int>(), "manager");
        // Registered by message id instead of by attribute. It finds _calls empty only if it runs
        // before the attributed receivers.
        NetManager.Instance.RegisterProtoRecv((int)eMsgID.eMsg_Stage_Start_SC, (_, _) => Assert.Empty(_calls));

        _run.Deliver(new Stage_Start_SC { SectionId = 7 });

        Assert.Equal(["manager", "panel", "second panel", "part"], Called);
        Assert.Equal(7, (int)_calls[0].Message.SectionId);
        // Compares references, not contents: the body is parsed once and the receivers share that
        // object, so a handler that changed it would change it for the later ones.
        Assert.All(_calls, call => Assert.Same(_calls[0].Message, call.Message));
    }

    [Fact]
    public void An_heir_is_served_once_and_not_by_private_handlers_of_its_base()
    {
        Register(new Heir<int>(), "heir");

        // ProcessStart can be found through Part, Panel and Heir alike, yet must run once.
        // ProcessLogin is private to Panel, and reflection on Heir does not return private methods
        // of a base, so the login adds no second "heir".
        _run.Deliver(new Stage_Start_SC());
        _run.Deliver(new PlayerLogin_SC());

        Assert.Equal(["heir"], Called);
    }

    [Fact]
    public void A_panel_that_a_handler_closes_is_not_served_any_more()
    {
        // Created ahead of its registration because the first panel's callback needs the
        // reference. That callback unregisters it in the middle of the first delivery, before its
        // turn, so even that delivery must pass it over.
        var second = new Panel<int>();
        Register(new Panel<int>(), "first", () => ProtoEventManager.UnregistEventObject(second));
        Register(second, "second");

        _run.Deliver(new Stage_Start_SC());
        _run.Deliver(new Stage_Start_SC());

        Assert.Equal(["first", "first"], Called);
    }

    [Fact]
    public void An_error_code_is_logged_once_and_still_delivered_but_a_result_is_not_logged()
    {
        _run.ExpectError("Proto error Stage_Start_SC eErrCode.Param");
        Register(new Manager<int>(), "manager");
        Register(new Panel<int>(), "panel");

        // The start message reaches manager and panel. The login reaches only the panel, through
        // ProcessLogin, which makes three calls but one error line, since the code in Result
        // counts as an answer and not as a fault.
        _run.Deliver(new Stage_Start_SC { ErrCode = eErrCode.eErrCode_Param });
        _run.Deliver(new PlayerLogin_SC { Result = eErrCode.eErrCode_Param });

        Assert.Equal(["manager", "panel", "panel"], Called);
        Assert.Single(_run.LogLines, line => line.Level == LogLevel.Error);
    }

    [Fact]
    public void Failing_receivers_keep_neither_the_others_nor_the_flush_from_running()
    {
        using var peer = _run.Connect();
        _run.ExpectError("broken");
        NetManager.Instance.RegisterProtoRecv((int)eMsgID.eMsg_Stage_Start_SC, (_, _) => throw new FormatException("broken"));
        Register(new Manager<int>(), "manager", () => throw new FormatException("broken"));
        // Ranks behind the two receivers that throw, so its message leaves only if both exceptions
        // were caught one by one. The peer then reads a bare header: id 9 and length 0, two bytes
        // each, low byte first.
        Register(new Panel<int>(), "panel", () => NetManager.Instance.SendMessage(9, new ByteBuffer(null)));

        _run.Deliver(new Stage_Start_SC());

        Assert.Equal([9, 0, 0, 0], NetRun.Receive(peer, 4));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_body_is_parsed_only_for_a_live_handler_and_reaches_the_library_in_any_case(bool live)
    {
        _run.ExpectError("[NativeDebug]");
        if (live)
        {
            // With a panel registered the body goes to the parser, which reports it. Without one,
            // the library's own line is the only one announced.
            _run.ExpectError("is malformed and skipped");
            Register(new Panel<int>(), "panel");
        }

        _run.Deliver(eMsgID.eMsg_Stage_Start_SC, _malformed);

        Assert.Empty(_calls);
    }

    [Fact]
    public void Wrong_declarations_are_named_and_left_out()
    {
        // Reflection writes a generic type with one type parameter as Wrong`1. The two faulty
        // methods are refused one by one, while the ProcessStart inherited from Part stays usable
        // and is heard once.
        _run.ExpectError("RegistProtoEvent parameter error Wrong`1 TakesNothing");
        _run.ExpectError("RegistProtoEvent parameter error Wrong`1 TakesText String");
        ProtoEventManager.AddHandlers([typeof(Wrong<int>)]);
        Register(new Wrong<int>(), "the sound one");

        _run.Deliver(new Stage_Start_SC());

        Assert.Equal(["the sound one"], Called);
    }

    [Theory]
    [InlineData(new byte[0])]
    [InlineData(new byte[] { 8, 1 })]
    public unsafe void What_the_library_sends_goes_out_as_a_frame(byte[] body)
    {
        using var peer = _run.Connect();
        var manager = Scenes.Roots.SelectMany(root => root.Components).OfType<ProtoMsgManager>().Single();
        // A local on the stack whose address goes to the native callback. It stays valid until the
        // test method returns, which covers both the call and the Step that sends the frame.
        var block = new LibraryMessage(4834, NArray.CreateNArray(body));

        manager.CallMethod(NativeComponent.MethodIndex(typeof(ProtoMsgManager), "MsgSendFunction"), (nint)(&block));
        _run.Step();

        Assert.Equal(NetRun.Frame(4834, body), NetRun.Receive(peer, 4 + body.Length));
    }

    [Fact]
    public void Without_a_connector_a_message_is_dropped_with_a_line()
    {
        NetManager.Instance.SendMsg(eMsgID.eMsg_ClientPing_CS, new ClientPing_CS());

        Assert.True(_run.Logged("don't send msg! this Bug? 300 "));
    }

    /// <summary>
    /// Heard is set before the registration, because a delivery to a receiver without it would fail
    /// on null. The call is noted before then runs, so a receiver whose callback throws still
    /// appears in _calls.
    /// </summary>
    private T Register<T>(T receiver, string name, Action? then = null) where T : Part<int>
    {
        receiver.Heard = message =>
        {
            _calls.Add((name, message));
            then?.Invoke();
        };
        ProtoEventManager.RegistEventObject(receiver);
        return receiver;
    }

    /// <summary>
    /// Has to match the bytes that the callback reads through the pointer. Pack = 1 puts Body at
    /// offset 4, right behind Id; default packing could insert padding there.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    private readonly record struct LibraryMessage(int Id, NArray Body);

    private class Part<T> : IProtoReceiver
    {
        public Action<Stage_Start_SC> Heard { get; set; } = null!;

        /// <summary>
        /// Protected, so reflection on a derived class finds it too. This is how panels, managers
        /// and heirs get the start message without a handler of their own.
        /// </summary>
        [RegistProtoEvent(eMsgID.eMsg_Stage_Start_SC)]
        protected void ProcessStart(Stage_Start_SC message) => Heard(message);
    }

    private class Panel<T> : Part<T>, IProtoPanel
    {
        /// <summary>
        /// Passes a fresh start message to Heard, so a login shows up in _calls as one more entry
        /// under the panel's name.
        /// </summary>
        [RegistProtoEvent(eMsgID.eMsg_PlayerLogin_SC)]
        private void ProcessLogin(PlayerLogin_SC message) => Heard(new Stage_Start_SC());
    }

    private sealed class Heir<T> : Panel<T>;

    /// <summary>
    /// Differs from Part only by ILogicBase, and that moves it to the front of the order, as
    /// IProtoPanel puts a Panel ahead of a plain Part.
    /// </summary>
    private sealed class Manager<T> : Part<T>, ILogicBase;

    private sealed class Wrong<T> : Part<T>
    {
        [RegistProtoEvent(eMsgID.eMsg_Stage_Start_SC)]
        private void TakesNothing() => Assert.Fail();

        [RegistProtoEvent(eMsgID.eMsg_Stage_Start_SC)]
        private void TakesText(string text) => Assert.Fail();
    }
}
