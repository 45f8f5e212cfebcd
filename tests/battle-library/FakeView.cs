/*
 * Stands in for one body of the client, an actor, mob or bullet, by owning a twin in the library
 * and noting what it is told. FakeWorld routes client calls into Receive and asks RemoveIfEnded
 * after every step.
 */
namespace LanternDrift.Tests;

internal sealed class FakeView(FakeClient client, string twinClass, int index, int id)
{
    public string Class => twinClass;

    public int Id => id;

    public nint Twin { get; } = client.New(twinClass, index);

    /// <summary>What it was told, hits apart, as "method numbers".</summary>
    public List<string> Calls { get; } = [];

    public List<(int Bullet, float Damage)> Hits { get; } = [];

    /// <summary>Set for a bullet that ended on a hit.</summary>
    public float? CollectedAtRate { get; private set; }

    public Vector3 Position => Call("GetTransformC").At<Vector3>(0);

    public bool Leads => Call("IsPlayerControlC").At<int>(0) == 1;

    /// <summary>
    /// The answer is read at offset 8, where the third argument, -1, stood.
    /// </summary>
    public float this[UnitAttribute key] => Call("GetValueFloatC", (int)key, 1, -1f).At<float>(8);

    public FakeClient.Reply Call(string function, params object[] values) => client.Call(Twin, function, values);

    /// <summary>
    /// The widths matter here, and weapon 12 brings 1201 along.
    /// </summary>
    public void Give(int weapon, int arsenalLevel = 1, ulong guid = 0) =>
        Call("SetWeaponC", guid, weapon, 1, 0, 0, 0ul, 0, weapon * 100 + 1, arsenalLevel);

    public bool RemoveIfEnded()
    {
        // Actors stay even when they end. A bullet's rate must be read before its twin is
        // destroyed.
        if (twinClass == "Actor" || Call("IsEndC").At<int>(0) == 0) return false;

        if (twinClass == "Bullet" && Call("IsBulletHitEndC").At<int>(0) == 1)
            CollectedAtRate = Call("GetBattleExpRateTuneC").At<float>(0);
        client.Destroy(Twin);
        return true;
    }

    public unsafe void Receive(string method, Block block)
    {
        if (method == "HitMeCS")
        {
            Hits.Add((block.Read<int>(4), block.Read<float>(8)));
            return;
        }

        // This method passes an address and a count, the others a plain number.
        var numbers = method == "SetBuffFXsCS"
            ? new Span<int>((void*)block.Read<nint>(0), block.Read<int>(8)).ToArray()
            : [block.Read<int>(0)];
        Calls.Add($"{method} {string.Join(',', numbers)}");
    }
}
