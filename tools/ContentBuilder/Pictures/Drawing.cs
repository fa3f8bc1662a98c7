using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Pictures;

/// <summary>
/// An SVG file of content/art. Attributes on its root say how the game places it, in the drawing's own units and counted from its upper left corner:
/// data-pivot="64 110" (else the middle), data-border="left bottom right top" for the sides that keep their width when stretched,
/// data-unit="128" for drawings that make up one unit of the scene with so many of their own, data-scale="0.5" for soft things that need fewer pixels.
/// </summary>
public sealed class Drawing
{
    private static readonly string[] Known = ["data-pivot", "data-border", "data-unit", "data-scale"];

    private Drawing(string name, string file) => (Name, File) = (name, file);

    public string Name { get; }

    public string File { get; }

    public Vector2 Size { get; private init; }

    public Vector2 Pivot { get; private init; }

    public Vector4 Border { get; private init; }

    public float Unit { get; private init; }

    public float Scale { get; private init; }

    public static Drawing Read(string name, string file)
    {
        XElement root;
        try
        {
            root = XDocument.Load(file, LoadOptions.SetLineInfo).Root!;
        }
        catch (XmlException error)
        {
            throw new ContentError(file, error.LineNumber, error.Message);
        }
        var line = ((IXmlLineInfo)root).LineNumber;
        foreach (var attribute in root.Attributes().Where(attribute => attribute.Name.LocalName.StartsWith("data-", StringComparison.Ordinal) && !Known.Contains(attribute.Name.LocalName)))
            throw new ContentError(file, line, $"\"{attribute.Name}\" is none of {string.Join(", ", Known)}.");
        var box = Numbers("viewBox", 4) ?? throw new ContentError(file, line, "The drawing needs a viewBox.");
        if (box[0] != 0 || box[1] != 0)
            throw new ContentError(file, line, "The viewBox must begin at 0 0.");
        foreach (var image in root.Descendants().Where(element => element.Name.LocalName == "image"))
        {
            var used = image.Attributes().FirstOrDefault(attribute => attribute.Name.LocalName == "href")?.Value ?? "";
            if (!used.StartsWith("data:", StringComparison.Ordinal) && !System.IO.File.Exists(Path.Combine(Path.GetDirectoryName(file)!, used)))
                throw new ContentError(file, ((IXmlLineInfo)image).LineNumber, $"There is no picture \"{used}\".");
        }
        var size = new Vector2(box[2], box[3]);
        return new Drawing(name, file)
        {
            Size = size,
            Pivot = Numbers("data-pivot", 2) is [var x, var y] ? new Vector2(x, y) : size / 2,
            Border = Numbers("data-border", 4) is { } border ? new Vector4(border) : default,
            Unit = Numbers("data-unit", 1)?[0] ?? 1,
            Scale = Numbers("data-scale", 1)?[0] ?? 1,
        };

        float[]? Numbers(string attribute, int count)
        {
            if (root.Attribute(attribute)?.Value is not { } text)
                return null;
            var numbers = new List<float>();
            foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                if (float.TryParse(word, CultureInfo.InvariantCulture, out var number))
                    numbers.Add(number);
            return numbers.Count == count ? [.. numbers] : throw new ContentError(file, line, $"{attribute}=\"{text}\" must be {count} numbers.");
        }
    }

    /// <summary>These files and all pictures that they use.</summary>
    public static IReadOnlySet<string> WithUsed(IEnumerable<string> files, KnownFiles known)
    {
        var all = new SortedSet<string>(StringComparer.Ordinal);
        var next = new Stack<string>(files);
        while (next.TryPop(out var file))
        {
            if (!System.IO.File.Exists(file) || !all.Add(file))
                continue;
            foreach (var used in known[file].Pictures)
                next.Push(Path.GetFullPath(Path.Combine(Path.GetDirectoryName(file)!, used)));
        }
        return all;
    }

    /// <param name="scale">Pixels for one unit of the drawing.</param>
    public SKBitmap Paint(float scale)
    {
        // Read anew for each scale: what was painted before leaves traces in the picture, and builds would differ.
        using var svg = new SKSvg();
        SKPicture? picture;
        try
        {
            picture = svg.Load(File);
        }
        catch (Exception error)
        {
            throw new ContentError(File, 0, error.Message);
        }
        var bitmap = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(Size.X * scale), (int)MathF.Ceiling(Size.Y * scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        canvas.Scale(scale);
        canvas.DrawPicture(picture ?? throw new ContentError(File, 0, "The drawing cannot be read."));
        return bitmap;
    }
}
