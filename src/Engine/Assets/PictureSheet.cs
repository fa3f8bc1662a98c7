/*
 * Serves sprites and fonts out of a package's packed pages. PictureSheets groups the atlas files
 * by name and makes one PictureSheet for each group; SpriteKind and FontKind reach them through
 * PictureSheets.Of. A sheet reads its indexes in the constructor, while pixels come later through
 * ReadLayer, which it hands to its texture. The layers of that texture hold the atlas pages first
 * and the glyph pages after them, several to a layer, and the constructor, FindFont and ReadLayer
 * all count on this order.
 */
namespace Engine;

/// <summary>
/// Pictures of one package that show together, all in one texture, so that they are drawn together.
/// They come in several sizes; the one that fits the whole screen is taken, so that a window can grow.
/// </summary>
internal sealed class PictureSheet : IDisposable
{
    private readonly AssetPackage _package;
    private readonly AtlasIndex? _atlas;
    private readonly Dictionary<string, FontIndex> _fonts = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<string> _glyphPages = [];
    /// <summary>
    /// For each font, the place of its first page in _glyphPages; if the first font has 3 pages,
    /// the second starts at 3.
    /// </summary>
    private readonly Dictionary<string, int> _firstGlyphPages = new(StringComparer.OrdinalIgnoreCase);
    /// <summary>
    /// Null where the sheet has neither picture pages nor glyph pages.
    /// </summary>
    private readonly Texture? _texture;

    public PictureSheet(AssetPackage package, string name, IEnumerable<AssetFile> atlases, IEnumerable<AssetFile> fonts)
    {
        _package = package;
        _atlas = ChooseAtlas(atlases);
        int width = _atlas?.PageWidth ?? 0, height = _atlas?.PageHeight ?? 0;
        foreach (var file in fonts)
        {
            string path = file.Path[..^file.Extension.Length];
            var font = FontIndex.Read(new MemoryStream(file.ReadBytes()));
            _fonts.Add(path, font);
            _firstGlyphPages.Add(path, _glyphPages.Count);
            // A font names its pages relative to its own folder: "fonts/title" gives "fonts/".
            // Without a slash, LastIndexOf gives -1 and the folder is empty. Atlas pages get no
            // such prefix and are looked up as they stand.
            string folder = path[..(path.LastIndexOf('/') + 1)];
            _glyphPages.AddRange(font.Pages.Select(page => folder + page));
            (width, height) = (Math.Max(width, font.PageWidth), Math.Max(height, font.PageHeight));
        }
        // Rounds up, so that a partly filled last layer counts: with 4 pages in a layer, 5 glyph
        // pages take (5 + 3) / 4 = 2 layers.
        int layers = PicturePages.Length + (_glyphPages.Count + Font.PagesInLayer - 1) / Font.PagesInLayer;
        // Half of an odd size would show everything a little off, and with it what lies beside.
        if (layers > 0)
            _texture = new Texture(width + width % 2, height + height % 2, layers, ReadLayer) { Name = $"{package.Name}/{name}", Mipmaps = true };
    }

    public IEnumerable<string> Sprites => _atlas?.Frames.Keys ?? [];

    public IEnumerable<string> Fonts => _fonts.Keys;

    private string[] PicturePages => _atlas?.Pages ?? [];

    public void LoadAhead()
    {
        if (_texture.Alive() is { } texture)
            Game.Current.Drawing.Card?.Expect(texture);
    }

    /// <summary>
    /// Only takes the texture off the card; the sheet keeps its indexes and the texture object,
    /// which Dispose destroys.
    /// </summary>
    public void Free() => _texture.Alive()?.LeaveCard();

    /// <summary>
    /// Makes a new Sprite on each call. The frame's page serves directly as the layer, because
    /// picture pages come first in the texture.
    /// </summary>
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

    /// <summary>
    /// The count of picture pages is also the first layer with glyphs.
    /// </summary>
    public Font? FindFont(string path) =>
        _fonts.TryGetValue(path, out var index) ? new Font(index, _texture!, PicturePages.Length, _firstGlyphPages[path]) { Name = path } : null;

    public void Dispose() => _texture.Alive()?.Destroy();

    private static AtlasIndex? ChooseAtlas(IEnumerable<AssetFile> atlases)
    {
        var size = Vector2.Max(Screen.Size, Screen.Largest);
        // The tighter side decides: 1920 × 1080 gives min(2, 1.69) = 1.69. Scale 1 reaches only
        // 1.2, so the next atlas is read.
        float wanted = Math.Min(size.X / 960, size.Y / 640);
        AtlasIndex? chosen = null;
        foreach (var file in atlases.OrderBy(static file => file.Path, StringComparer.Ordinal))
        {
            // A little enlargement doesn't show; beyond that the next size is worth its memory.
            if (chosen is null || chosen.Scale * 1.2f < wanted)
                chosen = AtlasIndex.Read(new MemoryStream(file.ReadBytes()));
        }
        return chosen;
    }

