using System.Runtime.InteropServices;

namespace LanternDrift.Client;

/// <summary>Owns the buffers of the packed parameter records until the library ends.</summary>
public static unsafe class UnmanagePtrManager
{
    private static readonly List<nint> _ptrExPool = [];
    private static int _generation = 1;

    public static nint CreatePtr(int size)
    {
        _ptrExPool.Add((nint)NativeMemory.AllocZeroed((nuint)size));
        return _ptrExPool[^1];
    }

    public static void End()
    {
        foreach (var ptr in _ptrExPool)
            NativeMemory.Free((void*)ptr);

        _ptrExPool.Clear();
        _generation++;
    }

    /// <summary>Made anew when it is used after <see cref="End"/>, so its address is never a freed one.</summary>
    internal sealed class Buffer(int size)
    {
        private nint _address;
        private int _madeIn;

        public int Size { get; } = size;

        public nint Address
        {
            get
            {
                if (_madeIn != _generation)
                {
                    _address = CreatePtr(Size);
                    _madeIn = _generation;
                }

                return _address;
            }
        }
    }
}
