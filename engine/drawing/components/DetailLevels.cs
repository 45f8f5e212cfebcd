namespace LanternDrift.Engine.Drawing;

/// <summary>
/// Chooses a level of detail for the drawables at and below its object, by how large it shows. Level 0 is the finest;
/// at any other a figure shows its simple version.
/// </summary>
public sealed class DetailLevels : Component
{
    private List<Drawable> _parts = [];

    /// <summary>Above 1, everything counts as nearer than it is.</summary>
    public static float Bias { get; set; } = 1;

    /// <summary>For each level, the least share of the picture's height at which it is chosen. The last takes the rest.</summary>
    [Bound] public float[] Heights { get; set; } = [0];

    [Bound] public float Size { get; set; } = 1;

    /// <summary>The point, in the object's own space, whose distance counts.</summary>
    [Bound] public Vector3 Middle { get; set; }

    /// <summary>The level that shows at any distance; below 0 for none.</summary>
    [Bound] public int Forced { get; set; } = -1;

    public IEnumerable<Drawable> PartsOf(int level) => _parts.Where(part => part.OnlyAtDetail < 0 || part.OnlyAtDetail == level);

    internal int LevelIn(in View view)
    {
        var last = Math.Max(Heights.Length - 1, 0);
        if (Forced >= 0) return Math.Min(Forced, last);
        var distance = Vector3.Distance(SceneObject.ToWorld(Middle), view.Eye) / Bias;
        var height = Size * Axes.Size(SceneObject.WorldMatrix) / 2 / view.HalfHeightAt(distance);
        var level = 0;
        while (level < last && Heights[level] > height)
            level++;

        return level;
    }

    protected override void OnCreate()
    {
        _parts = SceneObject.GetAllInChildren<Drawable>(includeInactive: true);
        foreach (var part in _parts)
            part.Details = this;
    }

    [RunHook(RunMoment.AfterQuit)]
    private static void Forget() => Bias = 1;
}
