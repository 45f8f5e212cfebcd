namespace LanternDrift.Engine.Drawing;

/// <summary>Makes round, cut and bent solids from a few numbers.</summary>
internal static class Shapes
{
    /// <summary>The cosine of 45 degrees. Faces that bend by less share a soft normal; sharper edges stay hard.</summary>
    private const float Soft = 0.7f;

    /// <summary>A ring of a smaller radius is a point, and needs half the triangles.</summary>
    private const float LeastRadius = 1e-4f;

    private const int StoneSides = 7;
    private const int StoneRings = 4;

    // A stone's corner is so many times as far from the middle as the ball's.
    private const float LeastStoneBulge = 0.78f;
    private const float StoneBulgeSpan = 0.44f;

    private static readonly int[] _bothSides = [-1, 1];
    private static readonly Vector3[] _sailCorners = [Vector3.UnitY, Vector3.Zero, new(1, 0.05f, 0)];
    private static readonly Vector3 _sailBelly = new(0.44f, 0.38f, 0.45f);

    /// <summary>Turns a profile of radius and height around the y axis.</summary>
    public static Mesh Lathe(int sides, bool flat, Vector2[] profile)
    {
        Mesh mesh = new();
        for (var band = 0; band + 1 < profile.Length; band++)
        {
            for (var side = 0; side < sides; side++)
                AddLatheFace(mesh, profile, band, side * MathF.Tau / sides, (side + 1) * MathF.Tau / sides, flat);
        }

        return mesh;
    }

    /// <summary>Of size 1.</summary>
    public static Mesh Ball(int sides, int rings)
    {
        var profile = new Vector2[rings + 1];
        for (var ring = 0; ring <= rings; ring++)
        {
            var angle = MathF.PI * ring / rings;
            var isPole = ring == 0 || ring == rings;
            profile[ring] = new Vector2(isPole ? 0 : MathF.Sin(angle), -MathF.Cos(angle)) / 2;
        }

        return Lathe(sides, flat: false, profile);
    }

    /// <summary>A round tube along a line in the x-y plane, with a radius for each point: horns, tails, hooks, handles.</summary>
    public static Mesh Sweep(int sides, Vector2[] line, float[] radius)
    {
        Vertex Corner(int point, int side) => TubeCorner(line, radius, point, side * MathF.Tau / sides);

        Mesh mesh = new();
        for (var i = 0; i + 1 < line.Length; i++)
        {
            for (var side = 0; side < sides; side++)
            {
                if (radius[i] > LeastRadius) mesh.Add(Corner(i, side), Corner(i, side + 1), Corner(i + 1, side + 1));
                if (radius[i + 1] > LeastRadius) mesh.Add(Corner(i, side), Corner(i + 1, side + 1), Corner(i + 1, side));
            }
        }

        return mesh;
    }

    /// <summary>A cube of size 1; a cut above 0 takes its edges off.</summary>
    public static Mesh Block(float cut)
    {
        // Each corner of the cube is three points: one on each of its faces, which look along x, y and z.
        var inner = 0.5f - cut;
        Vector3 OnX(int x, int y, int z) => new(x * 0.5f, y * inner, z * inner);
        Vector3 OnY(int x, int y, int z) => new(x * inner, y * 0.5f, z * inner);
        Vector3 OnZ(int x, int y, int z) => new(x * inner, y * inner, z * 0.5f);

        Mesh mesh = new();
        foreach (var s in _bothSides)
        {
            AddFace(mesh, OnX(s, -1, -1), OnX(s, 1, -1), OnX(s, 1, 1), OnX(s, -1, 1));
            AddFace(mesh, OnY(-1, s, -1), OnY(1, s, -1), OnY(1, s, 1), OnY(-1, s, 1));
            AddFace(mesh, OnZ(-1, -1, s), OnZ(1, -1, s), OnZ(1, 1, s), OnZ(-1, 1, s));

            // The cut edges, then the cut corners.
            foreach (var t in _bothSides)
            {
                AddFace(mesh, OnX(s, t, -1), OnX(s, t, 1), OnY(s, t, 1), OnY(s, t, -1));
                AddFace(mesh, OnX(s, -1, t), OnX(s, 1, t), OnZ(s, 1, t), OnZ(s, -1, t));
                AddFace(mesh, OnY(-1, s, t), OnY(1, s, t), OnZ(1, s, t), OnZ(-1, s, t));
                foreach (var u in _bothSides)
                    mesh.AddFacet(OnX(s, t, u), OnY(s, t, u), OnZ(s, t, u), new(s, t, u), Mesh.White);
            }
        }

        return mesh;
    }

