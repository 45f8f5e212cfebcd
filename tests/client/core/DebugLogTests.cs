namespace LanternDrift.Tests;

public sealed class DebugLogTests
{
#if DEBUG
    [Fact]
    public void Lines_are_numbered_coloured_and_filtered_by_all_their_tags()
    {
        using var run = new CoreRun();
        var before = run.LogLines.Count;
        new SceneObject().Add<TagLogWidget>();
        TagLog.SetTagLogFilter(TagEnum.native | TagEnum.kx);
        run.Step();
        NativeLog.Log("{0}");
        NativeLog.Log(TagEnum.api, "hidden");
        NativeLog.Logs(TagEnum.kx, 1, 2);
        TagLog.LogGlobal("global");
        ApiLog.LogsObj(null, "hidden");
        NativeLog.LogsObj(null, "a", "b");
        TagLog.EnableLog = false;
        TagLog.LogGlobal("off");

        var lines = run.LogLines.Skip(before).Select(line => line.Text).ToList();
        Assert.Equal(4, lines.Count);
        Assert.Equal("<color=grey>0</color>\t<color=grey><color=#aa0000>[native]</color></color> {0}", lines[0]);
        Assert.Equal("<color=grey>1</color>\t<color=grey><color=#aa0000>[native]</color>[kx]</color> 1, 2", lines[1]);
        Assert.StartsWith("<color=grey>2</color>\t[all] global\n\n<color=grey>AllTagForSearch: ", lines[2]);
        Assert.EndsWith($" a b\n{FieldLog.GetFieldLoopLog(null)}\n", lines[3]);
    }
#endif

    [Fact]
    public void A_dump_numbers_objects_survives_getters_and_ends_a_cycle_at_the_depth_limit()
    {
        var knot = new Knot();
        knot.Map["tie"] = knot;
        var dump = FieldLog.GetFieldLoopLog(knot, maxLayer: 3)
            .Replace(typeof(Knot).FullName!, "Knot").Replace(knot.Map.GetType().FullName!, "Map").Replace($"{knot.Map}", "map");
        Assert.Equal("""
            尋訪物件所有變數值（[F] Field, [P] Property, [M] Member）：
            Knot    <Knot>
              [F] Name = tie    <System.String> ~0~
              [F] Map = map    <Map> ~1~
                [0 key] = 同 ~0~
                [0 val] = Knot    <Knot> ~2~
                  超出最大遞迴次數
              [M] Broken = null    <Int32>
            <End>

            """, dump);
    }

    private sealed class Knot
    {
        public readonly string Name = "tie";
        public readonly Dictionary<string, object> Map = [];

        public int Broken => throw new InvalidOperationException();
    }
}
