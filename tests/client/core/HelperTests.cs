/*
 * Checks small helpers for text, time, vectors, colours, the object tree, pointer events, the
 * server list and error codes. Each test gets its own core run, which supplies the clock, the log
 * of expected errors and the steps in which destruction is carried out.
 */
namespace LanternDrift.Tests;

public sealed class HelperTests : IDisposable
{
    private readonly CoreRun _run = new();

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// The result must stay below the limit in UTF-8 bytes, so four letters need a limit of 5. The
    /// lantern sign takes 3 bytes and the emoji 4, and an e with its combining accent is dropped as
    /// a whole.
    /// </summary>
    [Theory]
    [InlineData("abcd", 5, "abcd")]
    [InlineData("abcd", 4, "abc")]
    [InlineData("a灯", 4, "a")]
    [InlineData("a🏮", 5, "a")]
    [InlineData("ae\u0301", 4, "a")]
    [InlineData("灯", 1, "")]
    [InlineData(null, 3, "")]
    public void Clipping_keeps_whole_characters_below_the_limit(string? text, int bytes, string clipped) =>
        Assert.Equal(clipped, Utils.StringHelper.ClipByBytes(text, bytes));

    [Fact]
    public void A_bad_format_is_logged_and_gives_the_empty_text()
    {
        _run.ExpectError("Format error : {1}");
        Assert.Equal("", Utils.StringHelper.Format("{1}", "only one"));
    }

    [Theory]
    [InlineData(1.5, 2)]
    [InlineData(2.5, 2)]
    public void A_time_stamp_rounds_a_half_to_the_even_second(double seconds, long stamp)
    {
        // Advance takes a span, so the target minus the current time puts the clock exactly 1.5 or
        // 2.5 seconds after the epoch.
        _run.Clock.Advance(DateTimeOffset.UnixEpoch.AddSeconds(seconds) - _run.Clock.GetUtcNow());
        Assert.Equal(stamp, Utils.Time.GetTimeStamp());
    }

    /// <summary>
    /// One number fills all three axes and two leave z at the fallback's 9. Null, all zeros and
    /// four numbers give the whole fallback.
    /// </summary>
    [Theory]
    [InlineData(null, 7, 8, 9)]
    [InlineData(new[] { 5f }, 5, 5, 5)]
    [InlineData(new[] { 1f, 2 }, 1, 2, 9)]
    [InlineData(new[] { 0f, 0, 0 }, 7, 8, 9)]
    [InlineData(new[] { 1f, 2, 3, 4 }, 7, 8, 9)]
    public void A_table_cell_becomes_a_vector(float[]? cell, float x, float y, float z) =>
        Assert.Equal(new Vector3(x, y, z), cell.ToVector3(new Vector3(7, 8, 9), checkAllIsZero: true));

    /// <summary>
    /// The number is read as red, green, blue, alpha from the top byte down: 0x00FF00 is 00 00 FF
    /// 00, a blue with alpha 0.
    /// </summary>
    [Fact]
    public void A_hex_colour_ends_in_its_alpha() =>
        Assert.Equal((new Color(0, 0, 1, 0), Color.White), (0x00FF00.HexToColor(), (-1).HexToColor()));

    [Fact]
    public void Searches_and_walks_keep_their_order()
    {
        var root = Template.Parse("""
            <object name="X"><object name="A"><object name="X"/></object><object name="X"/></object>
            """).Instantiate();
        // The direct child wins over the X nested under A, whereas the walk below goes into A
        // first and stops at that nested X.
        Assert.Same(root.Children[1], EngineUtil.FindDeepChild(root, "X"));

        var seen = new List<string>();
        Assert.True(root.ForEachChild(child =>
        {
            seen.Add($"{child}");
            return child.Name == "X";
        }));
        Assert.Equal(["X/A", "X/A/X"], seen);
    }

    [Fact]
    public void Emptying_a_hidden_parent_wakes_none_of_its_children()
    {
        var parent = new SceneObject { Active = false };
        var child = new SceneObject("Child", parent).Add<CacheComponent>();
        // A child taken out of its hidden parent would count as active by itself, so it must be
        // kept from starting until the step destroys it.
        parent.DestroyAllChildren();
        Assert.Equal((0, false), (parent.Children.Count, child.IsRunning));
        _run.Step();
        Assert.True(child.IsNull());
    }

    [Fact]
    public void Setting_a_pointer_event_replaces_the_listeners_of_that_event_only()
    {
        var relay = new SceneObject().Add<PointerRelay>();
        List<string> heard = [];
        relay.AddEvent(PointerEvent.Pressing, _ => heard.Add("old"));
        // The old listener was added for Pressing, which also covers Release, so it loses Press
        // but still hears the release.
        relay.SetEvent(PointerEvent.Press, _ => heard.Add("new"));
        relay.OnPointer(PointerEvent.Press, new Pointer(0));
        relay.OnPointer(PointerEvent.Release, new Pointer(0));
        Assert.Equal(["new", "old"], heard);
    }

    /// <summary>
    /// Two servers make 0 and 1 valid; 2 and -1 lie just outside and fall back to 0.
    /// </summary>
    [Theory]
    [InlineData(1, 1, "b")]
    [InlineData(2, 0, "a")]
    [InlineData(-1, 0, "a")]
    public void A_stored_server_that_is_not_in_the_list_means_the_first(int stored, int index, string ip)
    {
        var config = new ServerConfig();
        config.GetServerList().AddRange([new() { ip = "a" }, new() { ip = "b" }]);
        config.Setup();
        config.Save("7", stored);
        Assert.Equal((index, ip), (config.GetLastServer(), config.GetIp()));
    }

    /// <summary>
    /// A code without a name shows its number in both places.
    /// </summary>
    [Fact]
    public void An_error_code_shows_name_and_number() =>
        Assert.Equal(["Success(0)", "99999(99999)"], new[] { default, (eErrCode)99999 }.Select(GlobalDefine.ErrCodeToString));
}
