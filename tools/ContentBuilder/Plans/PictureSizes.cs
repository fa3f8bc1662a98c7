using ContentBuilder.Pictures;

namespace ContentBuilder.Plans;

/// <summary>The sizes and pivots of drawings, read when they are first asked for. Those of packages count, too.</summary>
public sealed class PictureSizes(Workshop workshop)
{
    private readonly Dictionary<string, Drawing> _known = [];
    private readonly string[] _folders = [workshop.Source, .. workshop.Folders("packages", "*.package")];

    public bool Has(string name) => FileOf(name) is not null;

    /// <summary>Null where there is no such drawing.</summary>
    public Drawing? Find(string name)
    {
        if (_known.TryGetValue(name, out var drawing))
            return drawing;
        return FileOf(name) is { } file ? _known[name] = Drawing.Read(name, file) : null;
    }

    private string? FileOf(string name) => _folders.Select(folder => Path.Combine(folder, "art", name + ".svg")).FirstOrDefault(File.Exists);
}
