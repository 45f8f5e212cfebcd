namespace LanternDrift.Engine.Drawing;

/// <summary>Makes round, cut and bent solids from a few numbers.</summary>
internal static class Shapes
{
    // Neighbouring faces that bend by less than 45 degrees share a soft normal, sharper edges stay hard
    private const float Soft = 0.7f;

    /// <summary>Turns a profile of radius and height around the y axis.</summary>
    public static Mesh Lathe(int sides, bool flat, Vector2[] profile)
    {
        Mesh mesh = new();
        Vector2 Normal(int i) { Vector2 d = profile[i + 1] - profile[i]; return Vector2.Normalize(new(d.Y, -d.X)); }
        Vector2 Shared(int i, int j) =>
            j >= 0 && j + 1 < profile.Length && Vector2.Dot(Normal(i), Normal(j)) > Soft
                ? Vector2.Normalize(Normal(i) + Normal(j))
                : Normal(i);
        static Vector3 Around(Vector2 p, float a) => new(p.X * MathF.Cos(a), p.Y, p.X * MathF.Sin(a));

        for (int i = 0; i + 1 < profile.Length; i++)
            for (int s = 0; s < sides; s++)
            {
                float a = s * MathF.Tau / sides, b = (s + 1) * MathF.Tau / sides;
                Vertex Corner(int row, float angle, int neighbour) => new(Around(profile[row], angle),
                    flat ? Around(Normal(i), (a + b) / 2) : Around(Shared(i, neighbour), angle), Mesh.White);
                if (profile[i].X > 1e-4f) mesh.Add(Corner(i, a, i - 1), Corner(i, b, i - 1), Corner(i + 1, b, i + 1));
                if (profile[i + 1].X > 1e-4f) mesh.Add(Corner(i, a, i - 1), Corner(i + 1, b, i + 1), Corner(i + 1, a, i + 1));
            }
        return mesh;
    }

    public static Mesh Ball(int sides, int rings)
    {
        Vector2[] profile = new Vector2[rings + 1];
        for (int i = 0; i <= rings; i++)
        {
            float t = MathF.PI * i / rings;
            profile[i] = new(i == 0 || i == rings ? 0 : 0.5f * MathF.Sin(t), -0.5f * MathF.Cos(t));
        }
        return Lathe(sides, false, profile);
    }

    /// <summary>A round tube along a line in the x-y plane, with a radius for each point: horns, tails, hooks, handles.</summary>
    public static Mesh Sweep(int sides, Vector2[] line, float[] radius)
    {
        Mesh mesh = new();
        Vertex Corner(int i, int side)
        {
            int before = Math.Max(i - 1, 0), after = Math.Min(i + 1, line.Length - 1);
            Vector2 along = line[after] - line[before];
            float slope = (radius[after] - radius[before]) / along.Length(), angle = side * MathF.Tau / sides;
            along = Vector2.Normalize(along);
            Vector3 ahead = new(along, 0), up = new(-along.Y, along.X, 0);
            Vector3 outward = up * MathF.Cos(angle) + Vector3.UnitZ * MathF.Sin(angle);
            return new(new Vector3(line[i], 0) + outward * radius[i], Vector3.Normalize(outward - ahead * slope), Mesh.White);
        }
        for (int i = 0; i + 1 < line.Length; i++)
            for (int s = 0; s < sides; s++)
            {
                if (radius[i] > 1e-4f) mesh.Add(Corner(i, s), Corner(i, s + 1), Corner(i + 1, s + 1));
                if (radius[i + 1] > 1e-4f) mesh.Add(Corner(i, s), Corner(i + 1, s + 1), Corner(i + 1, s));
            }
        return mesh;
    }

    /// <summary>A cube of size 1; a cut above 0 takes its edges off.</summary>
    public static Mesh Block(float cut)
    {
        Mesh mesh = new();
        void Face(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
        {
            mesh.AddFacet(a, b, c, a + b + c + d, Mesh.White);
            mesh.AddFacet(a, c, d, a + b + c + d, Mesh.White);
        }
        // each corner of the cube is three points, one on each of its faces
        Vector3 Point(int face, int x, int y, int z) =>
            new(x * (face == 0 ? 0.5f : 0.5f - cut), y * (face == 1 ? 0.5f : 0.5f - cut), z * (face == 2 ? 0.5f : 0.5f - cut));
        foreach (int s in (int[])[-1, 1])
        {
            Face(Point(0, s, -1, -1), Point(0, s, 1, -1), Point(0, s, 1, 1), Point(0, s, -1, 1));
            Face(Point(1, -1, s, -1), Point(1, 1, s, -1), Point(1, 1, s, 1), Point(1, -1, s, 1));
            Face(Point(2, -1, -1, s), Point(2, 1, -1, s), Point(2, 1, 1, s), Point(2, -1, 1, s));
            foreach (int t in (int[])[-1, 1])
            {
                Face(Point(0, s, t, -1), Point(0, s, t, 1), Point(1, s, t, 1), Point(1, s, t, -1));
                Face(Point(0, s, -1, t), Point(0, s, 1, t), Point(2, s, 1, t), Point(2, s, -1, t));
                Face(Point(1, -1, s, t), Point(1, 1, s, t), Point(2, 1, s, t), Point(2, -1, s, t));
                foreach (int u in (int[])[-1, 1])
                    mesh.AddFacet(Point(0, s, t, u), Point(1, s, t, u), Point(2, s, t, u), new(s, t, u), Mesh.White);
            }
        }
        return mesh;
    }

    /// <summary>A three-cornered sail from the mast to +x, bellied to both sides.</summary>
    public static Mesh Canvas()
    {
        Mesh mesh = new();
        Vector3 top = new(0, 1, 0), low = Vector3.Zero, tip = new(1, 0.05f, 0);
        foreach (float side in (float[])[1, -1])
            foreach ((Vector3 a, Vector3 b) in ((Vector3, Vector3)[])[(top, low), (low, tip), (tip, top)])
                mesh.AddFacet(a, b, new(0.44f, 0.38f, 0.45f), new(0, 0, side), Mesh.White);
        return mesh;
    }

    /// <summary>A ball of few faces with shifted corners.</summary>
    public static Mesh Stone(int seed)
    {
        Mesh mesh = new();
        var ball = Ball(7, 4).Corners;
        Vector3 Shifted(Vector3 p) => p * (0.78f + 0.44f * Noise.At(p.X * 7 + seed * 3.1f, p.Y * 7 + p.Z * 5 + seed));
        for (int i = 0; i < ball.Length; i += 3)
        {
            Vector3 a = Shifted(ball[i].Place), b = Shifted(ball[i + 1].Place), c = Shifted(ball[i + 2].Place);
            mesh.AddFacet(a, b, c, a + b + c, Mesh.White);
        }
        return mesh;
    }
}
