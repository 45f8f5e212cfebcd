using System.Runtime.InteropServices;

namespace LanternDrift.Engine.Drawing;

/// <summary>One drawn copy of a mesh: three rows of its world matrix and two vectors whose meaning the shader knows.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly struct MeshInstance(in Matrix4x4 m, Vector4 tint, Vector4 extra)
{
    public readonly Vector4 Row0 = new(m.M11, m.M21, m.M31, m.M41);
    public readonly Vector4 Row1 = new(m.M12, m.M22, m.M32, m.M42);
    public readonly Vector4 Row2 = new(m.M13, m.M23, m.M33, m.M43);
    public readonly Vector4 Tint = tint;
    public readonly Vector4 Extra = extra;

    /// <summary>For quad.frag, which says what each kind makes of the two numbers of its form.</summary>
    /// <param name="adds">At 0 it covers what lies behind it, at 1 it only adds light.</param>
    public static MeshInstance SeeThrough(in Matrix4x4 place, Vector4 colour, Vector2 form = default, float adds = 0) =>
        new(place, colour, new(form, adds, 0));
}
