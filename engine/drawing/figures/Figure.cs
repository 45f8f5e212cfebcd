namespace LanternDrift.Engine.Drawing;

/// <summary>A person, creature or thing: solids on joints, as written in the figure files.</summary>
internal sealed class Figure
{
    public const int MostJoints = 16;

    // Triangles of a simple version, and as many again for its outline.
    private const int MostSimple = 125;

    /// <summary>The share of dying that is only movement.</summary>
    private const float FallShare = 0.33f;

    // As in solid.frag: how much has to dissolve until all is gone at the ground, and for each cell above it.
    private const float DissolvedAtGround = 0.7f;
    private const float DissolvedPerCell = 0.3f;

    private readonly ModelLibrary _library;
    private readonly Motion? _motion;
    private readonly float _shine;
    private int _simpleTriangles;
    private bool _hasMeshes;

    public Figure(DataRow head, ModelLibrary library)
    {
        _library = library;
        _motion = head.Text("motion") is { } motion ? head.Find(library.Motions, "motion", motion) : null;
        _shine = head.Number("shine", 0);
        Size = head.Number("size", 1);
        Width = head.Number("width", 1);
        Height = head.Number("height", 1);
        Aura = head.Light("aura", Vector3.Zero);
        HasCrowds = head.Has("crowds");
        AddJoint("all", at: default, follows: -1, lively: false);
    }

    public float Size { get; }

    /// <summary>Of its shadow, and of the ground it takes.</summary>
    public float Width { get; }

    public float Height { get; }

    /// <summary>Light added all over, so that it reads in the dark.</summary>
    public Vector3 Aura { get; }

    /// <summary>It comes in crowds and therefore has a simple version.</summary>
    public bool HasCrowds { get; }

    public float Stride => _motion?.Stride ?? 1;

    /// <summary>Joint 0 is the whole figure.</summary>
    public List<Joint> Joints { get; } = [];

    /// <summary>A light that hangs on a joint; a reach of 0 glows without lighting anything.</summary>
    public (int Joint, Vector3 At, float Reach)? Lamp { get; private set; }

    public static Figure Parse(string name) => ModelLibrary.Named(ModelLibrary.Current.Figures, "figure", name);

    public void Read(DataRow row)
    {
        if (row.Kind is "joint" or "joint*") ReadJoint(row);
        else if (row.Kind == "lamp") Lamp = (Joints.Count - 1, row.Vector("at"), row.Number("reach", 0));
        else ReadPiece(row);
    }

    /// <summary>Adds all pieces at rest to a still mesh.</summary>
    public void Bake(Mesh into, in Matrix4x4 place, Vector3 tint)
    {
        foreach (var piece in Joints.SelectMany(joint => joint.Pieces))
        {
            var colour = piece.Shine < Mesh.Bare ? piece.Colour * tint : piece.Colour;
            into.Add(piece.Solid, piece.Matrix * place, colour, piece.Shine);
        }
    }

    /// <summary>Adds one copy for each joint that shows, and returns where the lamp hangs.</summary>
    public Vector3 Draw(
        DrawList list, in Matrix4x4 stand, in Pose pose, Vector3 tint, Vector3 light, bool simple = false, bool givesWay = false)
    {
        if (!_hasMeshes) MakeMeshes();
        simple &= HasCrowds;

        var dissolved = Dissolved(stand, pose.Gone);
        if (pose.Hit > 0) light += _library.Flash * MathF.Max(0, 1 - pose.Hit);
        Vector4 colour = new(tint, DrawList.RimLight);
        Vector4 extra = new(light + Aura, dissolved);

        var pass = simple ? list.Crowds : list.Solids;
        if (givesWay) pass = list.GivingWay;
        if (dissolved > 0) pass = list.Dissolving;

        Span<Matrix4x4> places = stackalloc Matrix4x4[Joints.Count];
        for (var i = 0; i < places.Length; i++)
        {
            var joint = Joints[i];
            if ((simple ? joint.Simple : joint.Full) is not { } mesh) continue;

            var above = i == 0 ? stand : places[joint.Follows];
            places[i] = Motion.Move(joint.Tracks, joint.At, pose) * above;
            pass.Add(mesh, new(places[i], colour, extra));
        }

        return Lamp is var (on, lamp, _) ? Vector3.Transform(lamp, places[simple ? 0 : on]) : default;
    }

