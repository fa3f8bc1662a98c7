using System.IO.Compression;

namespace EngineTests;

internal static class TestPackage
{
    /// <summary>A package of text files, written on the spot.</summary>
    public static AssetPackage Of(params (string Path, string Text)[] files)
    {
        var bytes = new MemoryStream();
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (path, text) in files)
            {
                using var writer = new StreamWriter(zip.CreateEntry(path).Open());
                writer.Write(text);
            }
        }
        return AssetPackage.Open(bytes.ToArray(), "test");
    }
}
