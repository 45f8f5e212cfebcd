/*
 * Runs whole battles through FakeWorld with broken scripts, floods of shots and random calls, and
 * then looks at the log, the views and the library's answers. Table rows are replaced before SetUp
 * starts the battle. In the log a leading 1 marks a complaint that the battle outlives, and a
 * leading 2 a call that failed. The random test also calls back into the library while the library
 * is calling the client.
 */
using Msg;
using static LanternDrift.Tests.KnownRows;

namespace LanternDrift.Tests;

/// <summary>Nonsense from the client or from the tables is logged, and the battle goes on or stays idle.</summary>
public sealed class BadInputTests : IDisposable
{
    private const int BladesArc = 3001011;

    private static readonly int[] _numbers =
    [
        0, 1, 2, 3, 5, 20, -1, int.MaxValue, int.MinValue,
        101, 102, 103, 104, 105, 501, 591, 3001, 4002, 5006, 10101, 10507, 20102,
    ];

    /// <summary>
    /// 3e38 overflows to infinity when it is doubled, and 1e-30 squared underflows to zero, so
    /// values that are finite themselves can still spoil a calculation.
    /// </summary>
    private static readonly float[] _floats = [0, 1, -1, 0.5f, 1e-30f, 3e38f, 3600, float.NaN, float.NegativeInfinity];

    private readonly FakeWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The first script launches the very bullet it belongs to. In the last, the huge counts must
    /// not stall the battle, and the complaint looked for is the one about Jam().
    /// </summary>
    [Theory]
    [InlineData("Ring(3001011, 8)", "leads back to itself")]
    [InlineData("Explode(1); Ring(4001011, 2)", "\"Explode(1)\" was skipped")]
    [InlineData("Ring(77, 2)", "bullet has no row 77")]
    [InlineData("Ring(4001011, 1 / 0)", "comes to no number")]
    [InlineData("Ring(4001011", "breaks off")]
    [InlineData("Ring(4001011, 1e9); Summon(501, 1e9); Jam()", "\"Jam()\" was skipped")]
    public void A_broken_script_is_logged_once_and_the_weapon_still_hits(string script, string complaint)
    {
        _world.Tables.With(_world.Tables.Get<CDatasetBulletData>(BladesArc) with { BulletScript = new(script) });
        _world.SetUp(FirstLeg, Emri).Actor(Emri).Call("SetGodModeC", 1);
        _world.Play(seconds: 10);

        // Single fails on no match as well as on two, so ten seconds of shots with the same broken
        // script must leave exactly one such line.
        Assert.Single(_world.Complaints, line => line.Contains(complaint, StringComparison.Ordinal));
        Assert.All(_world.Complaints, line => Assert.StartsWith("1 ", line));
        // The arguments fill 4 + 4 + 8 bytes, so the sum is read at offset 16.
        Assert.True(_world.Call("GetDamageSumC", Emri, 3001, 0ul).At<float>(16) > 0);
    }

    [Fact]
    public void However_many_shots_there_are_no_light_goes_without_a_view()
    {
        _world.Tables.With(_world.Tables.Get<CDatasetBulletData>(BladesArc) with
        {
            BulletScript = new("Ring(4001011, 200); At(1, 100, 0)"),
        });
        _world.SetUp(FirstLeg, Emri).Call("SetBattleLevelC", 30, 0f);
        for (var frame = 0; frame < 150; frame++)
        {
            _world.Step(seconds: 1);
            Assert.True(_world.LiveViews.Count(view => view.Id == 4001011) <= 250);
        }

        // The worth of a collected light is its row's BattleEXP times the rate it was collected
        // at. The sum over the views has to equal the library's own total, so the limit on live
        // views must not cost or add experience.
        var counted = _world.Views.Where(view => view.CollectedAtRate > 0)
            .Sum(view => _world.Tables.Get<CDatasetBulletData>(view.Id).BattleEXP * view.CollectedAtRate);
        // Without this, two zeros would pass as equal.
        Assert.True(counted > 500);
        Assert.Equal(counted, _world.Call("GetBattleLevelC").At<float>(4));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(18)]
    public void Any_call_in_any_order_with_any_values_is_survived(int seed)
    {
        // The seed fixes every choice below, so a failing run can be repeated.
        var random = new Random(seed);
        var client = _world.Client;
        string[] classes = ["World", "Domain", "Building", "Actor", "Mob", "Bullet"];
        var functions = classes.ToDictionary(name => name, FunctionsOf);
        List<(string Class, nint Twin)> strays = [.. classes[1..].Select(name => (name, client.New(name, index: -1)))];

        T Any<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];
        // One value in four is a float whatever the function expects, so arguments also arrive
        // with the wrong type.
        object AnyValue() => random.Next(4) == 0 ? Any(_floats) : Any(_numbers);

