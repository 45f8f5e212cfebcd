namespace LanternDrift.Engine.Drawing;

/// <summary>
/// One line of an effect: a quad or a figure, or several in a circle or a row. Curves run through its time. The top of
/// effects.txt explains each field's word.
/// </summary>
internal sealed class EffectLayer
{
    // An angle in radians, and a share, whose multiples never come back to the same place.
    private const float GoldenAngle = 2.4f;
    private const float GoldenShare = 0.618f;

    private const int BendsOfBolt = 3;
    private const float SmallestFigure = 0.01f;

    // What.
    private readonly QuadKind _kind;
    private readonly Figure? _figure;
    private readonly Vector2 _form;

    // Look. Without a colour it is tinted.
    private readonly Vector3? _colour;
    private readonly Curve _alpha;
    private readonly Curve _size;
    private readonly float _adds;
    private readonly float _flat;
    private readonly float _turnRadians;
    private readonly float _near;
    private readonly bool _isOver;
    private readonly bool _isDanger;
    private readonly bool _fans;

    // Place.
    private readonly Curve _out;
    private readonly Curve _rise;
    private readonly int _count;
    private readonly float _spin;
    private readonly float _wild;
    private readonly float _row;
    private readonly bool _onGround;
    private readonly bool _lies;
    private readonly bool _isAlong;
    private readonly bool _isAround;

    // Time.
    private readonly Vector2 _when;
    private readonly float _late;
    private readonly bool _streams;

    public EffectLayer(DataRow row, ModelLibrary library)
    {
        if (row.Kind == "figure") _figure = row.Find(library.Figures, "figure", row.Word());
        else _kind = row.Choice<QuadKind>(row.Kind);
        _form = ReadForm(row, _kind);

        _colour = row.Has("tinted") ? null : row.Colour("color", Vector3.One);
        _alpha = ReadCurve(row, "alpha", 1);
        _size = ReadCurve(row, "size", 1);
        _adds = row.Number("adds", 0);
        _flat = row.Number("flat", 1);
        _turnRadians = float.DegreesToRadians(row.Number("turn", 0));
        _near = row.Number("near", 0);
        _isOver = row.Has("over");
        _isDanger = row.Has("danger");
        _fans = row.Has("fan");

        _out = ReadCurve(row, "out", 0);
        _rise = ReadCurve(row, "rise", 0);
        _count = row.Count("count", 1);
        _spin = row.Number("spin", 0);
        _wild = row.Number("wild", 0);
        _row = row.Number("row", 0);
        _onGround = row.Has("ground");
        _lies = row.Has("level") || _onGround;
        _isAlong = row.Has("along");
        _isAround = row.Has("around");

        _when = row.Range("when", 0);
        if (_when == default) _when = new(0, 1);
        _late = row.Number("late", 0);
        _streams = row.Has("stream");
        if (_when.Y - _when.X <= _late) throw row.Error("'when' and 'late' leave it no time to show");
    }

    /// <summary>Its copies stand in a circle on the screen, not in one on the ground.</summary>
    private bool IsOnScreen => !_isAlong && !_lies && !_isAround && _figure is null;

    public void Draw(DrawList list, in EffectMoment moment)
    {
        for (var copy = 0; copy < _count; copy++)
        {
            var share = Progress(moment.Share, copy);
            if (share is not (>= 0 and <= 1)) continue;

            var piece = PieceOf(list.View, moment, copy, share);
            if (_figure is not null) DrawFigure(list, _figure, piece, copy);
            else if (_kind == QuadKind.Dark) list.Darken(piece.Colour.W);
            else DrawQuad(list, piece, SecondNumber(moment));
        }
    }

    private static Curve ReadCurve(DataRow row, string key, float otherwise) => new(row.Numbers(key) ?? [otherwise]);

    private static Vector2 ReadForm(DataRow row, QuadKind kind) => kind switch
    {
        QuadKind.Disc => new(row.Number("tight", 1), 0),
        QuadKind.Ring => new(row.Number("radius", 0.9f), row.Number("thick", 0.05f)),
        QuadKind.Arc => new(row.Number("thick", 0.1f), row.Number("open", 1)),
        QuadKind.Area => new(0, MathF.PI),
        QuadKind.Bubble => new(row.Number("thin", 3), 0),
        QuadKind.Arrow => new(row.Number("thick", 0.6f), 0),
        _ => default,
    };

