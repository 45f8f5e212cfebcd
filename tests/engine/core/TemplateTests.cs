/*
 * Checks how XML templates turn into scene objects: binding, copying, styles, includes, parameters
 * and error messages. Template.Parse takes the XML, and Instantiate builds objects from it whose
 * [Bound] members are filled from attributes, nested elements and bind names. The private
 * components at the end are the elements and targets that the XML refers to, so renaming one of
 * their bound members breaks the templates. The run comes first because styles, includes and
 * prefabs are looked up in its content folder.
 */
namespace LanternDrift.Tests;

public sealed class TemplateTests : IDisposable
{
    /// <summary>
    /// "takes" lists parameters, with a default after the equals sign, and "$" puts them in. The
    /// sign "extra" exists only if "second" is given. "endless" and Loop.prefab refer to themselves
    /// on purpose.
    /// </summary>
    private readonly TempFolder _content = TempFolder.WithContent(
        ("Styles/test.styles", """
            <styles>
              <color name="warm" value="#FF8000"/>
              <style name="small" weight="1" tint="warm 0.5"/>
              <style name="heavy" style="small" weight="9"/>
              <style name="labelled" takes="word; second; weight=4">
                <sign name="label" words="$word!" weight="$weight"/>
                <sign name="extra" if="$second" words="$second"/>
              </style>
              <style name="endless" style="endless"/>
            </styles>
            """),
        ("Row.prefab", """<object component="Board" takes="word=hello"><sign bind="_title" words="$word"/></object>"""),
        ("Bad.prefab", "<object>\n<sign weight='much'/></object>"),
        ("Loop.prefab", """<object><include src="Loop.prefab"/></object>"""),
        ("Kit/Broken.include", """<sign takes="reason" words="$reason"/>"""));

    private readonly TestRun _run;

    public TemplateTests() => _run = new(typeof(Probe).Assembly, options => options with { ContentFolder = _content.Path });

