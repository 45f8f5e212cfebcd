namespace LanternDrift.Tests;

/// <summary>How much goes on in a battle at once.</summary>
internal sealed record Crowd(int Creatures, int Shots, int Pickups, int HitsASecond, int DeathsASecond)
{
    public static Crowd Usual { get; } = new(Creatures: 50, Shots: 40, Pickups: 60, HitsASecond: 20, DeathsASecond: 4);

    public static Crowd Full { get; } = new(Creatures: 250, Shots: 150, Pickups: 150, HitsASecond: 60, DeathsASecond: 10);
}

/// <summary>
/// The real scene, HUD and views with three keepers, a boss and a crowd of a fixed size: what dies, ends or is collected
/// is replaced at once. No simulation runs, so its time is in no figure.
/// </summary>
internal sealed class CrowdBattle : PuppetBattle
{
    /// <summary>In seconds.</summary>
    public const float FrameStep = 1 / 30f;

    private const int Pomlin = 103;
    private const int KindsOfCreatures = 9;
    private const float ShotSeconds = 1.5f;
    private const float ShotSpeed = 6;
    private const float FieldRadius = 9.5f;
    private const float FreeRadius = 2;

    /// <summary>Radians a second, round the squad.</summary>
    private const float CirclingSpeed = 0.15f;

    /// <summary>A pistol's, a staff's, a blade's and a creature's.</summary>
    private static readonly int[] _kindsOfShots = [3004011, 3006011, FireBlade, 5021];

    private readonly Random _random = new(1);
    private readonly List<Mob> _creatures = [];
    private readonly Queue<Puppet> _shots = [];
    private readonly Queue<Puppet> _pickups = [];
    private float _hitsDue;
    private float _deathsDue;
    private float _shotsDue;

    public CrowdBattle(IPlatform platform) : base(options => options with { Platform = platform })
    {
        AddActor(Emri);
        AddActor(Fenlo, new(1.3f, 0, 0.8f));
        AddActor(Pomlin, new(-1.3f, 0, 0.8f));
        AddMob(Ferryman, new(4, 0, -5));
    }

    public Crowd Crowd { get; set; } = Crowd.Usual;

    /// <summary>A frame of the fight.</summary>
    public void Fight()
    {
        FillUp();
        Move();
        Strike();
        Frame();
    }

    /// <summary>A frame in which all moves, and nothing is born.</summary>
    public void Drift()
    {
        Move();
        Frame();
    }

    public void Frame() => GameLoop.Step(FrameStep);

    public void AddCreature() => _creatures.Add(AddMob(Wisp + _random.Next(KindsOfCreatures), Anywhere()));

    public void AddShot()
    {
        var shot = PuppetOf(AddBullet(_kindsOfShots[_random.Next(_kindsOfShots.Length)], Anywhere() / 2)._UID);
        shot.Yaw = _random.Next(360);
        _shots.Enqueue(shot);
    }

    public void AddPickup() => _pickups.Enqueue(PuppetOf(AddBullet(Spark, Anywhere())._UID));

    /// <summary>Two views come of it: the spark and the number.</summary>
    public void HitCreature() => _creatures[_random.Next(_creatures.Count)].HitMeCS(Hit(_random.Next(20, 400)));

    private void FillUp()
    {
        while (_creatures.Count < Crowd.Creatures)
            AddCreature();

        while (_shots.Count < Crowd.Shots)
            AddShot();

        while (_pickups.Count < Crowd.Pickups)
            AddPickup();
    }

    private void Move()
    {
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, CirclingSpeed * FrameStep);
        foreach (var creature in _creatures)
        {
            var puppet = PuppetOf(creature._UID);
            puppet.Position = Vector3.Transform(puppet.Position, turn);
            puppet.Yaw = float.RadiansToDegrees(MathF.Atan2(puppet.Position.Z, -puppet.Position.X));
            puppet.Walks = true;
        }

        foreach (var shot in _shots)
            shot.Position += Vector3.UnitX.TurnedBy(shot.Yaw) * ShotSpeed * FrameStep;
    }

    private void Strike()
    {
        for (_hitsDue += Crowd.HitsASecond * FrameStep; _hitsDue >= 1; _hitsDue--)
            HitCreature();

        for (_shotsDue += Crowd.Shots / ShotSeconds * FrameStep; _shotsDue >= 1; _shotsDue--)
            _shots.Dequeue().HasEnded = true;

        for (_deathsDue += Crowd.DeathsASecond * FrameStep; _deathsDue >= 1; _deathsDue--)
        {
            PuppetOf(_creatures[0]._UID).HasEnded = true;
            _creatures.RemoveAt(0);

            // Collected, they would bring cards, and those pause the fight.
            _pickups.Dequeue().HasEnded = true;
        }
    }

    private Vector3 Anywhere()
    {
        var way = float.Lerp(FreeRadius, FieldRadius, MathF.Sqrt(_random.NextSingle()));
        return Vector3.UnitX.TurnedBy(_random.Next(360)) * way;
    }
}
