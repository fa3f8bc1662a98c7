using System.Globalization;
using System.Numerics;
using ContentBuilder.Pictures;
using Engine;
using Newtonsoft.Json;
using SkiaSharp;

namespace ContentBuilder.Fonts;

/// <summary>Turns a typeface into distance fields, which stay sharp at every size and give outlines and glows for nothing.</summary>
public static class FontBuilder
{
    private const int EmSize = 64;
    private const int Spread = 12;

    /// <summary>
    /// The game lays four pages into one, a channel for each. Two pages of both typefaces fill it. The pictures of the sheet to
    /// which it belongs take pages of this height, too, since all are as high as the highest.
    /// </summary>
    public const int PageHeight = 608;

    /// <param name="Face">A file of the Open Sans package, without extension.</param>
    /// <param name="Characters">Ranges of Unicode code points in hexadecimal digits.</param>
    /// <param name="Kerning">Letters that stand on the left, a space, letters that follow them: how far these move, in em.</param>
    private sealed record Definition(
        [property: JsonProperty(Required = Required.Always)] string Face,
        [property: JsonProperty(Required = Required.Always)] string Characters,
        [property: JsonProperty(Required = Required.Always)] Dictionary<string, float> Kerning);

    public static void Build(string file, string name, Written written)
    {
        var definition = Read(file);
        using var typeface = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "faces", definition.Face + ".ttf"))
            ?? throw new ContentError(file, 0, $"There is no typeface \"{definition.Face}\".");
        using var font = new SKFont(typeface, EmSize) { Hinting = SKFontHinting.None, Subpixel = true, LinearMetrics = true };

        var characters = Characters(definition.Characters, file).Where(character => font.GetGlyph(character) != 0).ToArray();
        var fields = characters.AsParallel().AsOrdered().Select(character => Field.Of(font, character)).ToArray();
        var spots = PagePacker.Pack([.. fields.Select(static field => field.Room)], mayTurn: false, PageHeight);
        var height = spots.Zip(fields).Max(static pair => pair.First.Y + pair.Second.Room.Height);

        var files = Enumerable.Range(0, spots.Max(static spot => spot.Page) + 1).Select(page => $"{name}_{page}.png").ToArray();
        var metrics = font.Metrics;
        var index = new FontIndex(
            EmSize, Spread, -metrics.Ascent / EmSize, metrics.Descent / EmSize, font.Spacing / EmSize, metrics.CapHeight / EmSize,
            PagePacker.PageSize, height, [.. files.Select(Path.GetFileName)!],
            Enumerable.Range(0, fields.Length).ToDictionary(i => characters[i], i => fields[i].GlyphAt(spots[i], height)), Kerning(definition, file));
        using (var stream = written.Create(name + ".font"))
            index.Write(stream);
        for (var page = 0; page < files.Length; page++)
        {
            using var bitmap = new SKBitmap(new SKImageInfo(PagePacker.PageSize, height, SKColorType.Rgba8888, SKAlphaType.Premul));
            for (var i = 0; i < fields.Length; i++)
            {
                if (spots[i].Page == page)
                    fields[i].CopyTo(bitmap, spots[i]);
            }
            using var stream = written.Create(files[page]);
            PngFile.Write(bitmap, stream);
        }
    }

    private static Definition Read(string file)
    {
        try
        {
            return JsonConvert.DeserializeObject<Definition>(File.ReadAllText(file)) ?? throw new ContentError(file, 0, "The file is empty.");
        }
        catch (JsonException error)
        {
            var line = (error as JsonReaderException)?.LineNumber ?? (error as JsonSerializationException)?.LineNumber ?? 0;
            throw new ContentError(file, line, error.Message);
        }
    }

    private static IEnumerable<int> Characters(string ranges, string file)
    {
        foreach (var range in ranges.Split(' '))
        {
            var ends = range.Split('-');
            if (!int.TryParse(ends[0], NumberStyles.HexNumber, null, out var first) || !int.TryParse(ends[^1], NumberStyles.HexNumber, null, out var last))
                throw new ContentError(file, 0, $"\"{range}\" is no range of characters such as 400-45F.");
            for (var character = first; character <= last; character++)
                yield return character;
        }
    }

    private static Dictionary<long, float> Kerning(Definition definition, string file)
    {
        var kerning = new Dictionary<long, float>();
        foreach (var (pairs, shift) in definition.Kerning)
        {
            if (pairs.Split(' ') is not [var firsts, var seconds])
                throw new ContentError(file, 0, $"\"{pairs}\" must be the letters on the left, a space, and the letters on the right.");
            foreach (var first in firsts)
                foreach (var second in seconds)
                    kerning[FontIndex.Pair(first, second)] = shift;
        }
        return kerning;
    }

    /// <summary>The distances around one glyph, row by row from the top.</summary>
    private sealed record Field(byte[] Values, int Width, int Height, float Left, float Bottom, float Advance)
    {
        /// <summary>What it takes in a page.</summary>
        public (int Width, int Height) Room => (Width + 1, Height + 1);

        public static Field Of(SKFont font, int character)
        {
            var glyph = font.GetGlyph(character);
            var advance = font.MeasureText([glyph]);
            using var path = font.GetGlyphPath(glyph);
            if (path == null || path.IsEmpty)
                return new Field([], 0, 0, 0, 0, advance);

            var bounds = path.TightBounds;
            var (left, top) = ((int)MathF.Floor(bounds.Left) - Spread, (int)MathF.Floor(bounds.Top) - Spread);
            var (width, height) = ((int)MathF.Ceiling(bounds.Right) + Spread - left, (int)MathF.Ceiling(bounds.Bottom) + Spread - top);
            var outline = new Outline(path);
            var values = new byte[width * height];
            for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++)
                {
                    var distance = outline.DistanceTo(new Vector2(left + x + 0.5f, top + y + 0.5f));
                    values[y * width + x] = (byte)Math.Clamp(MathF.Round((distance / Spread + 1) * 127.5f), 0, 255);
                }
            return new Field(values, width, height, left, -(top + height), advance);
        }

        public Glyph GlyphAt(Spot spot, int pageHeight) =>
            new(spot.Page, spot.X, pageHeight - spot.Y - Height, Width, Height, Left / EmSize, Bottom / EmSize, Advance / EmSize);

        public void CopyTo(SKBitmap page, Spot spot)
        {
            unsafe
            {
                var target = (byte*)page.GetPixels();
                for (var row = 0; row < Height; row++)
                    for (var column = 0; column < Width; column++)
                        new Span<byte>(target + (spot.Y + row) * page.RowBytes + (spot.X + column) * 4, 4).Fill(Values[row * Width + column]);
            }
        }
    }
}
