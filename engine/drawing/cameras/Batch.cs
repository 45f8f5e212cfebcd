namespace LanternDrift.Engine.Drawing;

/// <summary>All instances of one mesh, drawn in one call.</summary>
/// <param name="kind">What is painted on it in a see-through pass.</param>
internal sealed class Batch(Mesh mesh, QuadKind kind = QuadKind.Fill)
{
    public Mesh Mesh => mesh;

    public QuadKind Kind => kind;

    public List<MeshInstance> Instances { get; } = [];

    public int LastPicture { get; set; }

    /// <summary>Made by the painter when it first draws the batch.</summary>
    public BatchBuffers? Buffers { get; set; }
}
