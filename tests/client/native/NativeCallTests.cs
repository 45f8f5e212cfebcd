/*
 * Calls the library from the client and checks the blocks that carry the values. A component added
 * to the BridgeRun gets a twin in the library, and a nested function class such as World.PauseC
 * packs its arguments, calls that twin and unpacks the results. Blocks are shared between calls of
 * one kind, so results have to be read before the next such call. Other tests cover what this
 * rests on: component indices, pinned arrays and the twin's named values.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace LanternDrift.Tests;

public sealed unsafe class NativeCallTests : IDisposable
{
    private readonly BridgeRun _run = new();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void The_test_component_is_called_both_ways_and_reads_the_librarys_records()
    {
        var component = _run.Add<TestNativeComponent>();

        component.TestFunction02(7);
        component.TestFunction02(8);
        component.TestGetStruct01();
        component.TestGetStruct02();
        component.TestMathFunction();

        // Five calls give five lines; taking the last five leaves out what the start has logged.
        // TestFunction02 shows up as TestFunction01 because the library calls back into the
        // client.
        var lines = _run.LogLines.Select(line => line.Text).TakeLast(5).ToArray();
        Assert.Equal(
            ["TestFunction01 7", "TestFunction01 8", "1 lantern 2 3", "1 10 20 30 2 3 mist 燈 0.5 1.5 drift"], lines[..4]);
        Assert.Contains("Pow(A + B*C, 0.5) = -21.57", lines[4]);
    }

    [Fact]
    public void A_twin_gets_the_scaled_frame_time_while_its_component_lets_it()
    {
        var component = _run.Add<TestNativeComponent>();
        Time.Scale = 0.5f;

        _run.Step(2, seconds: 0.25f);
        component._NativeUpdate = false;
        _run.Step(3, seconds: 0.25f);
        component._NativeUpdate = true;
        _run.Step(1, seconds: 0.25f);

        // A step counts 0.25 * 0.5 = 0.125 seconds. Only the first two and the last one reach the
        // twin, which makes 0.375; all six would give 0.75.
        Assert.Equal(0.375f, component.GetNativeFloat("Seconds"));
    }

    [Fact]
    public void The_library_answers_every_function_that_the_client_declares()
    {
        var declared = typeof(Native).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(NativeCacheFunctionBase)) && !type.IsAbstract)
            .ToList();
        var block = stackalloc byte[64];

        // Assert.All passes on an empty list, so one known function has to prove that the search
        // finds any.
        Assert.Contains(typeof(World.PauseC), declared);
        Assert.All(declared, function =>
        {
            // The block is used again for each function, and what the last one left there must not
            // be read as arguments.
            new Span<byte>(block, 64).Clear();
            // TestMath reads a text from the start of its block, so it gets one in place of zeros.
            if (function == typeof(TestNativeComponent.TestMath)) *(NString*)block = Native.ToNString("1");
            // The declaring type gives the library's class and the nested type the function's
            // name. A result of 0 means that the library doesn't know the pair.
            fixed (byte* owner = Native.Utf8(function.DeclaringType!.Name), name = Native.Utf8(function.Name))
                Assert.NotEqual(0, EntryPoints.ComponentDoCacheFunctionBegin(EntryPoints.NewComponent(owner), name, (nint)block));
        });
    }

    /// <summary>
    /// Both sides agree on the layout by position alone. A field added or resized on one side
    /// shifts what follows it, and the size is what gives that away.
    /// </summary>
    [Theory]
    [InlineData(typeof(World.GetDamageSumC), 24)]
    [InlineData(typeof(World.CheckBuildingPlaceC), 40)]
    [InlineData(typeof(World.FindBuildingPlacePosC), 40)]
    [InlineData(typeof(World.GetDomainGridByPosC), 24)]
    [InlineData(typeof(Actor.SetWeaponC), 48)]
    [InlineData(typeof(Building.SetGridTransformC), 12)]
    [InlineData(typeof(MathManager.Check_SeqmentToSeqment), 52)]
    [InlineData(typeof(MathManager.CheckMissileToActor), 52)]
    [InlineData(typeof(MathManager.CheckActorToActor2D), 36)]
    public void Blocks_have_the_size_that_the_library_expects(Type function, int size)
    {
        // Param is static, and reflection returns inherited static members only with
        // FlattenHierarchy.
        var param = function.GetProperty("Param", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)!;

        Assert.Equal(size, ((NativeStructBase)param.GetValue(null)!).size);
    }

    [Fact]
    public void Values_are_packed_end_to_end_and_come_back_the_same()
    {
        var packed = (byte*)TNativeStruct<eMsgID, NArray, NBool, ulong>.Set((eMsgID)5, new NArray(6, 7), true, 8).Pack();

        Assert.Equal(32, TNativeStruct<eMsgID, NArray, NBool, ulong>.Size());
        // The enum takes 4 bytes, the array 16 with its address at 4 and its size at 12, the bool
        // 4 and the ulong 8, together 32. Natural alignment would have moved the address to 8.
        Assert.Equal([5, 6, 7, 1, 8], new[] { 0, 4, 12, 20, 24 }.Select(at => Unsafe.ReadUnaligned<int>(packed + at)));

        var other = new TNativeStruct<eMsgID, NArray, NBool, ulong>();
        // This instance was given no values. They come from the block that it shares with the
        // first instance, so packing one overwrites what another has left there.
        other.UnPack(other.GetPtr());
        Assert.Equal((5, 6, 7u, true, 8ul), ((int)other.v0, (int)other.v1._Ptr, other.v1._Size, (bool)other.v2, other.v3));
    }

    [Fact]
    public void A_call_sends_its_values_and_brings_the_results_back_into_the_block_it_was_given()
    {
        var world = _run.Add<World>();
        World.SetBattleLevelC.Do(world, 4, 2.5f);
        var own = new TNativeStruct<Vector3, GridPosition> { v0 = Vector3.One };

        Assert.Same(own, World.GetTileGridByPosC.DoInOut(world, own));
        Assert.True(own.v1.IsOut);
        // The order matters: DoOut fills the shared Param, and only then is the second value read
        // from it.
        Assert.Equal((4, 2.5f), (World.GetBattleLevelC.DoOut(world).v0, World.GetBattleLevelC.Param.v1));
    }

    [Fact]
    public void Without_a_twin_or_after_the_library_has_ended_a_call_leaves_the_block_alone()
    {
        var destroyed = _run.Add<World>();
        var outlived = _run.Add<World>();
        destroyed.SceneObject.DestroyNow();
        // The 5 is a mark. It survives if no call was made, and a living twin replaces it with its
        // count of 0.
        Assert.Equal(5, World.GetMobKillCountC.DoInOut(destroyed, 0, 5).v1);
        Assert.Equal(0, World.GetMobKillCountC.DoInOut(outlived, 0, 5).v1);

        Native.End();
        Assert.Equal(5, World.GetMobKillCountC.DoInOut(outlived, 0, 5).v1);
    }

    [Fact]
    public void A_class_that_the_library_lacks_is_logged_and_still_registered()
    {
        _run.ExpectError("No Native Class : Stranger");

        var stranger = _run.Add<Stranger>();
        _run.Step(2);

        // The index must lead back to the component even without a twin, and the two steps before
        // must not fail for want of one.
        Assert.Same(stranger, NativeComponent.IndexToReference(stranger.ComponentIndex));
    }

    [Fact]
    public void Freed_indices_are_used_again_last_first_and_never_twice()
    {
        var slots = new FastCacheArray<string>();
        int Add(string item)
        {
            slots.Add(item, out var index);
            return index;
        }

        Assert.Equal([0, 1], new[] { Add("a"), Add("b") });
        slots.Remove("a", 0);
        slots.Remove("b", 1);
        // A second removal of the same slot has to be ignored. If index 1 were freed twice, "c"
        // and "d" would both get it.
        slots.Remove("b", 1);

        // Index 1 was freed last and is given out first, then 0; with none left free, "e" opens
        // slot 2.
        Assert.Equal([1, 0, 2], new[] { Add("c"), Add("d"), Add("e") });
        // One index below the range and one above it; the second is looked up only if the first
        // gave null.
        Assert.Null(slots.Get(-1) ?? slots.Get(3));
    }

    [Fact]
    public void A_twin_keeps_named_values_by_type()
    {
        var world = _run.Add<World>();
        world.SetNativeInt("Seed", 42);
        world.SetNativeFloat("Wind", new Vector3(1, 2, 3));

        Assert.Equal(42, world.GetNativeInt("Seed"));
        // "Seed" is kept as an int, so asking for a float of that name finds nothing and returns
        // the given default.
        Assert.Equal(0.5f, world.GetNativeFloat("Seed", 0.5f));
        Assert.Equal(new Vector3(1, 2, 3), world.GetNativeVector3("Wind"));
    }

    [Fact]
    public void A_lent_array_stays_where_it_is_while_the_collector_compacts()
    {
        // The lent array is the last of a thousand, so clearing the list frees the space before it
        // and gives the collector a reason to move it.
        var litter = Enumerable.Range(0, 1000).Select(_ => new uint[] { 1, 2, 3 }).ToList();
        var array = litter[^1];
        var lent = NArray.CreateNArray(array);

        litter.Clear();
        GC.Collect(2, GCCollectionMode.Forced, blocking: true, compacting: true);

        // Here fixed gives the array's present address, which equals the lent one only if the
        // array has not moved. The size is 3 * 4 = 12 bytes.
        fixed (uint* first = array) Assert.Equal(((nint)first, 12u), (lent._Ptr, lent._Size));
    }

    private sealed class Stranger : NativeComponent;
}
