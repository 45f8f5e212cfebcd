namespace LanternDrift.Engine.Drawing;

/// <summary>One line of an effect: a quad or a figure, or several in a circle or a row. Curves run through its time.</summary>
internal sealed class EffectLayer
{
    // An angle that never comes back to the same place.
    private const float Golden = 2.4f;

    private readonly QuadKind _kind;
    private readonly Figure? _figure;
    private readonly Vector3? _colour;
    private readonly Vector2 _form, _when;
    private readonly Curve _alpha, _size, _out, _rise;
    private readonly float _adds, _flat, _turn, _spin, _wild, _row, _near, _late;
    private readonly int _count;
    private readonly bool _onGround, _lies, _isAlong, _isAround, _streams, _isOver, _fans;

    public EffectLayer(DataRow row, ModelLibrary library)
    {
        if (row.Kind == "figure") _figure = row.Find(library.Figures, "figure", row.Word());
        else _kind = row.Choice<QuadKind>(row.Kind);
        Curve Values(string key, float otherwise) => new(row.Numbers(key) ?? [otherwise]);

        _colour = row.Has("tinted") ? null : row.Colour("colour", Vector3.One);
        _form = _kind switch
        {
            QuadKind.Disc => new(row.Number("tight", 1), 0),
            QuadKind.Ring => new(row.Number("radius", 0.9f), row.Number("thick", 0.05f)),
            QuadKind.Arc => new(row.Number("thick", 0.1f), row.Number("open", 1)),
            QuadKind.Area => new(0, MathF.PI),
            QuadKind.Bubble => new(row.Number("thin", 3), 0),
            QuadKind.Arrow => new(row.Number("thick", 0.6f), 0),
            _ => default,
        };
        (_alpha, _size, _out, _rise) = (Values("alpha", 1), Values("size", 1), Values("out", 0), Values("rise", 0));
        (_adds, _flat, _near) = (row.Number("adds", 0), row.Number("flat", 1), row.Number("near", 0));
        _count = row.Count("count", 1);
        (_spin, _wild, _row) = (row.Number("spin", 0), row.Number("wild", 0), row.Number("row", 0));
        _turn = float.DegreesToRadians(row.Number("turn", 0));
        (_onGround, _isAlong, _isAround) = (row.Has("ground"), row.Has("along"), row.Has("around"));
        _isOver = row.Has("over");
        _fans = row.Has("fan");
        _lies = row.Has("level") || _onGround;
        (_late, _streams) = (row.Number("late", 0), row.Has("stream"));
        _when = row.Range("when", 0) is var when && when != default ? when : Vector2.UnitY;
        if (_when.Y - _when.X <= _late) throw row.Error("'when' and 'late' leave it no time to show");
    }

    public void Draw(DrawList list, in EffectMoment moment)
    {
        for (var copy = 0; copy < _count; copy++)
            if (Progress(moment.Share, copy) is >= 0 and <= 1 and var share) Draw(list, moment, copy, share);
    }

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

    private void Draw(DrawList list, in EffectMoment moment, int copy, float share)
    {
        var uneven = _wild * (copy * 0.618f % 1 - 0.5f);
        var angle = copy * (_wild > 0 ? Golden : MathF.Tau / _count) + _spin * share;
        var way = (_out.At(share) * (1 + uneven) + _row * copy) * moment.Size;
        var onScreen = !_isAlong && !_lies && !_isAround && _figure is null;
        var towards = _isAlong ? Turned(moment.Direction, MathF.Atan(uneven))
            : onScreen ? list.View.Right * MathF.Cos(angle) + list.View.Up * MathF.Sin(angle)
            : Turned(moment.Direction, angle);
        var at = moment.At + towards * way + Vector3.UnitY * (_rise.At(share) * moment.Size);
        var size = _size.At(share) * moment.Size;
        Vector4 colour = new(_colour ?? moment.Tint.AsVector3(), _alpha.At(share) * moment.Tint.W);

        if (_figure is not null) DrawFigure(list, _figure, at, towards, share, size, colour, copy);
        else if (_kind == QuadKind.Dark) list.Darken(colour.W);
        else DrawQuad(list, at, towards, share, size, colour, onScreen && way != 0 ? angle : 0, Opening(moment));
    }

    /// <summary>The quad's second number, which for arcs and areas is half their angle.</summary>
    private float Opening(in EffectMoment moment) => !_fans ? _form.Y : moment.HalfOpening > 0 ? moment.HalfOpening : MathF.PI;

    private void DrawQuad(
        DrawList list, Vector3 at, Vector3 towards, float share, float length, Vector4 colour, float roll, float second)
    {
        ref readonly var view = ref list.View;
        if (_near != 0) at += Vector3.Normalize(view.Eye - at) * _near;
        if (_isAlong) roll += MathF.Atan2(Vector3.Dot(towards, view.Up), Vector3.Dot(towards, view.Right));
        var width = length * _flat;
        var place = _lies ? Axes.Lying(at, length, width, Turned(towards, _turn))
            : _kind == QuadKind.Bolt ? view.Standing(at, length, width)
            : view.Facing(at, length, width, roll + _turn);
        var form = _kind switch
        {
            QuadKind.Area => share,
            // Each bolt is bent in another way, and three times anew.
            QuadKind.Bolt => MathF.Floor(share * 3) + at.X + at.Z,
            _ => _form.X,
        };
        var pass = _isOver ? list.Over : _onGround ? list.Marks : list.Glows;
        pass.Add(_kind, place, colour, form, second, _adds);
    }

    /// <summary>Figures take one round of steps and one attack in their layer's time.</summary>
    private void DrawFigure(
        DrawList list, Figure figure, Vector3 at, Vector3 towards, float share, float size, Vector4 colour, int copy)
    {
        if (size < 0.01f) return;
        var yaw = float.RadiansToDegrees(MathF.Atan2(-towards.Z, towards.X) + _turn);
        Pose pose = new() { Time = copy, Walk = 1, Step = share * MathF.Tau, Act = share, Gone = 1 - colour.W };
        figure.Draw(list, Axes.Place(at, new(size * figure.Size), new(0, yaw, 0)), pose, colour.AsVector3(), default);
    }
}
