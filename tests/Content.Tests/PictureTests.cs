using System.Numerics;
using ContentBuilder.Pictures;

public class PictureTests
{
    [Fact]
    public void Drawings_are_painted_trimmed_and_placed()
    {
        using var sources = new Sources();
        sources.Write("art/board/dot.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20" data-unit="20" data-pivot="30 20"><rect x="20" y="4" width="12" height="6" fill="#f00" fill-opacity=".5"/></svg>""");
        sources.Write("art/panel.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 30" data-border="1 2 3 4"><rect x="10" y="10" width="10" height="10" fill="#0f0"/></svg>""");
        Assert.Empty(sources.Build());

        foreach (var scale in (int[])[1, 2])
        {
            using var file = sources.Open($"atlas@{scale}x.atlas");
            var atlas = AtlasIndex.Read(file);
            var page = ReadPage(sources, atlas.Pages[0], atlas.PageWidth, atlas.PageHeight);
            int Pixel(int x, int y) => BitConverter.ToInt32(page, (y * atlas.PageWidth + x) * 4);

            // One clear pixel stays around the part that is kept.
            var dot = atlas.Frames["Board/DOT"];
            Assert.Equal((12 * scale + 2, 6 * scale + 2), (dot.Width, dot.Height));
            Assert.Equal(new Vector2(20 * scale - 1, 10 * scale - 1), dot.Trim);
            Assert.Equal((new Vector2(40, 20) * scale, new Vector2(0.75f, 0), 20f * scale), (dot.Size, dot.Pivot, dot.PixelsPerUnit));
            Assert.Equal(unchecked((int)0x80000080), Pixel(dot.X + 1, dot.Y + 1));
            Assert.Equal(0, Pixel(dot.X, dot.Y));

            // A picture with borders is stretched, so it stays whole.
            var panel = atlas.Frames["panel"];
            Assert.Equal((30 * scale, new Vector4(1, 2, 3, 4) * scale), (panel.Width, panel.Border));
        }
    }

    [Fact]
    public void A_changed_picture_gives_the_sheet_that_all_pictures_would_give()
    {
        using Sources changed = new(), fresh = new();
        foreach (var sources in (Sources[])[changed, fresh])
        {
            for (var i = 1; i <= 30; i++)
                Draw(sources, $"bar-{i}", i * 37 % 60 * 8, i * 13 % 50 * 8, """<rect x="3" width="100%" height="60%" fill="#0f08"/><circle r="20" fill="red"/>""");
            Draw(sources, "both", 90, 40, """<image href="bar-7.svg" width="80" height="30"/>""");
            if (sources == changed)
                Assert.Empty(sources.Build());
            Draw(sources, "bar-7", 350, 300, """<circle cx="90" cy="70" r="60"/>""");
            Assert.Empty(sources.Build());
        }

        var files = Directory.GetFiles(fresh.Output).Select(Path.GetFileName).ToArray();
        Assert.Equal(files.Order(), Directory.GetFiles(changed.Output).Select(Path.GetFileName).Order());
        Assert.All(files, file => Assert.Equal(File.ReadAllBytes(Path.Combine(fresh.Output, file!)), File.ReadAllBytes(Path.Combine(changed.Output, file!))));

        static void Draw(Sources sources, string name, int width, int height, string content) =>
            sources.Write($"art/{name}.svg", $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {width + 4} {height + 4}">{content}</svg>""");
    }

