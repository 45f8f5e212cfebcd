using Raylib_cs;

namespace LanternDrift.Engine;

/// <summary>
/// Supplies music and loops while they play. It has a thread of its own, since a frame that loads a screen may last
/// longer than what is queued.
/// </summary>
internal sealed class StreamFeeder : IDisposable
{
    /// <summary>
    /// Two of these are queued, a third of a second each. With less, busy cores let the music run dry. The sound card waits
    /// while one is filled, so with much more that would be heard.
    /// </summary>
    private const int BufferSamples = 16384;

    private static readonly TimeSpan _step = TimeSpan.FromMilliseconds(20);

    private readonly List<Music> _streams = [];
    private readonly ManualResetEventSlim _ends = new();

    public StreamFeeder()
    {
        Raylib.SetAudioStreamBufferSizeDefault(BufferSamples);
        new Thread(Feed) { IsBackground = true, Name = "Sound streams" }.Start();
    }

    /// <summary>Takes the stream over, and unloads it when it is removed.</summary>
    public void Add(Music stream)
    {
        lock (_streams) _streams.Add(stream);
    }

    public unsafe void Remove(Music stream)
    {
        lock (_streams)
        {
            _streams.RemoveAll(each => each.CtxData == stream.CtxData);
            Raylib.UnloadMusicStream(stream);
        }
    }

    public void Dispose() => _ends.Set();

    private void Feed()
    {
        while (!_ends.Wait(_step))
        {
            lock (_streams)
            {
                foreach (var stream in _streams)
                    Raylib.UpdateMusicStream(stream);
            }
        }
    }
}
