/*
 * Calls the client's registered callbacks directly and checks what they do to a component. The
 * constructor adds a Probe to a fresh BridgeRun and keeps its index, by which the callbacks find
 * it. Names cross as NString, and method arguments as the address of a block that is read and
 * written in place. The tests then look at the Probe, at returned defaults or at the log, since a
 * failure must not cross as an exception.
 */
using System.Runtime.InteropServices;
using static LanternDrift.Client.NativeComponent;

namespace LanternDrift.Tests;

/// <summary>Calls the client as the library does: through the addresses that were registered.</summary>
public sealed unsafe class CallbackTests : IDisposable
{
    /// <summary>
    /// An index that no component holds in these small runs, where the Probe is the one component a
    /// test adds.
    /// </summary>
    private const int Nobody = 99;

    private readonly BridgeRun _run = new();
    private readonly Probe _probe;
    private readonly int _index;

    public CallbackTests()
    {
        _probe = _run.Add<Probe>();
        _index = _probe.ComponentIndex;
    }

    public void Dispose() => _run.Dispose();

    // They cross as bare addresses in a row, where no compiler sees two that have changed places.
    [Fact]
    public void The_library_holds_each_callback_under_its_own_name()
    {
        // Goes through the Probe's twin to the table of addresses that the library itself keeps,
        // so the comparison covers the whole way of the registration.
        var held = GameCenterPlugin.Exports.Find(_probe._NativeComponentPtr)!.Library.Client;

        // Named arguments tie each address to its slot. Two swapped neighbours of the same
        // signature would otherwise show up only as wrong values in play.
        Assert.Equal(
            new(GetString: (nint)Values.getString, SetString: (nint)Values.setString,
                GetInt: (nint)Values.getInt, SetInt: (nint)Values.setInt,
                GetFloat: (nint)Values.getFloat, SetFloat: (nint)Values.setFloat,
                GetVector3: (nint)Values.getVector3, SetVector3: (nint)Values.setVector3,
                GetBool: (nint)Values.getBool, SetBool: (nint)Values.setBool),
            held.Values);
        Assert.Equal(
            new(GetLocalPos: (nint)Transforms.getLocaltPos, SetLocalPos: (nint)Transforms.setLocalPos,
                GetLocalRot: (nint)Transforms.getLocalRot, SetLocalRot: (nint)Transforms.setLocalRot,
                GetLocalScale: (nint)Transforms.getLocalScale, SetLocalScale: (nint)Transforms.setLocalScale),
            held.Transforms);
        Assert.Equal(
            new(ByName: (nint)Functions.doCSFunciton, ByCacheName: (nint)Functions.doCSFunctionByCacheName,
                ByCacheIndex: (nint)Functions.doCSFunctionByCacheIndex),
            held.Functions);
    }

    [Fact]
    public void Members_of_every_type_are_written_and_read_by_name()
    {
        Values.setInt(_index, N("_count"), 3);
        Values.setFloat(_index, N("Speed"), 1.5f);
        Values.setVector3(_index, N("Aim"), new Vector3(1, 2, 3));
        // A bool crosses as a number: anything but 0 counts as true, and it reads back as 1, not
        // as 7.
        Values.setBool(_index, N("Lit"), 7);
        Values.setString(_index, N("Title"), N("燈"));

        Assert.Equal(3, Values.getInt(_index, N("_count"), -1));
        Assert.Equal(1.5f, Values.getFloat(_index, N("Speed"), -1));
        Assert.Equal(new Vector3(1, 2, 3), Values.getVector3(_index, N("Aim"), default));
        Assert.Equal(1, Values.getBool(_index, N("Lit"), 0));
        var title = Values.getString(_index, N("Title"), default);
        Assert.Equal("燈", new NString(title));
        // The getter hands over memory of its own for the text, and the caller has to free it.
        Marshal.FreeCoTaskMem(title);
    }

    [Fact]
    public void Another_type_a_private_member_of_the_base_or_a_missing_component_gives_the_default()
    {
        // The member exists but is an int, and no conversion to float is tried.
        Assert.Equal(-1, Values.getFloat(_index, N("_count"), -1));
        // This one is private to NativeComponent. The Probe's own private _count can be reached,
        // as the tests above show.
        Assert.Equal(-5, Values.getInt(_index, N("_componentIndex"), -5));
        Assert.Equal(-1, Values.getInt(Nobody, N("_count"), -1));
        Assert.Equal(0, Values.getString(_index, N("Nothing"), default));
        Assert.Equal(Vector3.Zero, Transforms.getLocalScale(Nobody));
        Assert.Equal(-1, Functions.doCSFunctionByCacheName(Nobody, N("AddCS"), 0));
    }

