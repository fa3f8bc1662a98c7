using System.IO.Compression;
using Core.Tests.Connection;
using Kernova.Utils.Compress;
using SharpCompress.Writers.SevenZip;

namespace Core.Tests;

public sealed class ArchiveTests : IDisposable
{
    private static readonly byte[] Long = [.. Enumerable.Range(0, 300_000).Select(i => (byte)(i * i >> 5))];

    private static readonly ILzmaCompressor Lzma = new LzmaImplementation();

    private readonly Network _network = new();

    public void Dispose() => _network.Dispose();

    private string Pack(params (string Name, byte[] Body)[] files)
    {
        string path = Path.Combine(Directory.CreateTempSubdirectory().FullName, "a.7z");
        using var stream = File.Create(path);
        using var writer = new SevenZipWriter(stream, new SevenZipWriterOptions(SharpCompress.Common.CompressionType.LZMA2));
        foreach (var (name, body) in files)
            writer.Write(name, new MemoryStream(body), null);
        return path;
    }

    [Fact]
    public void Extracts_all_or_one_with_or_without_folders()
    {
        string archive = Pack(("in/deep/long", Long), ("short", [1, 2]), ("empty", []));
        var progress = new List<float>();
        var command = new Extract7ZipArchiveThreadedCommand(archive, _network.At("all"));
        command.AddProgressHandler(e => progress.Add(e.Progress));
        Assert.True(_network.Run(command).Success);
        Assert.Equal(["all/empty", "all/in/deep/long", "all/short"], _network.Files.Select(f => f.Replace('\\', '/')));
        Assert.Equal(Long, File.ReadAllBytes(_network.At("all/in/deep/long")));

        var one = new Extract7ZipArchiveThreadedCommand(archive, _network.At("one"), fullPaths: false, "in/deep/long");
        Assert.True(_network.Run(one).Success);
        Assert.True(File.Exists(_network.At("one/long")));
        Assert.Equal(Long, new LzmaImplementation().DecompressBuffer(archive, "in/deep/long"));

        one = new Extract7ZipArchiveThreadedCommand(archive, _network.At("none"), entry: "other");
        Assert.False(_network.Run(one).Success);
        Assert.Equal("Could not find requested file in archive", one.ErrorMessage);
        Assert.False(Directory.Exists(_network.At("none")));
    }

    [Theory]
    [InlineData("../outside")]
    [InlineData("in/../../outside")]
    [InlineData("..\\outside")]
    public void Nothing_is_written_for_an_archive_that_climbs_out(string name)
    {
        string archive = Pack(("short", [1]), (name, [2]));
        Assert.Equal(ExtractionResult.BadOutputPath, Lzma.Decompress7ZipFile(archive, _network.At("target")));
        Assert.Empty(_network.Files);
    }

    [Fact]
    public void Damaged_archives_leave_no_half_files()
    {
        byte[] sound = File.ReadAllBytes(Pack(("long", Long)));
        foreach (int at in (int[])[40, 1000, sound.Length / 2, sound.Length - 5])
        {
            byte[] damaged = [.. sound];
            damaged[at] ^= 0x55;
            File.WriteAllBytes(_network.At("a.7z"), damaged);
            Assert.True(Lzma.Decompress7ZipFile(_network.At("a.7z"), _network.Folder) < 0, $"byte {at}");
            Assert.Equal(["a.7z"], _network.Files);
        }
        File.WriteAllBytes(_network.At("a.7z"), sound[..1000]);
        Assert.InRange(Lzma.Decompress7ZipFile(_network.At("a.7z"), _network.Folder), -8, -1);
        Assert.Equal(ExtractionResult.NoArchive, Lzma.Decompress7ZipFile(_network.At("none"), _network.Folder));
        Assert.Equal(["a.7z"], _network.Files);
    }

    [Fact]
    public void Buffers_come_back_as_they_were()
    {
        foreach (IBufferCompressor compressor in (IBufferCompressor[])[new ZipImplementation(), new LzmaImplementation()])
        {
            foreach (byte[] bytes in (byte[][])[Long, [5], []])
                Assert.Equal(bytes, compressor.DecompressBuffer(compressor.CompressBuffer(bytes)!));
            Assert.Null(compressor.DecompressBuffer([1, 2, 3, 4, 5, 6, 7, 8]));
            Assert.Null(compressor.DecompressBuffer(compressor.CompressBuffer(Long)![..1000]));
        }
    }

    [Fact]
    public void Files_are_added_to_a_zip()
    {
        File.WriteAllText(_network.At("log"), "line");
        IZipCompressor zip = new ZipImplementation();
        Assert.Equal(1, zip.CompressFile(10, _network.At("a.zip"), _network.At("log"), append: true, "first.log"));
        Assert.Equal(1, zip.CompressFile(10, _network.At("a.zip"), _network.At("log"), append: true, "second.log"));
        Assert.Equal(-1, zip.CompressFile(10, _network.At("a.zip"), _network.At("none"), append: true, "none"));
        Assert.Equal(-4, zip.CompressFile(10, _network.At("none/a.zip"), _network.At("log"), append: true, "log"));
        using var archive = ZipFile.OpenRead(_network.At("a.zip"));
        Assert.Equal(["first.log", "second.log"], archive.Entries.Select(e => e.Name));
    }
}
