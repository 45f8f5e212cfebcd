namespace LanternDrift.Engine.Drawing;

/// <summary>Tells a program in use what solid.vert and the .glsl files want to know of a picture.</summary>
internal static class SceneUniforms
{
    /// <summary>So far away that it lights nothing.</summary>
    private static readonly Vector4 _noLamp = new(0, 1e4f, 0, 1);

    /// <summary>So far away and so small that nothing covers it.</summary>
    private static readonly Vector4 _nothingInSight = new(1e4f, 0, 1e4f, 1e4f);

    public static ShaderProgram SetView(this ShaderProgram program, in View view) =>
        program.SetView(view.ViewProjection, view.Eye);

    public static ShaderProgram SetView(this ShaderProgram program, in Matrix4x4 viewProjection, Vector3 eye) =>
        program.Set("viewProjection", viewProjection).Set("eye", eye);

    public static ShaderProgram SetLight(this ShaderProgram program, Light light, in Light.Tone tone) => program
        .Set("sunWay", tone.From)
        .Set("sunLight", tone.Sun)
        .Set("skyLight", tone.Sky)
        .Set("lowFog", tone.Fog)
        .Set("fogRange", tone.FogRange)
        .Set("farFog", light.Far)
        .Set("lowLight", light.Below)
        .Set("rimLight", light.Rim)
        .Set("lampLight", light.Lamp);

    public static ShaderProgram SetLamps(this ShaderProgram program, ReadOnlySpan<Vector4> lamps) =>
        SetPlaces(program, "lamps", lamps, DrawList.MostLamps, unused: _noLamp);

    public static ShaderProgram SetInSight(this ShaderProgram program, ReadOnlySpan<Vector4> inSight) =>
        SetPlaces(program, "inSight", inSight, DrawList.MostInSight, unused: _nothingInSight);

    public static ShaderProgram SetClouds(this ShaderProgram program, in CloudShadows clouds) =>
        program.Set("cloudStrength", clouds.Strength).Set("clouds", [clouds.First, clouds.Second]);

    /// <summary>Places with their reach. The shaders read a fixed number of them, and divide by the reach.</summary>
    private static ShaderProgram SetPlaces(
        ShaderProgram program, string name, ReadOnlySpan<Vector4> places, int count, Vector4 unused)
    {
        Span<Vector4> all = stackalloc Vector4[count];
        all.Fill(unused);
        for (var i = 0; i < places.Length; i++)
            all[i] = places[i] with { W = 1 / places[i].W };

        return program.Set(name, all);
    }
}
