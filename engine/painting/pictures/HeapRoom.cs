using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>
/// Room for a large block that this thread will soon allocate. The first touch of fresh memory costs many times what
/// filling it does, so a worker touches the room; freed just before, it is what the heap hands out for the block.
/// </summary>
internal sealed unsafe class HeapRoom : IDisposable
{
    private const int BytesOfPixel = 4;

    /// <summary>A renderer rounds a picture's sides up, and aligns its rows.</summary>
    private const double Slack = 1.1;

    private readonly Lock _touching = new();
    private readonly nuint _bytes;
    private void* _block;

    private HeapRoom(long bytes)
    {
        _bytes = (nuint)(bytes * Slack);

        // A larger block goes back to the system as soon as it is freed.
        if (_bytes < NativeHeap.LargestBlockBytes) _block = NativeMemory.Alloc(_bytes);
    }

    /// <summary>Where a software renderer will keep a picture. Null with a graphics card, which has memory of its own.</summary>
    public static HeapRoom? ForTexture(int width, int height) =>
        Device.DrawsOnProcessor ? new HeapRoom((long)width * height * BytesOfPixel) : null;

    /// <summary>Any thread may call this.</summary>
    public void Touch()
    {
        lock (_touching)
        {
            if (_block is not null) NativeMemory.Clear(_block, _bytes);
        }
    }

    public void Dispose()
    {
        lock (_touching)
        {
            NativeMemory.Free(_block);
            _block = null;
        }
    }
}
