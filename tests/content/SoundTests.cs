/*
 * Checks the readers of scores and sounds, first on the workshop's real sources and then on small
 * broken ones. The real sources must match the shipped audio files name by name, and each sound
 * must render to its declared length. The broken ones are written to a temporary folder, and
 * AssertRefused expects an error that begins with the file and line.
 */
namespace LanternDrift.Tests;

/// <summary>The workshop that makes the music and the sounds.</summary>
public sealed class SoundTests : IDisposable
{
    private static readonly string _workshop = Path.Combine(Folders.FindContent(), "../workshop/sound");

    private readonly TempFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void Every_shipped_sound_and_piece_is_written_in_the_workshop_and_the_other_way_round()
    {
        // Scores are read one file each, while the sounds share a single list.
        var scores = Directory.GetFiles(Path.Combine(_workshop, "scores")).Select(ScoreReader.Read);

        // Both sides are sorted and compared in full, so a missing, an extra or a doubled name
        // fails.
        Assert.Equal(Shipped("Music"), scores.Select(score => score.Name).Order());
        Assert.Equal(Shipped("Sounds"), Sounds().Select(sound => sound.Name).Order());

        static IEnumerable<string?> Shipped(string folder) =>
            Directory.GetFiles(Path.Combine(Folders.FindContent(), "AddressableBundle/Audio", folder), "*.ogg")
                .Select(Path.GetFileNameWithoutExtension).Order();
    }

    [Fact]
    public void A_sound_keeps_to_its_longest_time_and_a_loop_lasts_exactly_its_own()
    {
        foreach (var sound in Sounds())
        {
            // The number of samples divided by the rate gives seconds.
            var seconds = sound.Render()[0].Length / (double)Instrument.Rate;
            // A loop of 2 seconds must last 1.999 to 2.004; another sound may be shorter, down to
            // 0.02.
            Assert.InRange(seconds, sound.Loops ? sound.Longest - 0.001 : 0.02, sound.Longest + 0.004);
        }
    }

    [Theory]
    [InlineData(5, "'...' repeats what stands before it", "section a 2", "harp | ... |")]
    [InlineData(5, "'%' repeats what stands before it", "section a 2", "harp | % | . |")]
    [InlineData(5, "'harp' has 1 bars in section 'a' of 2", "section a 2", "harp | A4 |")]
    [InlineData(5, "'H4' is no note", "section a 1", "harp | H4 |")]
    [InlineData(5, "5 steps don't fit a bar of 4", "section a 1", "harp | A4 . . . . |")]
    [InlineData(5, "'Xm' is no chord", "section a 1", "chords | Xm |")]
    [InlineData(6, "chord 'A' doesn't fit into 9 voices around C4", "player lyre pluck voices 9", "section a 1", "chords | A |")]
    [InlineData(4, "'0' should be 1 or more", "section a 0")]
    [InlineData(4, "'0' should be 1 or more", "phrase 0 5")]
    [InlineData(4, "'fast' should be a number", "tempo fast")]
    [InlineData(5, "nobody called 'lute' plays here", "section a 1", "lute | A4 |")]
    public void A_broken_score_is_refused_with_its_line_and_the_reason(int line, string reason, params string[] lines)
    {
        var score = _folder.Write("score.txt", string.Join('\n', ["title A Light", "meter 4/4", "player harp pluck", .. lines]));
        AssertRefused($"{score}:{line}: ", reason, () => ScoreReader.Read(score));
    }

    /// <summary>
    /// There is no header here, so lines count from 1. A sound without layers is reported at its
    /// own line, not where the next sound begins.
    /// </summary>
    [Theory]
    [InlineData(1, "'tap' has no layer below it", "sound tap", "sound tab", "0 wood 400 0.1 90")]
    [InlineData(2, "no instrument is called 'kazoo'", "sound tap", "0 kazoo 400 0.1 90")]
    [InlineData(2, "'-1' should be 0 or more", "sound tap", "-1 wood 400 0.1 90")]
    [InlineData(2, "nobody here knows the setting 'hrad'", "sound tap", "0 wood 400 0.1 90 hrad 3")]
    [InlineData(1, "'0' should be 0.01 or more", "loop rain seconds 0", "0 wood 400 0.1 90")]
    [InlineData(3, "there are two sounds called 'tap'", "sound tap", "0 wood 400 0.1 90", "sound tap")]
    public void A_broken_sound_is_refused_with_its_line_and_the_reason(int line, string reason, params string[] lines)
    {
        var list = _folder.Write("sounds.txt", string.Join('\n', lines));
        AssertRefused($"{list}:{line}: ", reason, () => SoundReader.Read(list));
    }

    [Theory]
    [InlineData("0 breath 400 0.1 90 width 0")]
    [InlineData("0 wood 40000 0.1 90 touch 0")]
    [InlineData("1 wood 400 0.1 90")]
    public void A_sound_that_nobody_can_hear_is_refused_with_its_line(string layer)
    {
        var list = _folder.Write("sounds.txt", string.Join('\n', "# Knocks", "sound tap seconds 0.5", layer));
        AssertRefused($"{list}:2: ", "'tap' can't be heard", () => SoundReader.Read(list)[0].Render());
    }

    private static List<Sound> Sounds() => SoundReader.Read(Path.Combine(_workshop, "sounds.txt"));

    /// <summary>
    /// Throws accepts exactly this exception type, so an error of another kind fails the test even
    /// with a fitting message.
    /// </summary>
    private static void AssertRefused(string place, string reason, Action read)
    {
        var message = Assert.Throws<ReadingException>(read).Message;
        Assert.StartsWith(place, message);
        Assert.Contains(reason, message);
    }
}
