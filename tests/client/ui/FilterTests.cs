/*
 * Checks filters that build a row of toggles from an enum, one with many choices and one with a
 * single choice. The constructor shows a row with one template toggle; Init fills the row from it,
 * and clicks then go to the captions. Results are read twice, from the toggles that are on and
 * from GetSelected, so that display and value cannot drift apart.
 */
namespace LanternDrift.Tests;

public sealed class FilterTests : IDisposable
{
    private readonly UIRun _run = UIRun.WithFiles();
    private readonly SceneObject _row;
    private readonly Toggle _template;

    public FilterTests()
    {
        _row = _run.Show("<row><toggle size='200 56'><text/></toggle></row>");
        _template = _row.GetInChildren<Toggle>()!;
    }

    /// <summary>
    /// Calm is declared last but has the lowest value, so the expected "Calm East West" shows that
    /// toggles follow the signed value, not the declaration.
    /// </summary>
    private enum Wind { East = 1, West = 2, Calm = -1 }

    private string TogglesOn => Captions(toggle => toggle.IsOn);

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(true, "", "ALL")]
    [InlineData(true, "West East", "East West")]
    [InlineData(true, "West East Calm", "ALL")]
    [InlineData(true, "West West", "ALL")]
    [InlineData(true, "West ALL", "ALL")]
    [InlineData(true, "ALL", "ALL")]
    [InlineData(false, "West East Calm", "Calm East West")]
    [InlineData(false, "West West", "")]
    public void Every_value_and_no_value_both_mean_all(bool hasAll, string clicks, string on)
    {
        var filter = new UIMultiFilter<Wind>();
        filter.Init(hasAll, _row, _template, wind => $"{wind}");

        foreach (var caption in clicks.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            _run.Click(Hand.FindText(caption));

        Assert.Equal(on, TogglesOn);
        // ALL stands for an empty selection, hence the Replace. Clicking West, East and Calm
        // completes the set, which folds back into ALL; clicking West twice empties it, which also
        // gives ALL, or nothing where there is no ALL toggle.
        Assert.Equal(on.Replace("ALL", ""), string.Join(' ', filter.GetSelected().Order()));
    }

    [Fact]
    public void A_stored_choice_is_added_to_what_is_on_and_an_empty_one_resets()
    {
        var filter = new UIMultiFilter<Wind>();
        filter.Init(true, _row, _template, wind => $"{wind}", () => "Any");

        filter.PreSelect([Wind.West]);
        // Adds to West instead of replacing it; only the empty list below clears both.
        filter.PreSelect([Wind.Calm]);
        Assert.Equal("Calm West", TogglesOn);

        filter.PreSelect([]);
        Assert.Equal("Any", TogglesOn);
    }

    [Fact]
    public void A_unique_filter_always_has_exactly_one_value()
    {
        var filter = new UIUniqueFilter<Wind>();
        filter.Init(_row, _template, Wind.East, wind => $"{wind}");
        Assert.Equal(("Calm East West", "East"), (Captions(_ => true), TogglesOn));

        _run.Click(Hand.FindText("West"));
        // The second click hits the toggle that is already on and must not switch it off.
        _run.Click(Hand.FindText("West"));
        Assert.Equal(("West", Wind.West), (TogglesOn, filter.GetSelected()));

        filter.ResetToggles();
        Assert.Equal(("East", Wind.East), (TogglesOn, filter.GetSelected()));
    }

    private string Captions(Func<Toggle, bool> which) => string.Join(' ',
        _row.GetAllInChildren<Toggle>().Where(which).Select(toggle => toggle.SceneObject.GetInChildren<Label>()!.Text));
}
