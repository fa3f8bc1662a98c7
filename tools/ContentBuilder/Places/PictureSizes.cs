using ContentBuilder.Pictures;

namespace ContentBuilder.Places;

/// <summary>The sizes and pivots of drawings, read when they are first asked for.</summary>
public sealed class PictureSizes(Workshop workshop)
{
    private readonly Dictionary<string, Drawing> _known = [];

    /// <summary>Null where there is no such drawing.</summary>
    public Drawing? Find(string name)
    {
        if (_known.TryGetValue(name, out var drawing))
            return drawing;
        var file = Path.Combine(workshop.Source, "art", name + ".svg");
        return File.Exists(file) ? _known[name] = Drawing.Read(name, file) : null;
    }
}
