/*
 * Checks the containers of the core: a 64-bit array, status bits kept in integers or word arrays,
 * and dictionaries with two or four keys. The tests share no state and need no running game; each
 * builds its container, changes it and compares contents, counts or exception messages.
 */
namespace LanternDrift.Tests;

public sealed class ContainerTests
{
    [Fact]
    public void A_walk_over_bits_sees_changes_also_after_the_collector_has_moved_them()
    {
        var box = new ClassStruct<BitArray64>();
        var flags = new List<bool>();
        foreach (var flag in box.Value)
        {
            flags.Add(flag);
            // Only the first pass collects and then sets bit 63. The walk sees the change 63 steps
            // later only if it reads the live storage, not a copy or a stale address.
            if (flags.Count > 1) continue;
            GC.Collect(2, GCCollectionMode.Forced, blocking: true, compacting: true);
            box.Value.SetBit(63);
        }

        Assert.Equal((64, 63), (flags.Count, flags.IndexOf(true)));
        Assert.Equal($"BitArray64{{1{new string('0', 63)}}}", box.Value.ToString());
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(64)]
    public void A_bit_outside_the_array_is_refused(int index) => Assert.Equal(
        $"Index out of bounds: {index}", Assert.Throws<IndexOutOfRangeException>(() => new BitArray64().SetBit(index)).Message);

    [Fact]
    public void Status_bits_wrap_in_a_number_and_run_on_in_an_array()
    {
        // Bit 35 of an int wraps to 35 - 32 = 3, which gives 8. Clearing bit 32 of the short
        // leaves its 1 untouched.
        0.SetStatusByBit(out var wrapped, 35, true);
        ((short)1).SetStatusByBit(out var narrow, 32, false);
        Assert.Equal((8, 1), (wrapped, narrow));

        uint[]? words = null;
        // Room for 33 bits takes two words. Bit 63 is the top bit of the second, bit 64 falls
        // outside and is ignored, and asking for 64 bits keeps both the length and the contents.
        words.InitialStatusByBit(ref words, 33);
        words.SetStatusByBit(63, true);
        words.SetStatusByBit(64, true);
        words.InitialStatusByBit(ref words, 64);
        Assert.Equal([0, 1u << 31], words!);
        Assert.Equal((true, false), (words.CheckStatusByBit(63), words.CheckStatusByBit(95)));
    }

    [Fact]
    public void Two_keys_keep_their_count_through_every_change()
    {
        var map = new Dictionary<string, int, int>();
        Assert.Equal((5, null), (map.Get("a", 1, 5), map.Key1s));
        map.Add("a", 1, 10);
        map.Add("a", 2, 20);
        map.Add("b", 1, 30);
        Assert.Equal("指定的 Key 已經存在值：a, 1", Assert.Throws<ArgumentException>(() => map.Add("a", 1, 0)).Message);
        Assert.False(map.Add("a", 1, 11, forceOverride: true));
        Assert.Equal((3, 11), (map.Count, map.hull.Get("a", 1)));

        // Replacing a whole inner map adjusts the count by the difference: 3 - 2 + 3 = 4.
        map["a"] = new() { [1] = 0, [2] = 0, [3] = 0 };
        Assert.Equal(4, map.Count);
        Assert.Equal((true, true, false), (map.Remove("a"), map.Remove("b", 1, true), map.Remove(null)));
        Assert.Equal((0, 0), (map.Count, map.Key1s!.Count));
    }

    [Theory]
    [InlineData(LoopMap3Cmd.Break, "a1")]
    [InlineData(LoopMap3Cmd.NextKey1, "a1b3")]
    [InlineData(LoopMap3Cmd.NextKey2, "a1a2b3")]
    public void A_walk_over_two_keys_obeys_its_command(LoopMap3Cmd command, string visited)
    {
        // The null inner map has to be skipped. NextKey1 leaves the rest of "a" and goes on to
        // "b", NextKey2 visits everything, and Break ends the walk after a1.
        var map = new Dictionary<string, int, int>
        {
            ["a"] = new() { [1] = 0, [2] = 0 }, ["none"] = null, ["b"] = new() { [3] = 0 },
        };
        var seen = "";
        map.Loop((key1, key2, _) =>
        {
            seen += key1 + key2;
            return command;
        });
        Assert.Equal(visited, seen);
    }

    [Fact]
    public void Removing_under_four_keys_clears_the_levels_that_it_empties_and_no_others()
    {
        var map = new Dictionary<string, string, string, string, int>();
        map.Add("a", "b", "c", "d", 1);
        map.Add("a", "b", "e", "d", 2);
        Assert.Equal(
            "加入失敗，參數中有 null ！ key1=x, key2=, key3=c, key4=d",
            Assert.Throws<ArgumentException>(() => map.Add("x", null!, "c", "d", 0)).Message);

        // The two entries part at the third key, so this removal empties only the level under "c".
        // The second one empties all levels, and the final count of 0 also shows that the refused
        // Add left no "x" behind.
        Assert.True(map.Remove("a", "b", "c", "d", true));
        Assert.Equal((false, 2), (map.ContainsKey("a", "b", "c"), map.Get("a", "b", "e", "d")));
        Assert.True(map.Remove("a", "b", "e", "d", true));
        Assert.Equal(0, map.Key1Count);
    }
}
