using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>What decides whether a file has changed for those who use it.</summary>
/// <param name="All">Differs with every byte.</param>
/// <param name="FirstTag">Of a drawing, where its size and place stand.</param>
/// <param name="Pictures">Those that a drawing shows, by the paths that it has for them.</param>
public sealed record Gist(string All, string FirstTag, string[] Pictures);

/// <summary>
/// Knows the gist of files and keeps it for the next build, which reads only those that have another time or length by then, or lie
/// in a folder where something has come, gone or got another name: two files of one time and length may have changed places.
/// </summary>
public sealed class KnownFiles(string index)
{
    private static readonly string Builder = typeof(KnownFiles).Module.ModuleVersionId.ToString();

    // Generated ones would have the folder of the configuration in their names, and no builder would be like the other.
    private static readonly Regex FirstTag = new("<svg[^>]*>");
    private static readonly Regex UsedPicture = new("""<image[^>]*?href\s*=\s*["']([^"'#:]+)["']""");

    private readonly Lazy<Dictionary<string, Entry>> _kept = new(() => Load(index));
    private readonly ConcurrentDictionary<string, Entry> _asked = [];
    private readonly ConcurrentDictionary<string, DateTime> _folders = [];

    /// <summary>A file may change twice without getting another time, so what is newer than this is read again by the next build.</summary>
    private readonly DateTime _newest = DateTime.UtcNow - TimeSpan.FromSeconds(2);

    private sealed record Entry(DateTime Time, DateTime FolderTime, long Length, Gist Gist);

    public Gist this[string file] => _asked.GetOrAdd(file, Find).Gist;

    /// <summary>As the last build has seen the file; null when it has asked for none.</summary>
    public Gist? Former(string file) => _kept.Value.GetValueOrDefault(file)?.Gist;

    /// <summary>Whether a file that was asked for has stayed as it was then.</summary>
    public bool HasStayed(string file) =>
        _asked.TryGetValue(file, out var asked) && new FileInfo(file) is { Exists: true } now && (now.LastWriteTimeUtc, now.Length) == (asked.Time, asked.Length);

    /// <summary>Keeps what this build has asked for.</summary>
    public void Save()
    {
        if (_asked.Count == _kept.Value.Count && _asked.All(entry => _kept.Value.TryGetValue(entry.Key, out var kept) && ReferenceEquals(kept.Gist, entry.Value.Gist)))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(index)!);
        using (var writer = new BinaryWriter(File.Create(index + "~")))
        {
            writer.Write(Builder);
            writer.Write(_asked.Count);
            foreach (var (file, (time, folderTime, length, gist)) in _asked)
            {
                writer.Write(file);
                writer.Write(time > _newest ? 0 : time.Ticks);
                writer.Write(folderTime > _newest ? 0 : folderTime.Ticks);
                writer.Write(length);
                writer.Write(gist.All);
                writer.Write(gist.FirstTag);
                writer.Write(gist.Pictures.Length);
                foreach (var picture in gist.Pictures)
                    writer.Write(picture);
            }
        }
        File.Move(index + "~", index, overwrite: true);
    }

    /// <returns>Nothing where there is no such file, or a damaged one.</returns>
    private static Dictionary<string, Entry> Load(string index)
    {
        var entries = new Dictionary<string, Entry>();
        try
        {
            using var reader = new BinaryReader(new MemoryStream(File.ReadAllBytes(index)));
            if (reader.ReadString() != Builder)
                return entries;
            for (var count = reader.ReadInt32(); count > 0; count--)
            {
                var file = reader.ReadString();
                var (time, folderTime, length) = (ReadTime(), ReadTime(), reader.ReadInt64());
                var (all, firstTag, pictures) = (reader.ReadString(), reader.ReadString(), new string[reader.ReadInt32()]);
                for (var i = 0; i < pictures.Length; i++)
                    pictures[i] = reader.ReadString();
                entries.Add(file, new Entry(time, folderTime, length, new Gist(all, firstTag, pictures)));
            }
            return entries;

            DateTime ReadTime() => new(reader.ReadInt64(), DateTimeKind.Utc);
        }
        catch (Exception)
        {
            return [];
        }
    }

    private Entry Find(string file)
    {
        var now = new FileInfo(file);
        var (time, folderTime, length) = (now.LastWriteTimeUtc, _folders.GetOrAdd(now.DirectoryName!, Directory.GetLastWriteTimeUtc), now.Length);
        if (_kept.Value.TryGetValue(file, out var kept) && (kept.Time, kept.FolderTime, kept.Length) == (time, folderTime, length))
            return kept;
        return new Entry(time, folderTime, length, Read(File.ReadAllBytes(file), isDrawing: Path.GetExtension(file) == ".svg"));
    }

    private static Gist Read(byte[] bytes, bool isDrawing)
    {
        var text = isDrawing ? Encoding.UTF8.GetString(bytes) : "";
        return new Gist(Convert.ToHexString(SHA256.HashData(bytes)), FirstTag.Match(text).Value, [.. UsedPicture.Matches(text).Select(static used => used.Groups[1].Value)]);
    }
}