    /// <summary>A direction on the ground, turned by some radians.</summary>
    private static Vector3 Turned(Vector3 direction, float angle) =>
        direction * MathF.Cos(angle) + new Vector3(-direction.Z, 0, direction.X) * MathF.Sin(angle);

    /// <summary>How far a copy is in its own time; it shows from 0 to 1 only.</summary>
    private float Progress(float share, int copy)
    {
        if (_streams) return (share + (float)copy / _count) % 1;

        var late = _count > 1 ? _late * copy / (_count - 1) : 0;
        return (share - _when.X - late) / (_when.Y - _when.X - _late);
    }

    private Piece PieceOf(in View view, in EffectMoment moment, int copy, float share)
    {
        var uneven = _wild * (copy * GoldenShare % 1 - 0.5f);
        var angle = copy * (_wild > 0 ? GoldenAngle : MathF.Tau / _count) + _spin * share;
        var way = (_out.At(share) * (1 + uneven) + _row * copy) * moment.Size;

        Vector3 towards;
        if (_isAlong) towards = Turned(moment.Direction, MathF.Atan(uneven));
        else if (IsOnScreen) towards = view.Right * MathF.Cos(angle) + view.Up * MathF.Sin(angle);
        else towards = Turned(moment.Direction, angle);

        return new(
            At: moment.At + towards * way + Vector3.UnitY * (_rise.At(share) * moment.Size),
            towards,
            Roll: IsOnScreen && way != 0 ? angle : 0,
            Size: _size.At(share) * moment.Size,
            Colour: new(_colour ?? moment.Tint.AsVector3(), _alpha.At(share) * moment.Tint.W),
            share);
    }

    private float FirstNumber(Vector3 at, float share) => _kind switch
    {
        QuadKind.Area => share,

        // Each bolt is bent in another way, and several times anew.
        QuadKind.Bolt => MathF.Floor(share * BendsOfBolt) + at.X + at.Z,
        _ => _form.X,
    };

    /// <summary>For arcs and areas it is half their angle.</summary>
    private float SecondNumber(in EffectMoment moment)
    {
        if (!_fans) return _form.Y;

        return moment.HalfOpening > 0 ? moment.HalfOpening : MathF.PI;
    }

    private void DrawQuad(DrawList list, in Piece piece, float second)
    {
        var at = piece.At;
        if (_near != 0) at += Vector3.Normalize(list.View.Eye - at) * _near;

        var place = PlaceOfQuad(list.View, piece, at);
        PassIn(list).Add(_kind, place, piece.Colour, FirstNumber(at, piece.Share), second, _adds);
        if (_isDanger) list.AddDanger(place);
    }

    private QuadPass PassIn(DrawList list)
    {
        if (_isOver) return list.Over;

        return _onGround ? list.Marks : list.Glows;
    }

    private Matrix4x4 PlaceOfQuad(in View view, in Piece piece, Vector3 at)
    {
        var width = piece.Size * _flat;
        if (_lies) return Axes.Lying(at, piece.Size, width, Turned(piece.Towards, _turnRadians));
        if (_kind == QuadKind.Bolt) return view.Standing(at, piece.Size, width);

        var roll = piece.Roll;
        if (_isAlong) roll += MathF.Atan2(Vector3.Dot(piece.Towards, view.Up), Vector3.Dot(piece.Towards, view.Right));

        return view.Facing(at, piece.Size, width, roll + _turnRadians);
    }

    /// <summary>Figures take one round of steps and one attack in their layer's time.</summary>
    private void DrawFigure(DrawList list, Figure figure, in Piece piece, int copy)
    {
        if (piece.Size < SmallestFigure) return;

        var yaw = float.RadiansToDegrees(MathF.Atan2(-piece.Towards.Z, piece.Towards.X) + _turnRadians);
        var stand = Axes.Matrix(piece.At, new(piece.Size * figure.Size), new(0, yaw, 0));
        Pose pose = new() { Time = copy, Walk = 1, Step = piece.Share * MathF.Tau, Act = piece.Share, Gone = 1 - piece.Colour.W };
        figure.Draw(list, stand, pose, piece.Colour.AsVector3(), light: default);
    }

    /// <summary>One copy as it stands in this moment.</summary>
    /// <param name="Towards">The way from the effect's middle.</param>
    /// <param name="Roll">In radians on the screen.</param>
    /// <param name="Share">Of its own time.</param>
    private readonly record struct Piece(Vector3 At, Vector3 Towards, float Roll, float Size, Vector4 Colour, float Share);
}
