using System.Runtime.InteropServices;

namespace Tern.Engine;

/// <summary>Pixels on their way to a texture. The managed heap would keep blocks of this size long after their use.</summary>
internal sealed unsafe class PixelBlock(int length) : IDisposable
{
    private byte* start = (byte*)NativeMemory.Alloc((nuint)length);

    ~PixelBlock() => Free();

    public Span<byte> Bytes => new(start, start == null ? 0 : length);

    public void Dispose()
    {
        Free();
        GC.SuppressFinalize(this);
    }

    private void Free()
    {
        NativeMemory.Free(start);
        start = null;
    }
}
