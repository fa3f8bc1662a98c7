using System.Text;
using Kernova.Utils.Compress;
using Kernova.Utils.Cryptography;

namespace Kernova.Saves;

/// <summary>
/// The last entry of a save file: it has name, size and checksum of all others in their order. By it everything that is
/// damaged around their data can be put right.
/// </summary>
public sealed class SaveContents(StreamPacker packer, IBufferCompressor compressor)
{
    public const string NAME = "contents.sav";

    private const string Beginning = """{"contents":""";

    public Dictionary<string, byte[]> AddTo(IReadOnlyDictionary<string, byte[]> entries)
    {
        var all = entries.Where(static entry => entry.Key != NAME).ToDictionary();
        var list = new List([.. all.Select(static entry => new Row(entry.Key, entry.Value.Length, OptimizedCRC32.Compute(entry.Value)))]);
        // Without it a save is still a save.
        if (compressor.CompressBuffer(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(list))) is { } data && data.Length <= packer.MaxEntrySize)
            all.Add(NAME, data);
        return all;
    }

    /// <summary>Takes the contents out of the entries of a file, and puts the others right.</summary>
    /// <returns>Whether nothing was wrong. Without contents, as in older saves, nobody knows.</returns>
    public bool TakeFrom(Dictionary<string, byte[]> entries, ReadOnlySpan<byte> file)
    {
        // Its own name may be the damaged one.
        var (ownName, last) = entries.LastOrDefault();
        if (last is null || Read(last) is not { } rows)
            return true;
        entries.Remove(ownName);
        foreach (var (name, data) in entries.ToList())
        {
            if (!rows.Exists(row => row.Name == name) && rows.Exists(row => row.Fits(data)))
                entries.Remove(name);
        }
        bool isRight = true;
        int position = packer.Pack(new Dictionary<string, byte[]>()).Length;
        foreach (var row in rows)
        {
            position += StreamPacker.GetLengthBeforeData(row.Name);
            if (!entries.TryGetValue(row.Name, out byte[]? found) || !row.Fits(found))
            {
                isRight = false;
                if (position + row.Size <= file.Length && file.Slice(position, row.Size).ToArray() is var data && row.Fits(data))
                    entries[row.Name] = data;
            }
            position += row.Size;
        }
        return isRight && entries.Count == rows.Count;
    }

    /// <summary>Null for any other entry.</summary>
    private List<Row>? Read(byte[] data) =>
        compressor.DecompressBuffer(data) is { } bytes && Encoding.UTF8.GetString(bytes) is var text && text.StartsWith(Beginning, StringComparison.Ordinal)
            ? JsonConvert.DeserializeObject<List>(text)!.Rows
            : null;

    private sealed record List([property: JsonProperty("contents")] List<Row> Rows);

    private sealed record Row(
        [property: JsonProperty("name")] string Name, [property: JsonProperty("size")] int Size, [property: JsonProperty("checksum")] int Checksum)
    {
        public bool Fits(byte[] data) => data.Length == Size && OptimizedCRC32.Compute(data) == Checksum;
    }
}