    [Fact]
    public void A_picture_can_move_to_the_sheet_of_one_that_uses_it()
    {
        using var sources = new Sources();
        sources.Write("art/star.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><circle r="9"/></svg>""");
        sources.Write("art/sky/night.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 90 90"><image href="../star.svg" width="9" height="9"/></svg>""");
        foreach (var (plan, expected) in ((string, string[])[])[("""["sky"]""", ["sky/night"]), ("""["sky", "star"]""", ["sky/night", "star"]), ("""["sky"]""", ["sky/night"])])
        {
            sources.Write("art/sheets.json", $$"""{ "sky": {{plan}} }""");
            Assert.Empty(sources.Build());

            using var file = sources.Open("sky@1x.atlas");
            Assert.Equal(expected, AtlasIndex.Read(file).Frames.Keys.Order());
        }
    }

    /// <summary>Small pictures are shown from a half as large page, in which everything must lie where it lay.</summary>
    [Fact]
    public void Pages_can_be_halved()
    {
        using var sources = new Sources();
        sources.Write("packages/Objects/leaf.package/art/leaf.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 21 11"><rect width="21" height="11" fill="#0f0"/></svg>""");
        Assert.Empty(sources.Build());

        var package = AssetPackage.Open(Path.Combine(sources.Output, "Objects/leaf.zip"));
        var page = package.Get<Sprite>("leaf")!.Texture;
        package.Close(withAssets: true);

        Assert.Equal((0, 0), (page.Width % 2, page.Height % 2));
    }

    [Fact]
    public void Packed_rectangles_never_meet()
    {
        var random = new Random(5);
        var packer = new RectanglePacker(500, 500);
        var placed = new List<(int X, int Y, int Width, int Height)>();
        for (var i = 0; i < 400; i++)
        {
            var (width, height) = (random.Next(5, 60), random.Next(5, 60));
            if (packer.Place(width, height) is var (x, y))
                placed.Add((x, y, width, height));
        }

        Assert.All(placed, a => Assert.True(a.X >= 0 && a.Y >= 0 && a.X + a.Width <= 500 && a.Y + a.Height <= 500));
        Assert.DoesNotContain(placed, a => placed.Any(b => a != b && a.X < b.X + b.Width && b.X < a.X + a.Width && a.Y < b.Y + b.Height && b.Y < a.Y + a.Height));
        Assert.True(placed.Sum(a => a.Width * a.Height) > 500 * 500 * 0.85);
    }

    [Fact]
    public void Fonts_know_how_far_their_outlines_are()
    {
        using var sources = new Sources();
        sources.Write("fonts/plain.font", """{ "face": "OpenSans-Regular", "characters": "20 41-5A 416", "kerning": { "AЖ VT": -0.05 } }""");
        Assert.Empty(sources.Build());

        using var file = sources.Open("fonts/plain.font");
        var font = FontIndex.Read(file);
        var page = ReadPage(sources, "fonts/" + font.Pages[0], font.PageWidth, font.PageHeight);
        var bar = font.Glyphs['I'];
        var row = Enumerable.Range(bar.X, bar.Width).Select(x => page[((bar.Y + bar.Height / 2) * font.PageWidth + x) * 4 + 3] / 255f).ToArray();

        // The stem of an I stands in the middle of its advance and is about 0.09 em wide.
        var inside = row.Count(distance => distance > 0.5f) / font.EmSize;
        Assert.InRange(inside, 0.07f, 0.11f);
        Assert.Equal(bar.Advance / 2, bar.Left + bar.Width / font.EmSize / 2, 0.02f);
        Assert.Equal(font.CapHeight + 2 * font.Spread / font.EmSize, bar.Height / font.EmSize, 0.04f);
        Assert.True(row[0] < 0.1f && row.Zip(row.Skip(1)).Take(8).All(pair => pair.First <= pair.Second));
        Assert.Equal(-0.05f, font.Kerning[FontIndex.Pair('Ж', 'T')]);
        Assert.Equal((0, 28), (font.Glyphs[' '].Width, font.Glyphs.Count));
    }

    /// <summary>As the game does.</summary>
    private static byte[] ReadPage(Sources sources, string name, int width, int height)
    {
        using var file = sources.Open(name);
        var bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        byte[] page = new byte[width * height * 4];
        PageFile.Read(bytes, page, width, height);
        return page;
    }
}