    public void Dispose()
    {
        _run.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void Each_instance_is_bound_to_its_own_parts()
    {
        // "#b" names a sign that comes later in the XML and lies under an inactive object, so
        // references can't be settled while reading from top to bottom.
        var template = Template.Parse("""
            <object component="Board" position="1 2 3">
              <Board><Notes Count="2" Target="#b"/><Notes Count="3"/></Board>
              <sign name="a" bind="_title _signs"/>
              <object active="false"><sign name="b" bind="_signs"/></object>
            </object>
            """);
        // Two instances of one template: each board must hold the signs below its own root, not
        // those of the other.
        foreach (var root in new[] { template.Instantiate(), template.Instantiate() })
        {
            var board = Assert.Single(root.GetAllInChildren<Board>());
            Assert.Equal(root.GetAllInChildren<Sign>(includeInactive: true), board.Signs);
            // The title was already there in OnCreate, so components may use their bound parts
            // from then on.
            Assert.Same(board.Signs[0], board.TitleAtCreation);
            Assert.Equal([(2, board.Signs[1]), (3, null)], board.Notes.Select(note => (note.Count, note.Target)));
            Assert.Equal(new Vector3(1, 2, 3), root.Position);
        }
    }

    [Fact]
    public void A_list_that_is_none_is_empty()
    {
        // "none" has to give a list without entries, not one that holds a null.
        var board = Template.Parse("<object component='Board' _rows='none' _signs='none'><sign bind='_title'/></object>").Instantiate();
        Assert.Empty(board.Get<Board>()!.Rows);
        Assert.Empty(board.Get<Board>()!.Signs);
    }

    [Fact]
    public void A_copy_carries_bound_values_and_outside_references_but_no_listeners()
    {
        var row = Assets.Get<Template>("Row.prefab").Instantiate().Get<Board>()!;
        var outside = new SceneObject().Add<Sign>();
        row.Signs.Add(outside);
        row.Title.Words = "changed";
        row.Title.Listener = () => { };

        // References to parts inside the copied object lead to the copy's own parts, while the
        // outside sign stays the same object. The list is a new one, so adding to it leaves the
        // row alone. Listener isn't bound and so starts as null.
        var copy = row.Copy();
        Assert.Equal(("changed", null), (copy.Title.Words, copy.Title.Listener));
        Assert.Same(copy.SceneObject, copy.Title.SceneObject.Parent);
        Assert.Same(outside, Assert.Single(copy.Signs));
        Assert.NotSame(row.Signs, copy.Signs);
    }

    /// <summary>
    /// "heavy" builds on "small", so the tint is there in every case. In "heavy small" the later
    /// weight of 1 beats 9, and a weight on the element beats both.
    /// </summary>
    [Theory]
    [InlineData("""<sign style="heavy"/>""", 9)]
    [InlineData("""<sign style="heavy small"/>""", 1)]
    [InlineData("""<sign style="small heavy" weight="5"/>""", 5)]
    public void Later_styles_hold_over_earlier_ones_and_the_element_over_all(string xml, int weight)
    {
        var sign = Template.Parse(xml).Instantiate().Get<Sign>()!;
        // Half of 255 is rounded to 128, which is 80 in hex, the alpha at the end of the colour.
        Assert.Equal((weight, "#FF800080"), (sign.Weight, sign.Tint.ToString()));
    }

    [Fact]
    public void Styles_and_includes_take_parameters()
    {
        var root = Template.Parse("""
            <object component="Board">
              <sign bind="_title" style="labelled" word="one"/>
              <object style="labelled" word="two" second="more" weight="7"/>
              <include src="Row.prefab" bind="_rows" word="three"/>
              <include src="Row.prefab" bind="_rows" shelf="2"/>
            </object>
            """).Instantiate();

        // The first entry is the titled sign itself: its style's parameters go to the label below
        // it, so it stays empty. "one!" has the default weight of 4, and without "second" it gets
        // no extra sign. The last row names no word and falls back to "hello".
        Assert.Equal(
            [("", 0), ("one!", 4), ("two!", 7), ("more", 0), ("three", 0), ("hello", 0)],
            root.GetAllInChildren<Sign>().Select(sign => (sign.Words, sign.Weight)));
        // Row.prefab takes no "shelf"; the attribute alone adds a Shelved component, so the first
        // row has none.
        Assert.Equal([null, 2], root.Get<Board>()!.Rows.Select(row => row.SceneObject.Get<Shelved>()?.Shelf));
    }

    [Theory]
    [InlineData("<object>\n<sign></object>", "t:2:")]
    [InlineData("<object>\n<sing/></object>", "t:2: there is no <sing>")]
    [InlineData("<object\ncomponent='String'/>", "t:2: there is no component \"String\"")]
    [InlineData("<sign\n\nwieght='1'/>", "t:3: <sign> has no \"wieght\"")]
    [InlineData("<sign tint='wram'/>", "t:1: tint=\"wram\"")]
    [InlineData("<sign style='nope'/>", "t:1: there is no style \"nope\"")]
    [InlineData("<sign style='endless'/>", "leads back to itself")]
    [InlineData("<include src='Loop.prefab'/>", "leads back to itself")]
    [InlineData("<include src='../secret'/>", "t:1: ../secret is not in the catalog")]
    [InlineData("<object component='Board'/>", "t:1: nothing is bound to _title of Board")]
    [InlineData("<object component='Board'>\n<object bind='_title'/></object>", "t:2: Board._title needs a Sign")]
    [InlineData("<object component='Board'><sign bind='_title'/>\n<sign bind='_title'/></object>",
        "t:2: Board._title is bound twice")]
    [InlineData("<sign bind='_nothing'/>", "t:1: no component at or above here has a bound field \"_nothing\"")]
    public void A_broken_template_names_file_line_and_reason(string xml, string message) =>
        Assert.Contains(message, Assert.Throws<ContentException>(() => Template.Parse(xml, "t")).Message);

    [Fact]
    public void A_broken_file_shows_as_a_placeholder_that_tells_why()
    {
        _run.ExpectError("Bad.prefab:2:");
        // The load gives a result in spite of the broken file, and its sign carries the error text
        // that would otherwise be only in the log.
        var instance = _run.Await(Assets.Instantiate("Bad.prefab")).Result!;
        Assert.StartsWith("Bad.prefab:2: weight=\"much\"", instance.Get<Sign>()!.Words);

        // The placeholder stays up long enough to be read: it is still active after 3 s and is
        // destroyed some time later.
        BrokenSign.Discard(instance);
        _run.StepSeconds(3);
        Assert.True(instance.IsActiveInHierarchy);
        _run.StepUntil(instance.IsNull);
    }

    [Tag("sign")]
    private sealed class Sign : Component
    {
        [Bound] public string Words { get; set; } = "";
        [Bound] public int Weight { get; set; }
        [Bound] public Color Tint { get; set; }
        public Action? Listener { get; set; }
    }

    /// <summary>
    /// Created by the mere presence of its attribute on an element, without being named in
    /// "component".
    /// </summary>
    [Implied]
    private sealed class Shelved : Component
    {
        [Bound] public int Shelf { get; set; }
    }

    private abstract class Titled : Component
    {
        /// <summary>
        /// Private and declared in a base class, so binding has to look through the base classes of
        /// Board. Leaving it unbound is an error, while the lists of Board may stay empty.
        /// </summary>
        [Bound] private readonly Sign _title = null!;

        public Sign Title => _title;
    }

    private sealed class Board : Titled
    {
        /// <summary>
        /// XML uses the name given here, not the property's. Rows is an array and Signs a list, so
        /// both kinds are covered.
        /// </summary>
        [Bound("_signs")] public List<Sign> Signs { get; set; } = [];
        [Bound("_rows")] public Board[] Rows { get; set; } = [];
        [Bound] public List<Note> Notes { get; set; } = [];
        public Sign? TitleAtCreation { get; private set; }

        protected override void OnCreate() => TitleAtCreation = Title;
    }

    /// <summary>
    /// No component but a plain object, made for each nested Notes element. Target may be left out
    /// and is then null.
    /// </summary>
    private sealed class Note
    {
        [Bound] public int Count;
        [Bound] public Sign? Target;
    }
}
