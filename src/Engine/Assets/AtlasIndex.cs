namespace Engine;

/// <summary>
/// Where every packed picture lies. Pages are PNG files beside the index, all of one size, their pixels premultiplied.
/// All measures are pixels; places count from the lower left.
/// </summary>
/// <param name="Scale">Pixels for one unit of the drawings: 1 or 2.</param>
public sealed record AtlasIndex(float Scale, int PageWidth, int PageHeight, string[] Pages, IReadOnlyDictionary<string, AtlasFrame> Frames)
{
    public static AtlasIndex Read(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        var scale = reader.ReadSingle();
        var (width, height) = (reader.ReadInt32(), reader.ReadInt32());
        var pages = new string[reader.ReadInt32()];
        for (var i = 0; i < pages.Length; i++)
            pages[i] = reader.ReadString();
        var count = reader.ReadInt32();
        var frames = new Dictionary<string, AtlasFrame>(count, StringComparer.OrdinalIgnoreCase);
        for (var i = 0; i < count; i++)
            frames.Add(reader.ReadString(), AtlasFrame.Read(reader));
        return new AtlasIndex(scale, width, height, pages, frames);
    }

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream);
        writer.Write(Scale);
        writer.Write(PageWidth);
        writer.Write(PageHeight);
        writer.Write(Pages.Length);
        foreach (var page in Pages)
            writer.Write(page);
        writer.Write(Frames.Count);
        foreach (var (name, frame) in Frames)
        {
            writer.Write(name);
            frame.Write(writer);
        }
    }
}

/// <summary>One packed picture. Empty margins are cut off before packing.</summary>
/// <param name="Page">Index into the atlas's pages.</param>
/// <param name="X">Left side of the kept part in the page.</param>
/// <param name="Y">Lower side of the kept part in the page.</param>
/// <param name="Width">Of the kept part as it lies in the page.</param>
/// <param name="Height">Of the kept part as it lies in the page.</param>
/// <param name="Turned">The kept part lies in the page turned clockwise by a quarter.</param>
/// <param name="Size">The whole picture, margins included.</param>
/// <param name="Trim">From the picture's lower left corner to that of the kept part.</param>
/// <param name="Pivot">The point that lies on the object's place; (0, 0) is the lower left corner, (1, 1) the upper right.</param>
/// <param name="Border">Sides that keep their width when the picture is stretched: left, bottom, right, top.</param>
/// <param name="PixelsPerUnit">Pixels that make up one unit of the scene.</param>
/// <param name="Outlines">Around what shows something: places in the kept part, from its lower left corner.</param>
public sealed record AtlasFrame(
    int Page, int X, int Y, int Width, int Height, bool Turned,
    Vector2 Size, Vector2 Trim, Vector2 Pivot, Vector4 Border, float PixelsPerUnit, Vector2[][] Outlines)
{
    internal static AtlasFrame Read(BinaryReader reader) => new(
        reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadBoolean(),
        ReadVector2(reader), ReadVector2(reader), ReadVector2(reader),
        new Vector4(ReadVector2(reader), reader.ReadSingle(), reader.ReadSingle()), reader.ReadSingle(), ReadOutlines(reader));

    internal void Write(BinaryWriter writer)
    {
        foreach (var number in (ReadOnlySpan<int>)[Page, X, Y, Width, Height])
            writer.Write(number);
        writer.Write(Turned);
        foreach (var number in (ReadOnlySpan<float>)[Size.X, Size.Y, Trim.X, Trim.Y, Pivot.X, Pivot.Y, Border.X, Border.Y, Border.Z, Border.W, PixelsPerUnit])
            writer.Write(number);
        writer.Write((byte)Outlines.Length);
        foreach (var outline in Outlines)
        {
            writer.Write((byte)outline.Length);
            foreach (var point in outline)
            {
                writer.Write((ushort)point.X);
                writer.Write((ushort)point.Y);
            }
        }
    }

    private static Vector2[][] ReadOutlines(BinaryReader reader)
    {
        var outlines = new Vector2[reader.ReadByte()][];
        for (int i = 0; i < outlines.Length; i++)
        {
            outlines[i] = new Vector2[reader.ReadByte()];
            for (int k = 0; k < outlines[i].Length; k++)
                outlines[i][k] = new Vector2(reader.ReadUInt16(), reader.ReadUInt16());
        }
        return outlines;
    }

    private static Vector2 ReadVector2(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle());
}