        void CallAnything(string twinClass, nint twin)
        {
            var function = Any(functions[twinClass]);
            // Twelve values of four bytes make 48, more than the 32 bytes of input that
            // CheckBuildingPlaceC takes.
            object[] values = function switch
            {
                "SetupC" => [Vector3.Zero, Any(_floats), Any(_floats), Any(_numbers), Any(_numbers), new byte[random.Next(5)]],
                "BindDataC" or "BindBuildingDataC" => [(ulong)random.Next(20)],
                _ => [.. Enumerable.Range(0, 12).Select(_ => AnyValue())],
            };

            // Battles that ended with every other call would never get far.
            var isSetUp = function.StartsWith("Setup", StringComparison.Ordinal);
            if (!isSetUp || random.Next(10) == 0) client.Call(twin, function, values);
        }

        void CallView(FakeView view) => CallAnything(view.Class, view.Twin);

        // The client calls back in from within the library's calls, too.
        var answer = client.Answer!;
        // The former answer runs first, so the library has its reply before a nested call or
        // update disturbs the battle.
        client.Answer = (component, method, block) =>
        {
            answer(component, method, block);
            if (random.Next(20) == 0) CallAnything("World", _world.Twin);
            if (random.Next(20) == 0) client.Update(_world.Twin, 1);
        };

        for (var step = 0; step < 12_000; step++)
        {
            // A case whose condition fails passes the roll on. A roll of 60 without live views
            // goes to any earlier view, and without those to a stray twin. A new stage comes about
            // once in 300 steps, some 40 times in a run.
            switch (random.Next(100))
            {
                case < 35: _world.Step(random.Next(5) == 0 ? Any(_floats) : 0.1f); break;
                case < 50: CallAnything("World", _world.Twin); break;
                // A random PauseC could otherwise leave the battle standing still for the rest of
                // the run.
                case < 55: _world.Call("PauseC", 0); break;
                case < 85 when _world.LiveViews.Count > 0: CallView(Any(_world.LiveViews)); break;
                case < 90 when _world.Views.Count > 0: CallView(Any(_world.Views)); break;
                case < 99 when Any(strays) is var stray: CallAnything(stray.Class, stray.Twin); break;
                case 99 when random.Next(3) == 0: StartAnew(Any(_world.Tables.All<CDatasetStage_sectionData>()).ID); break;
            }
        }

        Assert.DoesNotContain(client.Log, line => line.StartsWith('2'));

        // How many it hits depends on the tables. That it hits some shows that it got into a fight.
        Assert.Contains(_world.Views, view => view.Hits.Count > 0);
        // The length is not finite if any coordinate is NaN or infinite, so one check covers all
        // three.
        Assert.All(_world.LiveViews, view => Assert.True(float.IsFinite(view.Position.Length())));

        void StartAnew(int section)
        {
            uint Nonsense() => (uint)Any(_numbers);

            var actor = new ActorObj { Baseid = Nonsense(), Lv = Nonsense(), Skilllv = Nonsense(), BattleLv = Nonsense() };
            _world.Receive(new Stage_Start_SC
            {
                StageId = (uint)section / 100,
                SectionId = (uint)section,
                ActorFixData = { actor },
                WeaponFixData = { new WeaponObj { Baseid = Nonsense(), Lv = Nonsense(), Rank = Nonsense() } },
                Others = { Any(_numbers) },
            });
            // Emri is added beside the random actor so that at least one id is known.
            _world.SetUp(section, Any(_numbers), Emri);
        }
    }

    /// <summary>
    /// Takes the public methods whose one parameter is a Block. Reflection promises no order, so
    /// they are sorted by name; otherwise the same seed could pick different functions.
    /// </summary>
    private static string[] FunctionsOf(string twinClass) =>
    [
        .. from method in typeof(Twin).Assembly.GetType($"GameCenterPlugin.{twinClass}Twin")!.GetMethods()
           where method.GetParameters() is [var only] && only.ParameterType == typeof(Block)
           orderby method.Name
           select method.Name,
    ];
}