    /// <summary>
    /// Fills one layer, either with a picture page or with several glyph pages, one in each colour
    /// channel.
    /// </summary>
    private void ReadLayer(int layer, Span<byte> pixels)
    {
        if (layer < PicturePages.Length)
        {
            ReadPage(PicturePages[layer], pixels);
            return;
        }
        // With 3 picture pages and 4 glyph pages to a layer, layer 4 starts at glyph page (4 - 3)
        // * 4 = 4.
        int first = (layer - PicturePages.Length) * Font.PagesInLayer;
        // ToList starts all the tasks at once; without it each page would be read only after the
        // one before was done.
        var pages = _glyphPages.Skip(first).Take(Font.PagesInLayer).Select(page => Task.Run(() => ReadGlyphs(page))).ToList();
        foreach (var (channel, page) in pages.Index())
        {
            using var glyphs = page.GetAwaiter().GetResult();
            var source = glyphs.Pixels;
            // Every channel of a glyph page holds the same value, so the byte at the same index
            // will do. Channels without a page stay as they were.
            for (int i = channel; i < pixels.Length; i += 4)
                pixels[i] = source[i];
        }
    }

    private PixelBlock ReadGlyphs(string page)
    {
        // As large as the texture, not the page, so that indexes match those of the layer. The
        // caller disposes it.
        var block = new PixelBlock(_texture!.Width, _texture.Height);
        ReadPage(page, block.Pixels);
        return block;
    }

    /// <summary>Pages are stored top row first and premultiplied.</summary>
    private void ReadPage(string page, Span<byte> pixels)
    {
        // A missing page is logged and its pixels are left alone, so the other layers still load.
        if (_package.Files.FirstOrDefault(file => file.Path.Equals(page, StringComparison.OrdinalIgnoreCase)) is not { } file)
        {
            EngineLog.Error($"{_package.Name}/{page}: the page is missing.");
            return;
        }
        // Unreadable or cut off pages are logged, too; rows filled before the failure stay.
        try
        {
            PageFile.Read(file.ReadBytes(), pixels, _texture!.Width, _texture.Height);
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            EngineLog.Error($"{file}: {e.Message}");
        }
    }
}

/// <summary>All packed pictures and fonts of one package.</summary>
internal sealed class PictureSheets : IDisposable
{
    /// <summary>Also has the fonts, since texts show among the pictures of the interface.</summary>
    private const string Main = "atlas";

    private readonly Dictionary<string, PictureSheet> _sheets;

    private PictureSheets(AssetPackage package)
    {
        // Sizes of one sheet differ only after the '@': "menu" and "menu@2" both belong to "menu".
        var atlases = package.Files.Where(static file => file.Extension == ".atlas").ToLookup(static file => file.Name.Split('@')[0]);
        var fonts = package.Files.Where(static file => file.Extension == ".font");
        // Main is added even without an atlas of that name, so _sheets[Main] is there for the
        // fonts; the lookup then gives an empty sequence. Distinct drops it where it is there
        // already.
        _sheets = atlases.Select(static sheet => sheet.Key).Append(Main).Distinct()
            .ToDictionary(static name => name, name => new PictureSheet(package, name, atlases[name], name == Main ? fonts : []));
    }

    public static PictureSheets Of(AssetPackage package) => package.Part(() => new PictureSheets(package));

    public IEnumerable<string> Sprites => _sheets.Values.SelectMany(static sheet => sheet.Sprites);

    public IEnumerable<string> Fonts => _sheets[Main].Fonts;

    /// <summary>
    /// Sheets are asked one by one until one has the picture; those after it aren't asked.
    /// </summary>
    public Sprite? FindSprite(string path) => _sheets.Values.Select(sheet => sheet.FindSprite(path)).FirstOrDefault(static sprite => sprite is not null);

    public Font? FindFont(string path) => _sheets[Main].FindFont(path);

    public void LoadAhead(string sheet) => _sheets.GetValueOrDefault(sheet)?.LoadAhead();

    public void Free(string sheet) => _sheets.GetValueOrDefault(sheet)?.Free();

    public void Dispose()
    {
        foreach (var sheet in _sheets.Values)
            sheet.Dispose();
    }
}

/// <summary>Packed pictures by name.</summary>
internal sealed class SpriteKind : AssetKind
{
    public override Type Type => typeof(Sprite);

    public override IEnumerable<string> Paths(AssetPackage package) => PictureSheets.Of(package).Sprites;

    public override object? Read(AssetPackage package, string path) => PictureSheets.Of(package).FindSprite(path);
}

internal sealed class FontKind : AssetKind
{
    public override Type Type => typeof(Font);

    public override IEnumerable<string> Paths(AssetPackage package) => PictureSheets.Of(package).Fonts;

    public override object? Read(AssetPackage package, string path)
    {
        if (PictureSheets.Of(package).FindFont(path) is not { } font)
            return null;
        // The bold face is the font named "bold" in the same folder: "fonts/title" looks for
        // "fonts/bold". That font itself is left out, or it would ask for itself while being read.
        string bold = path[..(path.LastIndexOf('/') + 1)] + "bold";
        if (!path.Equals(bold, StringComparison.OrdinalIgnoreCase))
            font.Bold = package.Get<Font>(bold);
        return font;
    }
}
