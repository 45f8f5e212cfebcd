using System.Runtime.InteropServices;
using Raylib_cs;

namespace LanternDrift.Engine.Drawing;

/// <summary>A batch on the graphics card. Its buffers grow and are then reused.</summary>
internal sealed unsafe class BatchBuffers
{
    private const int GlFloat = 0x1406;

    private readonly uint _array = Rlgl.LoadVertexArray();
    private uint _corners, _indices, _copies;
    private int _version = -1, _cornerRoom, _copyRoom;

    public static void UploadAndDraw(Batch batch)
    {
        batch.Buffers ??= new();
        batch.Buffers.Upload(batch);
        batch.Buffers.Draw(batch);
    }

    /// <summary>Nothing of the mesh stays on the graphics card.</summary>
    public static void DrawOnce(Mesh mesh, in Copy copy)
    {
        Batch batch = new(mesh);
        batch.Copies.Add(copy);

        BatchBuffers buffers = new();
        Rlgl.EnableVertexArray(buffers._array);
        buffers.UploadPlain(mesh.Corners);
        buffers._version = mesh.Version;
        buffers.Upload(batch);
        buffers.Draw(batch);
        buffers.Release();
    }

    private void Upload(Batch batch)
    {
        Rlgl.EnableVertexArray(_array);
        if (_version < 0) UploadShared(batch.Mesh.Corners);
        else if (_version != batch.Mesh.Version) UploadPlain(batch.Mesh.Corners);
        _version = batch.Mesh.Version;

        if (!Write<Copy>(CollectionsMarshal.AsSpan(batch.Copies), ref _copies, ref _copyRoom, batch.Copies.Capacity)) return;
        for (var i = 0u; i < 5; i++)
        {
            Attribute(3 + i, 4, sizeof(Copy), (int)i * sizeof(Vector4));
            Rlgl.SetVertexAttributeDivisor(3 + i, 1);
        }
    }

    public void Draw(Batch batch)
    {
        Rlgl.EnableVertexArray(_array);
        if (_indices != 0) Rlgl.DrawVertexArrayElementsInstanced(0, batch.Mesh.Corners.Length, null, batch.Copies.Count);
        else Rlgl.DrawVertexArrayInstanced(0, batch.Mesh.Corners.Length, batch.Copies.Count);
    }

    public void Release()
    {
        Rlgl.UnloadVertexArray(_array);
        foreach (var buffer in (ReadOnlySpan<uint>)[_corners, _indices, _copies]) Rlgl.UnloadVertexBuffer(buffer);
    }

    /// <summary>True if the buffer had to be made anew.</summary>
    private static bool Write<T>(ReadOnlySpan<T> items, ref uint buffer, ref int room, int wanted) where T : unmanaged
    {
        var grows = items.Length > room;
        if (grows)
        {
            Rlgl.UnloadVertexBuffer(buffer);
            buffer = Rlgl.LoadVertexBuffer(null, (room = wanted) * sizeof(T), true);
        }

        fixed (T* first = items) Rlgl.UpdateVertexBuffer(buffer, first, items.Length * sizeof(T), 0);
        return grows;
    }

    private static void Attribute(uint location, int numbers, int stride, int offset)
    {
        Rlgl.SetVertexAttribute(location, numbers, GlFloat, false, stride, offset);
        Rlgl.EnableVertexAttribute(location);
    }

    /// <summary>Round solids use each corner about six times; with indices the card works it out once.</summary>
    private void UploadShared(ReadOnlySpan<Vertex> corners)
    {
        if (corners.Length > ushort.MaxValue)
        {
            UploadPlain(corners);
            return;
        }

        Dictionary<Vertex, ushort> numbers = new(corners.Length / 2);
        var indices = new ushort[corners.Length];
        for (var i = 0; i < corners.Length; i++)
        {
            ref var number = ref CollectionsMarshal.GetValueRefOrAddDefault(numbers, corners[i], out var known);
            indices[i] = known ? number : number = (ushort)(numbers.Count - 1);
        }

        UploadPlain([.. numbers.Keys]);
        fixed (ushort* first = indices) _indices = Rlgl.LoadVertexBufferElement(first, indices.Length * sizeof(ushort), false);
    }

    /// <summary>A mesh that has changed once will change again, so nothing is spent on sharing its corners.</summary>
    private void UploadPlain(ReadOnlySpan<Vertex> corners)
    {
        Rlgl.UnloadVertexBuffer(_indices);
        _indices = 0;
        if (!Write(corners, ref _corners, ref _cornerRoom, _version < 0 ? corners.Length : corners.Length * 2)) return;
        Attribute(0, 3, sizeof(Vertex), 0);
        Attribute(1, 3, sizeof(Vertex), 12);
        Attribute(2, 4, sizeof(Vertex), 24);
        Attribute(8, 3, sizeof(Vertex), 40);
    }
}
