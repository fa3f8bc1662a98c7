namespace ContentBuilder.Pictures;

/// <summary>Finds room for rectangles in a page: keeps all largest free rectangles and takes the one that fits most tightly.</summary>
public sealed class RectanglePacker(int width, int height)
{
    private readonly List<Area> _free = [new(0, 0, width, height)];

    /// <returns>The upper left corner, or nothing when the page is too full.</returns>
    public (int X, int Y)? Place(int width, int height)
    {
        var best = (Left: int.MaxValue, Index: -1);
        for (var i = 0; i < _free.Count; i++)
            if (_free[i].Width >= width && _free[i].Height >= height)
            {
                var left = Math.Min(_free[i].Width - width, _free[i].Height - height);
                if (left < best.Left)
                    best = (left, i);
            }
        if (best.Index < 0)
            return null;
        var taken = new Area(_free[best.Index].X, _free[best.Index].Y, width, height);
        Take(taken);
        return (taken.X, taken.Y);
    }

    private void Take(Area taken)
    {
        foreach (var free in _free.Where(free => free.Overlaps(taken)).ToArray())
        {
            _free.Remove(free);
            AddFree(new(free.X, free.Y, taken.X - free.X, free.Height));
            AddFree(new(taken.Right, free.Y, free.Right - taken.Right, free.Height));
            AddFree(new(free.X, free.Y, free.Width, taken.Y - free.Y));
            AddFree(new(free.X, taken.Bottom, free.Width, free.Bottom - taken.Bottom));
        }
    }

    private void AddFree(Area area)
    {
        if (area.Width <= 0 || area.Height <= 0 || _free.Any(free => free.Contains(area)))
            return;
        _free.RemoveAll(area.Contains);
        _free.Add(area);
    }

    private readonly record struct Area(int X, int Y, int Width, int Height)
    {
        public int Right => X + Width;

        public int Bottom => Y + Height;

        public bool Overlaps(Area other) => X < other.Right && other.X < Right && Y < other.Bottom && other.Y < Bottom;

        public bool Contains(Area other) => X <= other.X && Y <= other.Y && Right >= other.Right && Bottom >= other.Bottom;
    }
}
