namespace LanternDrift.Engine.Drawing;

/// <summary>Gives off motes that stay behind in the world when their object moves on.</summary>
[Tag("particles")]
public sealed class Particles : Drawable
{
    /// <summary>Under way at once. A mistyped rate would otherwise hold the game up for ever.</summary>
    private const int MostMotes = 10_000;

    /// <summary>The two numbers of a mote's quad, as <see cref="Quad.Form"/> explains them.</summary>
    private static readonly Vector2 _form = new(1, 0.1f);

    private readonly Queue<Mote> _motes = [];
    private float _due;

    /// <summary>Switched off it gives off no more, and those under way live out their time.</summary>
    [Bound] public bool Playing { get; set; } = true;

    /// <summary>Motes a second.</summary>
    [Bound] public float Rate { get; set; } = 10;

    [Bound] public float Life { get; set; } = 1;

    /// <summary>The box around the object in which they appear.</summary>
    [Bound] public Vector3 Area { get; set; }

    /// <summary>The speed that all share.</summary>
    [Bound] public Vector3 Drift { get; set; }

    /// <summary>The most speed that each has of its own, along any axis.</summary>
    [Bound] public float Scatter { get; set; }

    [Bound] public QuadKind Kind { get; set; } = QuadKind.Disc;

    [Bound] public Curve Radius { get; set; } = new(0.1f);

    [Bound] public Curve Alpha { get; set; } = new(1, 0);

    [Bound] public float Adds { get; set; } = 1;

    public int Count => _motes.Count;

    internal override void Draw(DrawList list)
    {
        foreach (var (from, speed, born) in _motes)
        {
            var age = (float)(Time.WorldNow - born);
            var radius = Radius.At(age / Life);
            var colour = Tint with { W = Color.A * Alpha.At(age / Life) };
            var place = list.View.Facing(from + speed * age, radius, radius);
            list.Glows.Add(Kind, place, colour, _form.X, _form.Y, Adds);
        }
    }

    protected internal override void OnLateUpdate()
    {
        while (_motes.TryPeek(out var oldest) && Time.WorldNow - oldest.Born >= Life)
            _motes.Dequeue();

        if (!Playing) return;
        for (_due = Math.Min(_due + Rate * Time.WorldDelta, MostMotes - Count); _due >= 1; _due--)
        {
            // Born at its own moment within the frame, or a slow frame would give them off in clumps.
            var born = Time.WorldNow - (_due - 1) / Rate;
            _motes.Enqueue(new(SceneObject.ToWorld(Anywhere() * Area / 2), Drift + Anywhere() * Scatter, born));
        }
    }

    private static Vector3 Anywhere() =>
        new Vector3(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle()) * 2 - Vector3.One;

    private readonly record struct Mote(Vector3 From, Vector3 Speed, double Born);
}
