/*
 * Checks how the model library reads its text data and what it says when that data is wrong.
 * Broken data goes to a library of the test's own, filled with a box, a ball and a tower, while
 * the last test draws what the shared one holds. Add reports a bad entry and leaves it out; a bad
 * place is refused with an exception when its value is read.
 */
using LanternDrift.Engine.Drawing;

namespace LanternDrift.Tests;

public sealed class LibraryTests : DrawingRun
{
    private readonly ModelLibrary _library = new();

    public LibraryTests()
    {
        _library.Add("solids", "solids.txt", "block box\nball ball sides=16 rings=10");
        _library.Add("figures", "things.txt", "figure tower height=3\nbox");
    }

    [Theory]
    [InlineData("solids", "# a note\n\nsweep horn line=0:0,1:1 radius=1", "3: 'radius' needs 2 numbers")]
    [InlineData("solids", "ball egg sides=1000000", "1: 'sides' has to lie between 3 and 1000")]
    [InlineData("solids", "block box", "1: there is a 'box' already")]
    [InlineData("motions", "motion hop\nall sideways rest=1", "2: 'sideways' is none of ahead, up")]
    [InlineData("motions", "motion hop\nall up act=0:0,1", "2: 'act' has 3 values")]
    [InlineData("motions", "motion hop like=skip", "1: there is no motion 'skip'")]
    [InlineData("figures", "box", "1: a 'figure' has to come first")]
    [InlineData("figures", "figure a\nbox colur=FFFFFF", "2: 'box' knows no 'colur=FFFFFF'")]
    [InlineData("figures", "figure a\nbox color=puce", "2: 'puce' is neither a colour name")]
    [InlineData("figures", "figure a\nbox at=1,NaN,0", "2: 'NaN' in 'at' is no number")]
    [InlineData("figures", "figure a\njoint hand on=arm", "2: there is no joint 'arm' above")]
    [InlineData("figures", "figure a crowds\nbox\nball", "3: the simple version has 300 triangles")]
    [InlineData("effects", "effect a\nfigure ghost", "2: there is no figure 'ghost'")]
    [InlineData("effects", "effect a\ndisc when=.5:.6 late=.3", "2: 'when' and 'late' leave it no time")]
    [InlineData("lights", "light a\nsea sun=FFFFFF sky=FFFFFF fog=FFFFFF from=0,1,0 range=1,2", "2: 'range' needs 4 numbers")]
    public void Broken_data_names_file_line_and_reason(string kind, string text, string error)
    {
        // Add does not throw for broken data, so the error is announced here instead of being
        // caught.
        ExpectError($"data.txt:{error}");
        _library.Add(kind, "data.txt", text);
    }

    [Fact]
    public void A_broken_entry_is_left_out_whole_and_its_neighbours_stay()
    {
        ExpectError("data.txt:3: there is no motion 'fly'");
        _library.Add("figures", "data.txt", "figure a\r\nbox\r\nfigure b motion=fly\r\nbox\r\nfigure c\r\nbox*");

        // The box below b goes with it and does not fall to a, which keeps its one piece.
        Assert.Equal(["tower", "a", "c"], _library.Figures.Keys);
        Assert.Equal([1, 1, 2], _library.Figures.Values.Select(figure => figure.Joints[0].Pieces.Count));
    }

    [Fact]
    public void A_place_refuses_what_would_hide_the_fight_and_blocks_the_cells_of_what_stands()
    {
        _library.Add("places", "data.txt", "place tall\nground\nput tower at=2:3");
        _library.Add("places", "more.txt", "place low\nground\nput tower at=2.5:3.5 size=.3");

        // Add took this place without complaint; reading Value is what refuses it.
        var refusal = Assert.Throws<ContentException>(() => _library.Places["tall"].Value);
        var low = _library.Places["low"].Value;

        Assert.Equal("data.txt:3: the one at 2,3 would hide the fight", refusal.Message);
        // Data and world have opposite signs in x and z: what is put at 2.5:3.5 blocks the cell at
        // (-2.5, -3.5).
        Assert.False(low.IsFree(new(-2.5f, 0, -3.5f)));
        Assert.True(low.IsFree(new(2.5f, 0, 3.5f)));
        Assert.False(low.IsFree(new(10.5f, 0, 0)));
    }

    /// <summary>
    /// Parse itself throws, before anything is instantiated.
    /// </summary>
    [Fact]
    public void A_template_that_names_an_unknown_figure_is_refused() => Assert.Contains(
        "there is no figure 'dragon'",
        Assert.Throws<ContentException>(() => Template.Parse("""<figure model="dragon"/>""")).Message);

    [Fact]
    public void All_of_the_games_places_figures_and_effects_draw_with_sound_numbers()
    {
        var library = ModelLibrary.Current;
        var list = Picture();
        foreach (var share in new[] { 0, 0.3f, 0.7f, 1 })
        {
            Pose pose = new() { Time = share, Walk = 1, Way = share * 300, Act = share, Hit = share, Gone = share };
            // The shares between 0 and 1 draw the simple version and the two ends the full one, so
            // that Solids and Crowds both get something.
            foreach (var figure in library.Figures.Values)
                figure.Draw(list, Matrix4x4.Identity, pose, Vector3.One, default, simple: share is > 0 and < 1);

            foreach (var effect in library.Effects.Values)
                effect.Draw(list, new(default, Vector3.UnitX, 1, Vector4.One, share));
        }

        Assert.All(library.Places.Values, place =>
            Assert.True(place.Value is { Land.Length: > 0, Sea.Length: > 0, Light: not null }));
        Assert.All(new Pass[] { list.Solids, list.Crowds, list.Dissolving, list.Marks, list.Glows }, pass =>
        {
            // An empty pass would let the check below succeed without looking at anything.
            Assert.NotEmpty(pass.Batches);
            // One NaN or infinity among the sixteen numbers makes their sum not finite.
            Assert.All(InstancesOf(pass), copy =>
                Assert.True(float.IsFinite(Vector4.Sum(copy.Row0 + copy.Row1 + copy.Row2 + copy.Extra))));
        });
    }
}
