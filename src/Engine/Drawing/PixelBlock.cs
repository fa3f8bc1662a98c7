using System.IO.MemoryMappedFiles;

namespace Engine;

/// <summary>Pixels on their way to the graphics card, a few megabytes at a time. The system gets their room back at once, which managed memory would keep.</summary>
public sealed unsafe class PixelBlock : IDisposable
{
    private readonly MemoryMappedFile _memory;
    private readonly MemoryMappedViewAccessor _view;
    private readonly byte* _start;
    private readonly int _length;

    /// <summary>All of them are transparent at first.</summary>
    public PixelBlock(int width, int height)
    {
        _length = width * height * 4;
        _memory = MemoryMappedFile.CreateNew(null, _length);
        _view = _memory.CreateViewAccessor();
        _view.SafeMemoryMappedViewHandle.AcquirePointer(ref _start);
    }

    public Span<byte> Pixels => new(_start, _length);

    public void Dispose()
    {
        _view.SafeMemoryMappedViewHandle.ReleasePointer();
        _view.Dispose();
        _memory.Dispose();
    }
}
