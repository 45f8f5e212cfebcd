namespace LanternDrift.Engine.Drawing;

/// <summary>Round puffs, row behind row, that grow larger and stand wider apart with distance. Lengths are in cells.</summary>
internal sealed class MistSea
{
    // How far ahead of the island's middle the rows begin and end.
    private const float FirstRow = -26;
    private const float LastRow = 85;

    private const int CoastPuffs = 44;
    private const float MistBeyondCoast = 1.6f;

    // The coast's mist is lower in front, where one looks down on it.
    private const float MistHeightInFront = -4.2f;
    private const float MistHeightBehind = -1.4f;

    private static readonly Widening _rowGap = new(Near: 2.7f, PerCell: 0.045f);
    private static readonly Widening _puffGap = new(Near: 4.1f, PerCell: 0.06f);
    private static readonly Widening _halfRow = new(Near: 34, PerCell: 0.7f);
    private static readonly Widening _puffScale = new(Near: 1, PerCell: 0.014f);
    private static readonly Vector2 _puffWidth = new(4.2f, 8.4f);

    /// <summary>As a share of the width.</summary>
    private static readonly Vector2 _puffHeight = new(0.55f, 0.8f);

    /// <summary>How far a puff may be from its place in the row: aside, ahead and up.</summary>
    private static readonly Vector3 _disorder = new(1.8f, 1.1f, 0.7f);

    /// <summary>From the middle of the sea's level.</summary>
    private static readonly Vector3 _gladePlace = Axes.Seen(15, 27, 2.8f);

    private readonly Mesh _puff;
    private readonly Vector3 _colour;
    private readonly float _level;
    private readonly Vector3? _gladeColour;

    public MistSea(DataRow row, ModelLibrary library)
    {
        _puff = row.Find(library.Solids, "solid", row.Word());
        _colour = row.Colour("color", Vector3.One);
        _level = row.Number("level", -12);
        _gladeColour = row.Text("glade") is { } glade ? row.Colour(glade) : null;
    }

    public void AddPuffs(Mesh mesh, Dice dice)
    {
        for (var ahead = FirstRow; ahead < LastRow; ahead += _rowGap.At(ahead))
        {
            var half = _halfRow.At(ahead);
            for (var right = -half; right < half; right += _puffGap.At(ahead))
                AddPuff(mesh, dice, right, ahead);
        }
    }

    public void AddHaze(Haze haze, Coast coast)
    {
        for (var i = 0; i < CoastPuffs; i++)
        {
            var angle = i * MathF.Tau / CoastPuffs;
            var at = Coast.Turned(angle) * (coast.Radius(angle) + MistBeyondCoast);
            haze.Mist.Add(Axes.Seen(at.X, at.Y, at.Y < 0 ? MistHeightInFront : MistHeightBehind));
        }

        if (_gladeColour is { } colour) haze.Glade = (_gladePlace + Vector3.UnitY * _level, colour);
    }

    private void AddPuff(Mesh mesh, Dice dice, float right, float ahead)
    {
        var width = dice.Within(_puffWidth) * _puffScale.At(ahead);
        var at = Axes.Seen(right + dice.Spread(_disorder.X), ahead + dice.Spread(_disorder.Y), _level + dice.Spread(_disorder.Z));
        var height = width * dice.Within(_puffHeight);
        mesh.Add(_puff, Axes.Matrix(at, new(width, height, width), new(0, dice.Turn(), 0)), _colour);
    }

    /// <summary>A value that grows with each cell beyond the island's middle.</summary>
    private readonly record struct Widening(float Near, float PerCell)
    {
        public float At(float ahead) => Near + MathF.Max(ahead, 0) * PerCell;
    }
}
