using System.Numerics;

namespace Engine;

/// <summary>
/// The packed pictures and the fonts of one package, all in one texture, so that they are drawn together.
/// Packages carry their pictures in several sizes; the one that fits the whole screen is taken, so that a window can grow.
/// </summary>
internal sealed class PictureSheet : IDisposable
{
    private readonly AssetPackage _package;
    private readonly AtlasIndex? _atlas;
    private readonly Dictionary<string, FontIndex> _fonts = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<string> _pages = [];
    private readonly Dictionary<string, int> _firstPages = new(StringComparer.OrdinalIgnoreCase);
    private readonly Texture? _texture;

    public PictureSheet(AssetPackage package)
    {
        _package = package;
        _atlas = ChooseAtlas(package);
        int width = _atlas?.PageWidth ?? 0, height = _atlas?.PageHeight ?? 0;
        AddPages("", _atlas?.Pages ?? []);
        foreach (var file in package.Files.Where(static file => file.Extension == ".font"))
        {
            string path = file.Path[..^file.Extension.Length];
            var font = FontIndex.Read(new MemoryStream(file.ReadBytes()));
            _fonts.Add(path, font);
            AddPages(path, font.Pages);
            (width, height) = (Math.Max(width, font.PageWidth), Math.Max(height, font.PageHeight));
        }
        if (_pages.Count > 0)
            _texture = new Texture(width, height, _pages.Count, ReadPage) { Name = package.Name, Mipmaps = true };
    }

    public IEnumerable<string> Sprites => _atlas?.Frames.Keys ?? [];

    public IEnumerable<string> Fonts => _fonts.Keys;

    public void LoadAhead() => _texture.Alive()?.LoadAhead();

    public Sprite? FindSprite(string path)
    {
        if (_atlas is null || !_atlas.Frames.TryGetValue(path, out var frame))
            return null;
        return new Sprite(_texture!, new Rect(frame.X, frame.Y, frame.Width, frame.Height), frame.Page)
        {
            Name = path,
            Turned = frame.Turned,
            Size = frame.Size,
            Trim = frame.Trim,
            Pivot = frame.Pivot,
            Border = new Border(frame.Border.X, frame.Border.Y, frame.Border.Z, frame.Border.W),
            PixelsPerUnit = frame.PixelsPerUnit,
            Outlines = frame.Outlines,
        };
    }

    public Font? FindFont(string path) =>
        _fonts.TryGetValue(path, out var index) ? new Font(index, _texture!, _firstPages[path]) { Name = path } : null;

    public void Dispose() => _texture.Alive()?.Destroy();

    private static AtlasIndex? ChooseAtlas(AssetPackage package)
    {
        var size = Vector2.Max(Screen.Size, Screen.Largest);
        float wanted = Math.Min(size.X / 960, size.Y / 640);
        AtlasIndex? chosen = null;
        foreach (var file in package.Files.Where(static file => file.Extension == ".atlas").OrderBy(static file => file.Path, StringComparer.Ordinal))
        {
            // A little enlargement doesn't show; beyond that the next size is worth its memory.
            if (chosen is null || chosen.Scale * 1.2f < wanted)
                chosen = AtlasIndex.Read(new MemoryStream(file.ReadBytes()));
        }
        return chosen;
    }

    private void AddPages(string owner, string[] pages)
    {
        _firstPages[owner] = _pages.Count;
        string folder = owner.Contains('/') ? owner[..(owner.LastIndexOf('/') + 1)] : "";
        _pages.AddRange(pages.Select(page => folder + page));
    }

    /// <summary>Pages are stored top row first and premultiplied.</summary>
    private byte[]? ReadPage(int layer)
    {
        string page = _pages[layer];
        if (_package.Files.FirstOrDefault(file => file.Path.Equals(page, StringComparison.OrdinalIgnoreCase)) is not { } file)
        {
            EngineLog.Error($"{_package.Name}/{page}: the page is missing.");
            return null;
        }
        try
        {
            return PageFile.Read(file.ReadBytes(), _texture!.Width, _texture.Height);
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            EngineLog.Error($"{file}: {e.Message}");
            return null;
        }
    }
}

/// <summary>Packed pictures by name.</summary>
internal sealed class SpriteKind : AssetKind
{
    public override Type Type => typeof(Sprite);

    public override IEnumerable<string> Paths(AssetPackage package) => Sheet(package).Sprites;

    public override object? Read(AssetPackage package, string path) => Sheet(package).FindSprite(path);

    internal static PictureSheet Sheet(AssetPackage package) => package.Part(() => new PictureSheet(package));
}

internal sealed class FontKind : AssetKind
{
    public override Type Type => typeof(Font);

    public override IEnumerable<string> Paths(AssetPackage package) => SpriteKind.Sheet(package).Fonts;

    public override object? Read(AssetPackage package, string path)
    {
        if (SpriteKind.Sheet(package).FindFont(path) is not { } font)
            return null;
        string bold = path[..(path.LastIndexOf('/') + 1)] + "bold";
        if (!path.Equals(bold, StringComparison.OrdinalIgnoreCase))
            font.Bold = package.Get<Font>(bold);
        return font;
    }
}