    [Fact]
    public void Placement_crosses_as_local_values_with_angles_from_0_to_360()
    {
        Transforms.setLocalPos(_index, new Vector3(1, 2, 3));
        Transforms.setLocalScale(_index, new Vector3(2));
        // Angles come back within one full turn, so -90 is read as -90 + 360 = 270.
        Transforms.setLocalRot(_index, new Vector3(0, -90, 0));

        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2)), (_probe.SceneObject.LocalPosition, _probe.SceneObject.LocalScale));
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2)), (Transforms.getLocaltPos(_index), Transforms.getLocalScale(_index)));
        Assert.Equal(270, Transforms.getLocalRot(_index).Y, 0.01);
    }

    [Fact]
    public void A_method_is_called_when_its_index_is_asked_for_and_by_that_index_afterwards()
    {
        var amount = 2;
        // Asking for the index also runs the method. Four valid calls add 2 each, which makes 8;
        // the indices -1 and int.MaxValue must add nothing and must not throw.
        var method = Functions.doCSFunctionByCacheName(_index, N("AddCS"), (nint)(&amount));
        Assert.Equal(method, Functions.doCSFunctionByCacheName(_index, N("AddCS"), (nint)(&amount)));
        Functions.doCSFunctionByCacheIndex(_index, method, (nint)(&amount));
        Functions.doCSFunciton(_index, N("AddCS"), (nint)(&amount));
        Functions.doCSFunctionByCacheIndex(_index, -1, (nint)(&amount));
        Functions.doCSFunctionByCacheIndex(_index, int.MaxValue, (nint)(&amount));

        Assert.Equal(8, Values.getInt(_index, N("_count"), 0));
    }

    [Fact]
    public void Only_methods_that_take_one_address_can_be_called()
    {
        _run.ExpectError("CSFunction error : Destroy");

        Assert.Equal(-1, Functions.doCSFunctionByCacheName(_index, N("Destroy"), 0));
        Functions.doCSFunciton(_index, N("Destroy"), 0);
        // Gives a Destroy that had slipped through a frame in which to take effect before the
        // Probe is looked at.
        _run.Step();

        Assert.False(_probe.IsDestroyed);
    }

    [Fact]
    public void A_failure_in_the_component_is_logged_and_does_not_cross()
    {
        // FailCS throws the first of these. Writing Broken fails because it has no setter, and
        // reading it throws from the getter, after which the caller's default of -1 comes back.
        _run.ExpectError("broken method");
        _run.ExpectError("broken getter");
        _run.ExpectError("set method");

        Functions.doCSFunciton(_index, N("FailCS"), 0);
        Values.setInt(_index, N("Broken"), 1);

        Assert.Equal(-1, Values.getInt(_index, N("Broken"), -1));
    }

    [Fact]
    public void Long_numbers_and_arrays_go_through_the_functions_that_every_component_has()
    {
        // A missing number overwrites the 9 that was sent with 0, whereas a missing array, below,
        // leaves the block as it was, with its size of 5.
        Assert.Equal(0ul, CallWith("_getCSInt64", "Nothing", 9ul));
        CallWith("_setCSInt64", "Guid", ulong.MaxValue);
        Assert.Equal(ulong.MaxValue, CallWith("_getCSInt64", "Guid", 0ul));

        var ids = CallWith("_getCSIntArray", "Ids", default(NArray));
        // The size counts bytes, not elements: three uints of 4 bytes make 12. The element at
        // index 2 is 30.
        Assert.Equal((12u, 30u), (ids._Size, ((uint*)ids._Ptr)[2]));
        Assert.Equal(5u, CallWith("_getCSIntArray", "Nothing", new NArray(4, 5))._Size);
    }

    private static NString N(string text) => Native.ToNString(text);

    /// <summary>
    /// Packs the member's name and a value into one block, lets the function change it in place,
    /// and unpacks the answer from the same memory.
    /// </summary>
    private T CallWith<T>(string function, string member, T value) where T : unmanaged
    {
        // Must hold the name and the largest T in use, an NArray of 16 packed bytes. A larger T
        // would be written past the end, so this has to grow with it.
        var memory = stackalloc byte[24];
        var block = new TNativeStruct<NString, T> { v0 = N(member), v1 = value };
        block.Pack((nint)memory);
        Functions.doCSFunciton(_index, N(function), (nint)memory);
        block.UnPack((nint)memory);
        return block.v1;
    }

    /// <summary>
    /// The callbacks find these members by their names as text, so renaming one here breaks the
    /// tests without a compiler error.
    /// </summary>
    private sealed class Probe : NativeComponent
    {
        public Vector3 Aim;
        public bool Lit;
        public string? Title;
        public ulong Guid;
        public uint[] Ids = [10, 20, 30];

        private int _count;

        public float Speed { get; private set; }

        public int Broken => throw new InvalidOperationException("broken getter");

        /// <summary>
        /// Borrows the name of a class that the library knows. With an unknown name there would be
        /// no twin, and an error would be logged.
        /// </summary>
        public override string GetNativeComponentName() => "TestProtoMsg";

        /// <summary>
        /// Takes a single address, which is what makes a method callable from the library; the int
        /// is read from there.
        /// </summary>
        private int AddCS(nint block) => _count += block.ToStruct<int>();

        private void FailCS(nint block) => throw new InvalidOperationException("broken method");
    }
}
