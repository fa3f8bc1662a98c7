/*
 * Hands back the same array both ways, so entries are stored uncompressed.
 */
using Kernova.Utils.Compress;

namespace Kernova.Saves;

public sealed class NoCompressor : IBufferCompressor
{
    public byte[] CompressBuffer(byte[] bytes) => bytes;

    public byte[] DecompressBuffer(byte[] bytes) => bytes;
}
