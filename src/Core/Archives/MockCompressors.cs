/*
 * Stands in for both compressors without doing any work: buffers come back as the same array
 * instance, not a copy, and archive calls leave disk and progress untouched.
 */
namespace Kernova.Utils.Compress;

/// <summary>Changes nothing and extracts nothing.</summary>
public sealed class MockLzmaCompressor : ILzmaCompressor
{
    public byte[] CompressBuffer(byte[] bytes) => bytes;

    public byte[] DecompressBuffer(byte[] bytes) => bytes;

    /// <summary>
    /// One zero byte whatever is asked for, so a missing entry never shows as null here.
    /// </summary>
    public byte[] DecompressBuffer(string archivePath, string entry) => [0];

    public int Decompress7ZipFile(string archivePath, string extractionPath, string? entry, bool fullPaths, int[]? progress) =>
        ExtractionResult.Success;
}

/// <summary>Changes nothing and writes nothing.</summary>
public sealed class MockZipCompressor : IZipCompressor
{
    public byte[] CompressBuffer(byte[] bytes) => bytes;

    public byte[] CompressBuffer(byte[] bytes, int levelOfCompression) => bytes;

    public byte[] DecompressBuffer(byte[] bytes) => bytes;

    /// <summary>
    /// Differs from ZipImplementation, which returns 1 on success and negative codes on failure.
    /// </summary>
    public int CompressFile(int levelOfCompression, string zipArchive, string inFilePath, bool append, string fileName, string comment) => 0;
}
