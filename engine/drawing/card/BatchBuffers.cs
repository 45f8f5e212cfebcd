using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine.Drawing;

/// <summary>A batch on the graphics card. Its buffers grow and are then reused.</summary>
internal sealed unsafe class BatchBuffers
{
    private const int GlFloat = 0x1406;
    private const int NoVersion = -1;

    // As in instance.glsl.
    private const uint PlaceLocation = 0;
    private const uint NormalLocation = 1;
    private const uint ColourLocation = 2;
    private const uint FirstInstanceLocation = 3;
    private const uint OutwardLocation = 8;

    private uint _array = Rlgl.LoadVertexArray();
    private GrowingBuffer _corners;
    private GrowingBuffer _copies;
    private uint _indices;
    private int _version = NoVersion;

    public static void UploadAndDraw(Batch batch)
    {
        var buffers = batch.Buffers ??= new();
        buffers.UploadMesh(batch.Mesh);
        buffers.UploadInstances(CollectionsMarshal.AsSpan(batch.Instances), batch.Instances.Capacity);
        buffers.Draw(batch.Mesh, batch.Instances.Count);
    }

    /// <summary>For a batch that has been drawn in this picture already.</summary>
    public static void DrawAgain(Batch batch) => batch.Buffers!.Draw(batch.Mesh, batch.Instances.Count);

    /// <summary>Nothing of the mesh stays on the graphics card.</summary>
    public static void DrawOnce(Mesh mesh, in MeshInstance instance)
    {
        BatchBuffers buffers = new();
        Rlgl.EnableVertexArray(buffers._array);
        buffers.UploadPlain(mesh.Corners, mesh.Corners.Length);
        buffers.UploadInstances([instance], room: 1);
        buffers.Draw(mesh, instances: 1);
        buffers.Release();
    }

    public void Release()
    {
        Rlgl.UnloadVertexArray(_array);
        Rlgl.UnloadVertexBuffer(_indices);
        _corners.Release();
        _copies.Release();
    }

    /// <returns>Where in its record the next attribute begins, in bytes.</returns>
    private static int Attribute<T>(uint location, int numbers, int offset) where T : unmanaged
    {
        Rlgl.SetVertexAttribute(location, numbers, GlFloat, false, sizeof(T), offset);
        Rlgl.EnableVertexAttribute(location);
        return offset + numbers * sizeof(float);
    }

    private void Draw(Mesh mesh, int instances)
    {
        Rlgl.EnableVertexArray(_array);
        if (_indices != 0) Rlgl.DrawVertexArrayElementsInstanced(0, mesh.Corners.Length, null, instances);
        else Rlgl.DrawVertexArrayInstanced(0, mesh.Corners.Length, instances);
    }

    private void UploadMesh(Mesh mesh)
    {
        Rlgl.EnableVertexArray(_array);
        if (_version == mesh.Version) return;

        // A mesh that has changed once will change again: it gets room to grow, and nothing is spent on sharing its corners.
        var corners = mesh.Corners;
        if (_version != NoVersion) UploadPlain(corners, room: 2 * corners.Length);
        else if (corners.Length > ushort.MaxValue) UploadPlain(corners, corners.Length);
        else UploadShared(corners);

        _version = mesh.Version;
    }

    /// <summary>Round solids use each corner about six times; with indices the card works it out once.</summary>
    private void UploadShared(ReadOnlySpan<Vertex> corners)
    {
        Dictionary<Vertex, ushort> numbers = new(corners.Length / 2);
        var indices = new ushort[corners.Length];
        for (var i = 0; i < corners.Length; i++)
        {
            ref var number = ref CollectionsMarshal.GetValueRefOrAddDefault(numbers, corners[i], out var isKnown);
            if (!isKnown) number = (ushort)(numbers.Count - 1);

            indices[i] = number;
        }

        UploadPlain([.. numbers.Keys], numbers.Count);
        fixed (ushort* first = indices)
            _indices = Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), false);
    }

    private void UploadPlain(ReadOnlySpan<Vertex> corners, int room)
    {
        Rlgl.UnloadVertexBuffer(_indices);
        _indices = 0;
        if (_corners.Write(corners, room)) RenewArray();
    }

    private void UploadInstances(ReadOnlySpan<MeshInstance> instances, int room)
    {
        if (_copies.Write(instances, room)) RenewArray();
    }

    /// <summary>
    /// A driver lays out a vertex array differently once it has been changed a few times. A software renderer then compiles
    /// its shaders again, just when a fight grows. So an array is never changed, but replaced.
    /// </summary>
    private void RenewArray()
    {
        Rlgl.UnloadVertexArray(_array);
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        Rlgl.EnableVertexBufferElement(_indices);
        if (_corners.TryBind()) DescribeCorners();
        if (_copies.TryBind()) DescribeCopies();
    }

    private static void DescribeCorners()
    {
        var offset = Attribute<Vertex>(PlaceLocation, numbers: 3, offset: 0);
        offset = Attribute<Vertex>(NormalLocation, numbers: 3, offset);
        offset = Attribute<Vertex>(ColourLocation, numbers: 4, offset);
        Attribute<Vertex>(OutwardLocation, numbers: 3, offset);
    }

    private static void DescribeCopies()
    {
        var offset = 0;
        for (var location = FirstInstanceLocation; offset < sizeof(MeshInstance); location++)
        {
            offset = Attribute<MeshInstance>(location, numbers: 4, offset);
            Rlgl.SetVertexAttributeDivisor(location, 1);
        }
    }

    private struct GrowingBuffer
    {
        private uint _id;
        private int _room;

        /// <summary>True if the items didn't fit, and the buffer was made anew with so much room.</summary>
        public bool Write<T>(ReadOnlySpan<T> items, int room) where T : unmanaged
        {
            var grows = items.Length > _room;
            if (grows)
            {
                Release();
                _room = room;
                _id = Rlgl.LoadVertexBuffer(null, room * sizeof(T), true);
            }

            fixed (T* first = items)
                Rlgl.UpdateVertexBuffer(_id, first, items.Length * sizeof(T), 0);

            return grows;
        }

        /// <summary>False while nothing has been written.</summary>
        public readonly bool TryBind()
        {
            Rlgl.EnableVertexBuffer(_id);
            return _id != 0;
        }

        public readonly void Release() => Rlgl.UnloadVertexBuffer(_id);
    }
}