    /// <summary>After its fall the figure dissolves from below, which takes more for a tall one.</summary>
    private float Dissolved(in Matrix4x4 stand, float gone)
    {
        if (gone <= FallShare) return 0;

        var share = (gone - FallShare) / (1 - FallShare);
        var top = stand.Translation.Y + Height * Axes.Size(stand);
        return share * MathF.Max(1, DissolvedAtGround + DissolvedPerCell * top);
    }

    private float ReadShine(DataRow row)
    {
        if (row.Has("shines")) return 1;

        return row.Has("bare") ? Mesh.Bare : row.Number("shine", _shine);
    }

    private void AddJoint(string name, Vector3 at, int follows, bool lively) =>
        Joints.Add(new(name, at, follows, _motion?.For(name) ?? [], lively));

    /// <summary>A joint with a star stands twice: L on the side of +z, R mirrored.</summary>
    private void ReadJoint(DataRow row)
    {
        var name = row.Word();
        var above = row.Text("on") ?? "all";
        var at = row.Vector("at");
        var lively = row.Has("lively");
        var follows = Joints.FindIndex(joint => joint.Name == above);
        if (follows < 0) throw row.Error($"there is no joint '{above}' above");
        if (lively && follows != 0) throw row.Error("a lively joint can't hang on another one");

        if (row.Kind == "joint")
        {
            AddJoint(name, at, follows, lively);
        }
        else
        {
            AddJoint(name + "L", at, follows, lively);
            AddJoint(name + "R", at with { Z = -at.Z }, follows, lively);
        }

        if (Joints.Count > MostJoints) throw row.Error($"a figure has at most {MostJoints} joints");
    }

    /// <summary>A solid with a star stands twice, too; on a mirrored joint, once on each side.</summary>
    private void ReadPiece(DataRow row)
    {
        var name = row.Kind.TrimEnd('*');
        var solid = row.Find(_library.Solids, "solid", name);
        var simple = row.Has("fine") ? null : _library.Solids.GetValueOrDefault(name + ".low", solid);
        var at = row.Vector("at");
        var size = row.Vector("size", Vector3.One);
        var turn = row.Vector("turn");
        var colour = row.Colour("color", Vector3.One);
        var shine = ReadShine(row);

        void Add(Joint joint, float side)
        {
            var place = Axes.Matrix(at with { Z = side * at.Z }, size, new(side * turn.X, side * turn.Y, turn.Z));
            joint.Pieces.Add(new(solid, simple, place, colour, shine));
            _simpleTriangles += simple?.Triangles ?? 0;
        }

        var last = Joints[^1];
        var before = Joints[Math.Max(0, Joints.Count - 2)];
        var pair = last.Name.EndsWith('R') && before.Name == last.Name[..^1] + "L";
        Add(pair ? before : last, side: 1);
        if (pair || row.Kind.EndsWith('*')) Add(last, side: -1);

        if (HasCrowds && _simpleTriangles > MostSimple)
            throw row.Error($"the simple version has {_simpleTriangles} triangles of {MostSimple}: mark pieces as fine");
    }

    private void MakeMeshes()
    {
        static Mesh Made(IEnumerable<Piece> pieces, bool simple)
        {
            Mesh mesh = new();
            foreach (var piece in pieces)
            {
                var solid = simple ? piece.Simple : piece.Solid;
                if (solid is not null) mesh.Add(solid, piece.Matrix, piece.Colour, piece.Shine);
            }

            mesh.CloseOutline();
            return mesh;
        }

        _hasMeshes = true;
        foreach (var joint in Joints)
            joint.Full = Made(joint.Pieces, simple: false);

        if (!HasCrowds) return;

        foreach (var part in Joints.GroupBy(joint => joint.IsLively ? joint : Joints[0]))
            part.Key.Simple = Made(part.SelectMany(joint => joint.Pieces), simple: true);
    }

    /// <summary>One solid, with the twin that stands for it in the simple version, if any does.</summary>
    internal readonly record struct Piece(Mesh Solid, Mesh? Simple, Matrix4x4 Matrix, Vector3 Colour, float Shine);

    /// <summary>Pieces that move together, as one mesh. A lively joint moves in the simple version, too.</summary>
    internal sealed record Joint(string Name, Vector3 At, int Follows, Track[] Tracks, bool IsLively)
    {
        public List<Piece> Pieces { get; } = [];

        public Mesh? Full { get; set; }

        /// <summary>Joint 0 holds the pieces of all joints that aren't lively.</summary>
        public Mesh? Simple { get; set; }
    }
}
