namespace ContentBuilder.Pictures;

/// <summary>Where a rectangle lies: its upper left corner in a page.</summary>
/// <param name="Turned">It lies there turned by a quarter.</param>
public readonly record struct Spot(int Page, int X, int Y, bool Turned);

/// <summary>Spreads rectangles over pages: as few as possible, and as low as so few can be.</summary>
public static class PagePacker
{
    public const int PageSize = 2048;

    private const int Step = 32;

    /// <param name="highest">Pages are no higher, unless one of the rectangles is.</param>
    public static Spot[] Pack(IReadOnlyList<(int Width, int Height)> sizes, bool mayTurn, int highest = PageSize)
    {
        var best = Pack(sizes, mayTurn, highest, int.MaxValue) ?? Pack(sizes, mayTurn, PageSize, int.MaxValue) ?? throw new ArgumentException($"Some are larger than {PageSize} × {PageSize}.", nameof(sizes));
        var pages = best.Max(static spot => spot.Page) + 1;
        for (var (tooLow, high) = (0, highest); high - tooLow > Step;)
        {
            var height = (tooLow + high) / 2;
            if (Pack(sizes, mayTurn, height, pages) is { } lower)
                (best, high) = (lower, height);
            else
                tooLow = height;
        }
        return best;
    }

    /// <returns>Nothing when they need more pages.</returns>
    private static Spot[]? Pack(IReadOnlyList<(int Width, int Height)> sizes, bool mayTurn, int pageHeight, int mostPages)
    {
        var spots = new Spot[sizes.Count];
        var pages = new List<RectanglePacker>();
        foreach (var i in Enumerable.Range(0, sizes.Count).OrderByDescending(i => Math.Max(sizes[i].Width, sizes[i].Height)))
        {
            if (FindRoom(pages, sizes[i], mayTurn) is not { } spot)
            {
                pages.Add(new RectanglePacker(PageSize, pageHeight));
                if (pages.Count > mostPages || FindRoom(pages, sizes[i], mayTurn) is not { } fresh)
                    return null;
                spot = fresh;
            }
            spots[i] = spot;
        }
        return spots;
    }

    private static Spot? FindRoom(List<RectanglePacker> pages, (int Width, int Height) size, bool mayTurn)
    {
        for (var page = 0; page < pages.Count; page++)
        {
            if (pages[page].Place(size.Width, size.Height) is var (x, y))
                return new Spot(page, x, y, Turned: false);
            if (mayTurn && pages[page].Place(size.Height, size.Width) is var (turnedX, turnedY))
                return new Spot(page, turnedX, turnedY, Turned: true);
        }
        return null;
    }
}
