/*
 * Follows two object pools through handing out, returning and reusing, and checks which object
 * comes next and when the factory or the prepare callback runs.
 */
namespace LanternDrift.Tests;

public sealed class ObjPoolTests
{
    [Fact]
    public void A_pool_hands_out_what_has_waited_longest_and_takes_nothing_twice()
    {
        var made = 0;
        List<string> recycled = [];
        var pool = new ObjPool<string>(() => $"{made++}", null, recycled.Add);
        string[] first = [pool.getObj(), pool.getObj(), pool.getObj()];
        // The second object is queued first, its second return adds nothing, and recycleAll brings
        // in 0 and 2. The fourth request finds the queue empty, so the factory makes 3.
        pool.recycleObj(first[1]);
        pool.recycleObj(first[1]);
        pool.recycleAll();
        Assert.Equal(["1", "0", "2"], recycled);
        Assert.Equal(0, pool.UsingObjCount);
        Assert.Equal(["1", "0", "2", "3"], [pool.getObj(), pool.getObj(), pool.getObj(), pool.getObj()]);
    }

    [Fact]
    public void A_pool_with_parameters_prepares_only_what_it_uses_again()
    {
        var pool = new ObjPool_CreateParams<List<int>, int, int, int>((a, _, _) => [a], (list, _, b, _) => list.Add(b));
        pool.recycleObj(pool.getObj(1, 2, 3));
        // The list made as [1] comes back and only then gets b, here 5, added.
        Assert.Equal([1, 5], pool.getObj(4, 5, 6));
    }
}