    /// <summary>A three-cornered sail from the mast to +x, seen from both sides.</summary>
    public static Mesh Sail()
    {
        Mesh mesh = new();
        foreach (var side in _bothSides)
        {
            for (var i = 0; i < _sailCorners.Length; i++)
            {
                var next = _sailCorners[(i + 1) % _sailCorners.Length];
                mesh.AddFacet(_sailCorners[i], next, _sailBelly, new(0, 0, -side), Mesh.White);
            }
        }

        return mesh;
    }

    /// <summary>A ball of few faces with shifted corners.</summary>
    public static Mesh Stone(int seed)
    {
        Mesh mesh = new();
        var ball = Ball(StoneSides, StoneRings).Corners;
        for (var i = 0; i < ball.Length; i += 3)
        {
            var a = Bulged(ball[i].Position, seed);
            var b = Bulged(ball[i + 1].Position, seed);
            var c = Bulged(ball[i + 2].Position, seed);
            mesh.AddFacet(a, b, c, a + b + c, Mesh.White);
        }

        return mesh;
    }

    /// <summary>The bare numbers mean nothing: they give each corner of each stone another place in the noise.</summary>
    private static Vector3 Bulged(Vector3 corner, int seed)
    {
        var noise = Noise.At(corner.X * 7 + seed * 3.1f, corner.Y * 7 + corner.Z * 5 + seed);
        return corner * (LeastStoneBulge + StoneBulgeSpan * noise);
    }

    /// <summary>It looks away from the middle.</summary>
    private static void AddFace(Mesh mesh, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        var outward = a + b + c + d;
        mesh.AddFacet(a, b, c, outward, Mesh.White);
        mesh.AddFacet(a, c, d, outward, Mesh.White);
    }

    /// <summary>A band lies between a point of the profile and the next; the face takes it from one angle to another.</summary>
    private static void AddLatheFace(Mesh mesh, Vector2[] profile, int band, float from, float to, bool flat)
    {
        Vertex Corner(int point, int neighbour, float angle)
        {
            var normal = flat
                ? Around(NormalOf(profile, band), (from + to) / 2)
                : Around(SharedNormal(profile, band, neighbour), angle);
            return new(Around(profile[point], angle), normal, Mesh.White);
        }

        Vertex Lower(float angle) => Corner(band, band - 1, angle);
        Vertex Upper(float angle) => Corner(band + 1, band + 1, angle);

        if (profile[band].X > LeastRadius) mesh.Add(Lower(from), Lower(to), Upper(to));
        if (profile[band + 1].X > LeastRadius) mesh.Add(Lower(from), Upper(to), Upper(from));
    }

    private static Vector3 Around(Vector2 point, float angle) =>
        new(point.X * MathF.Cos(angle), point.Y, point.X * MathF.Sin(angle));

    private static Vector2 NormalOf(Vector2[] profile, int band)
    {
        var along = profile[band + 1] - profile[band];
        return Vector2.Normalize(new(along.Y, -along.X));
    }

    private static Vector2 SharedNormal(Vector2[] profile, int band, int neighbour)
    {
        var own = NormalOf(profile, band);
        if (neighbour < 0 || neighbour + 1 >= profile.Length) return own;

        var other = NormalOf(profile, neighbour);
        return Vector2.Dot(own, other) > Soft ? Vector2.Normalize(own + other) : own;
    }

    private static Vertex TubeCorner(Vector2[] line, float[] radius, int point, float angle)
    {
        var before = Math.Max(point - 1, 0);
        var after = Math.Min(point + 1, line.Length - 1);
        var way = line[after] - line[before];
        var slope = (radius[after] - radius[before]) / way.Length();

        Vector3 ahead = new(Vector2.Normalize(way), 0);
        Vector3 up = new(-ahead.Y, ahead.X, 0);
        var outward = up * MathF.Cos(angle) + Vector3.UnitZ * MathF.Sin(angle);
        var place = new Vector3(line[point], 0) + outward * radius[point];
        return new(place, Vector3.Normalize(outward - ahead * slope), Mesh.White);
    }
}
