using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Utils.Compress;

/// <summary>Compresses whole buffers. What cannot be restored gives null.</summary>
public interface IBufferCompressor
{
    byte[]? CompressBuffer(byte[] bytes);

    byte[]? DecompressBuffer(byte[] bytes);
}

public interface ILzmaCompressor : IBufferCompressor
{
    /// <summary>One file of a 7z archive, in memory; null when it cannot be read.</summary>
    byte[]? DecompressBuffer(string archivePath, string entry);

    /// <summary>Extracts a 7z archive; may run on any thread.</summary>
    /// <param name="entry">Only this file; null for all.</param>
    /// <param name="fullPaths">Keep the archive's folders. Otherwise all files land in the extraction folder itself.</param>
    /// <param name="progress">Its first number is the percentage done, for others to read meanwhile.</param>
    /// <returns>One of <see cref="ExtractionResult"/>.</returns>
    int Decompress7ZipFile(string archivePath, string extractionPath, string? entry = null, bool fullPaths = true, int[]? progress = null);
}

public interface IZipCompressor : IBufferCompressor
{
    /// <param name="levelOfCompression">0 to 9.</param>
    byte[]? CompressBuffer(byte[] bytes, int levelOfCompression);

    /// <summary>Puts a file into a zip archive.</summary>
    /// <param name="append">Keep what the archive holds already.</param>
    /// <returns>1, or −1 without the file, −3 when it can't be read, −4 when the archive can't be written.</returns>
    int CompressFile(int levelOfCompression, string zipArchive, string inFilePath, bool append, string fileName, string comment = "");
}

public static class ExtractionResult
{
    public const int Success = 1;
    public const int NoSuchEntry = 2;
    public const int NoArchive = -1;
    public const int UnknownFormat = -2;
    public const int OutOfMemory = -3;
    public const int Damaged = -4;
    public const int UnknownError = -5;
    public const int BadOutputPath = -6;
    public const int WriteFailed = -7;
}

public sealed class CompressFacade(IZipCompressor zipCompressor, ILzmaCompressor lzmaCompressor) : Inst<CompressFacade>
{
    private readonly IZipCompressor _zipCompressor = zipCompressor;
    private readonly ILzmaCompressor _lzmaCompressor = lzmaCompressor;

    public static IZipCompressor GetZipCompressor => Instance._zipCompressor;

    public static ILzmaCompressor GetLzmaCompressor => Instance._lzmaCompressor;
}

/// <summary>The framework's part: fills the gaps.</summary>
public static class CompressIntaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.TryAddSingleton<IZipCompressor, MockZipCompressor>();
        services.TryAddSingleton<ILzmaCompressor, MockLzmaCompressor>();
        services.AddEager<CompressFacade>();
    }
}

/// <summary>The game's part, to run before the framework's.</summary>
public static class LzmaCompressIntaller
{
    public static void InstallBindings(IServiceCollection services)
    {
        services.AddSingleton<IZipCompressor, ZipImplementation>();
        services.AddSingleton<ILzmaCompressor, LzmaImplementation>();
    }
}
