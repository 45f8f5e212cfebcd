using System.Runtime.InteropServices;

namespace LanternDrift.Engine;

/// <summary>
/// Room for a large block that this thread will soon allocate. The first touch of fresh memory costs many times what
/// filling it does, so a worker touches the room; freed just before, it is what the heap hands out for the block.
/// </summary>
internal sealed unsafe class HeapRoom : IDisposable
{
    /// <summary>A renderer rounds a picture's sides up, and aligns its rows.</summary>
    private const double Slack = 1.1;

    private readonly nuint _bytes;
    private void* _block;

    public HeapRoom(long bytes)
    {
        _bytes = (nuint)(bytes * Slack);

        // A larger block goes back to the system as soon as it is freed.
        if (_bytes < NativeHeap.LargestBlockBytes) _block = NativeMemory.Alloc(_bytes);
    }

    /// <summary>Any thread may call this, but not while another one disposes.</summary>
    public void Touch()
    {
        if (_block is not null) NativeMemory.Clear(_block, _bytes);
    }

    public void Dispose()
    {
        NativeMemory.Free(_block);
        _block = null;
    }
}
