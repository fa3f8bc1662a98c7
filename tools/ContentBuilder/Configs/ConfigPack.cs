using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace ContentBuilder.Configs;

/// <summary>Lays all records end to end in one pack file and writes an index of their places: "offset_length_pack" by folder and name.</summary>
public static class ConfigPack
{
    private static readonly JsonLoadSettings Strict = new() { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error };

    /// <param name="files">Each with the name it goes by: its path below the content, without extension.</param>
    public static void Build(IEnumerable<(string Name, string File)> files, Written written)
    {
        var errors = new List<ContentError>();
        var index = new SortedDictionary<string, SortedDictionary<string, string>>(StringComparer.Ordinal);
        using var pack = written.Create("Packs/Pack_0.bytes");
        foreach (var (name, file) in files)
        {
            if (Check(file) is { } error)
            {
                errors.Add(error);
                continue;
            }
            var slash = name.LastIndexOf('/');
            if (!index.TryGetValue(name[..slash], out var folder))
                index[name[..slash]] = folder = new(StringComparer.Ordinal);
            var bytes = File.ReadAllBytes(file).AsSpan();
            if (bytes.StartsWith("\uFEFF"u8))
                bytes = bytes[3..];
            folder.Add(name[(slash + 1)..], $"{pack.Position}_{bytes.Length}_0");
            pack.Write(bytes);
        }
        if (errors.Count > 0)
            throw new AggregateException(errors);
        File.WriteAllText(written.PathOf("Packs/Index.bytes"), JsonConvert.SerializeObject(index, Formatting.Indented));
    }

    private static ContentError? Check(string file)
    {
        try
        {
            using var reader = new JsonTextReader(File.OpenText(file));
            JToken.ReadFrom(reader, Strict);
            return reader.Read() ? new ContentError(file, reader.LineNumber, "There is more after the end of the record.") : null;
        }
        catch (JsonReaderException error)
        {
            return new ContentError(file, error.LineNumber, error.Message);
        }
    }
}
