/*
 * Builds asset packages in memory for tests: the text overload encodes its files as UTF-8 and
 * hands them to the byte overload, which zips them and opens the result.
 */
using System.IO.Compression;
using System.Text;

namespace EngineTests;

internal static class TestPackage
{
    /// <summary>A package of text files, written on the spot.</summary>
    public static AssetPackage Of(params (string Path, string Text)[] files) =>
        Of([.. files.Select(static file => (file.Path, Encoding.UTF8.GetBytes(file.Text)))]);

    public static AssetPackage Of(params (string Path, byte[] Content)[] files)
    {
        var bytes = new MemoryStream();
        // Disposing the archive writes the zip's directory, so the block must end before the bytes
        // are taken.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (path, content) in files)
            {
                using var entry = zip.CreateEntry(path).Open();
                entry.Write(content);
            }
        }
        return AssetPackage.Open(bytes.ToArray(), "test");
    }
}
