using Raylib_cs;

namespace LanternDrift.Engine.Drawing;

/// <summary>A pair of built-in shaders, compiled at its first use. Uniforms are set by name while it is in use.</summary>
/// <param name="switches">Names that the shaders test with #ifdef.</param>
internal sealed unsafe class ShaderProgram(string vertex, string fragment, params string[] switches)
{
    private readonly Dictionary<string, int> _locations = [];
    private uint _id;

    public ShaderProgram Use()
    {
        if (_id == 0) Compile();
        Rlgl.EnableShader(_id);
        return this;
    }

    public ShaderProgram Set(string name, int value) => Set(name, &value, ShaderUniformDataType.Int);

    public ShaderProgram Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float);

    public ShaderProgram Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2);

    public ShaderProgram Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3);

    public ShaderProgram Set(string name, Vector4 value) => Set(name, &value, ShaderUniformDataType.Vec4);

    public ShaderProgram Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            return values.IsEmpty ? this : Set(name, first, ShaderUniformDataType.Vec4, values.Length);
    }

    // Rlgl writes matrices column by column, System.Numerics keeps them row by row.
    public ShaderProgram Set(string name, in Matrix4x4 value)
    {
        Rlgl.SetUniformMatrix(Location(name), Matrix4x4.Transpose(value));
        return this;
    }

    private static string Source(string file)
    {
        using StreamReader reader = new(typeof(ShaderProgram).Assembly.GetManifestResourceStream(file)!);
        const string include = "#include ";
        return string.Join('\n', reader.ReadToEnd().Split('\n')
            .Select(line => line.StartsWith(include, StringComparison.Ordinal) ? Source(line[include.Length..].Trim()) : line));
    }

    private void Compile()
    {
        var head = "#version 330\n" + string.Concat(switches.Select(name => $"#define {name}\n"));
        using Utf8Buffer vertexCode = new(head + Source(vertex));
        using Utf8Buffer fragmentCode = new(head + Source(fragment));
        _id = Rlgl.LoadShaderCode(vertexCode.AsPointer(), fragmentCode.AsPointer());
        if (_id != 0 && _id != Rlgl.GetShaderIdDefault()) return;

        _id = Rlgl.GetShaderIdDefault();
        Log.Error($"The graphics driver refuses the shaders {vertex} and {fragment}; the picture will be wrong.");
    }

    private ShaderProgram Set(string name, void* value, ShaderUniformDataType type, int count = 1)
    {
        Rlgl.SetUniform(Location(name), value, (int)type, count);
        return this;
    }

    private int Location(string name)
    {
        if (_locations.TryGetValue(name, out var location)) return location;

        using Utf8Buffer text = new(name);
        location = Rlgl.GetLocationUniform(_id, text.AsPointer());
        _locations[name] = location;
        return location;
    }
}
