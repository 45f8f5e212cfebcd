namespace LanternDrift.Engine.Drawing;

/// <summary>Something that cameras see. It makes no graphics call: it adds itself to the list of each picture.</summary>
public abstract class Drawable : Component
{
    // Those that leave put a null in their slot, so that the others keep their order and nothing flickers.
    private static readonly List<Drawable?> _running = [];
    private static bool _inOrder;
    private int _slot;

    /// <summary>Multiplies a solid's colours, and is the colour of everything else.</summary>
    [Bound] public Color Color { get; set; } = Color.White;

    /// <summary>Light that a solid gives off.</summary>
    [Bound] public Color Emission { get; set; } = Color.Black;

    /// <summary>Without it a figure still has its round shadow, but no long one.</summary>
    [Bound] public bool CastsShadow { get; set; } = true;

    /// <summary>Among see-through things of a kind, a higher one is drawn later.</summary>
    [Bound]
    public int SortingOrder
    {
        get;
        set
        {
            if (value != field) _inOrder = false;
            field = value;
        }
    }

    /// <summary>The only level of its <see cref="DetailLevels"/> at which it shows; below 0 it shows at all.</summary>
    [Bound] public int OnlyAtDetail { get; set; } = -1;

    internal DetailLevels? Details { get; set; }

    private protected Vector4 Tint => new(Color.R, Color.G, Color.B, Color.A);

    /// <summary>The emission in linear space.</summary>
    private protected Vector3 Glow => new(Emission.R * Emission.R, Emission.G * Emission.G, Emission.B * Emission.B);

    internal static void DrawAll(DrawList list, int layers)
    {
        if (!_inOrder) Tidy();
        foreach (var each in _running)
        {
            if (!each!.SceneObject.IsOnAny(layers)) continue;
            if (each.OnlyAtDetail < 0 || each.OnlyAtDetail == each.DetailIn(list)) each.Draw(list);
        }
    }

    internal abstract void Draw(DrawList list);

    protected override void OnEnable()
    {
        // Without a camera nobody else would ever close the gaps.
        if (_running.Count == _running.Capacity) Tidy();

        _slot = _running.Count;
        _running.Add(this);
        _inOrder = false;
    }

    protected override void OnDisable()
    {
        _running[_slot] = null;
        _inOrder = false;
    }

    private protected int DetailIn(DrawList list) => Details is { IsRunning: true } ? Details.LevelIn(list.View) : 0;

    /// <summary>Closes the gaps and sorts by insertion, which keeps equals in their order and allocates nothing.</summary>
    private static void Tidy()
    {
        _running.RemoveAll(static each => each is null);
        for (var i = 0; i < _running.Count; i++)
        {
            var each = _running[i]!;
            var slot = i;
            for (; slot > 0 && _running[slot - 1]!.SortingOrder > each.SortingOrder; slot--)
                _running[slot - 1]!.TakeSlot(slot);

            each.TakeSlot(slot);
        }

        _inOrder = true;
    }

    private void TakeSlot(int slot)
    {
        _running[slot] = this;
        _slot = slot;
    }
}
