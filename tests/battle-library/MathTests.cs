namespace LanternDrift.Tests;

public sealed class MathTests : IDisposable
{
    private readonly FakeClient _client = new();

    public void Dispose() => _client.Dispose();

    [Theory]
    [InlineData(1, -1, 1, 1, true)]
    [InlineData(2, 0, 3, 5, true)]
    [InlineData(1, 0.1f, 1, 1, false)]
    [InlineData(1, 1, 4, -1, false)]
    [InlineData(1, 0, 5, 0, true)]
    [InlineData(3, 0, 5, 0, false)]
    public void Segments_cross_in_the_ground_plane_whatever_their_height(float x1, float z1, float x2, float z2, bool cross)
    {
        var reply = Math("Check_SeqmentToSeqment", V(0, 0, 0), V(2, 0, 0), V(x1, 9, z1), V(x2, 9, z2));

        Assert.Equal(cross ? 1 : 0, reply.At<int>(48));
    }

    [Theory]
    [InlineData(1, 1, 1.4f, true)]
    [InlineData(1, 1, 1.6f, false)]
    [InlineData(2.6f, 2.6f, 0, false)]
    [InlineData(12, -10, 0, true)]
    [InlineData(20, 0, 0, false)]
    [InlineData(0, 20, 0, false)]
    public void A_missile_touches_an_actor_only_where_it_is_level_with_it(float startY, float endY, float z, bool touches)
    {
        var reply = Math("CheckMissileToActor", V(-10, startY, z), V(10, endY, z), 0.5f, V(0, 0, 0), 2f, 1f);

        Assert.Equal(touches ? 1 : 0, reply.At<int>(48));
    }

    [Fact]
    public void Actors_touch_by_their_radii()
    {
        Assert.Equal(1, Math("CheckActorToActor2D", V(0, 0, 0), 2f, V(3, 50, 4), 3f).At<int>(32));
        Assert.Equal(0, Math("CheckActorToActor2D", V(0, 0, 0), 2f, V(3, 0, 4), 2.9f).At<int>(32));
    }

    [Fact]
    public void A_buffs_value_is_the_sum_of_what_its_script_adds_to_that_key()
    {
        _client.Call(_client.New("GameDataManager"), "SetupTable", nameof(CDatasetBuffData), """
            [{ "ID": 5, "BehaviorScript": "Add(Attack, Max(2, 3)); Tick(24, 0.5); Add(Defend, 9); Add(24, 1.5);" }]
            """);

        Assert.Equal(4.5f, Math("GetBuffValueC", 5, (int)UnitAttribute.Attack).At<float>(8));
    }

    private static Vector3 V(float x, float y, float z) => new(x, y, z);

    private FakeClient.Reply Math(string function, params object[] values) =>
        _client.Call(_client.New("MathManager"), function, values);
}
