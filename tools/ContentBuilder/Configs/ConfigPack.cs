using System.Globalization;
using Newtonsoft.Json;

namespace ContentBuilder.Configs;

/// <summary>Lays all records end to end in one pack file and writes an index of their places: "offset_length_pack" by folder and name.</summary>
public static class ConfigPack
{
    private const string Pack = "Packs/Pack_0.bytes";
    private const string Index = "Packs/Index.bytes";

    public static string[] FilesIn(string output) => [Path.Combine(output, Pack), Path.Combine(output, Index)];

    public static void Build(IEnumerable<ConfigRecord> records, Written written)
    {
        var index = new SortedDictionary<string, SortedDictionary<string, string>>(StringComparer.Ordinal);
        using var pack = written.Create(Pack);
        foreach (var record in records)
        {
            var slash = record.Name.LastIndexOf('/');
            if (!index.TryGetValue(record.Name[..slash], out var folder))
                index[record.Name[..slash]] = folder = new(StringComparer.Ordinal);
            var bytes = record.ToBytes();
            folder.Add(record.Name[(slash + 1)..], $"{pack.Position}_{bytes.Length}_0");
            pack.Write(bytes);
        }
        File.WriteAllText(written.PathOf(Index), JsonConvert.SerializeObject(index, Formatting.Indented));
    }

    /// <param name="output">Where the pack was built.</param>
    /// <returns>The records by name.</returns>
    public static Dictionary<string, byte[]> Read(string output)
    {
        var pack = File.ReadAllBytes(Path.Combine(output, Pack));
        var index = JsonConvert.DeserializeObject<Dictionary<string, Dictionary<string, string>>>(File.ReadAllText(Path.Combine(output, Index)))!;
        return index.SelectMany(static folder => folder.Value.Select(entry => (Name: $"{folder.Key}/{entry.Key}", Place: entry.Value.Split('_'))))
            .ToDictionary(static entry => entry.Name, entry => pack.AsSpan(int.Parse(entry.Place[0], CultureInfo.InvariantCulture), int.Parse(entry.Place[1], CultureInfo.InvariantCulture)).ToArray());
    }
}
