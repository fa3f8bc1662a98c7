namespace Match3.ECS;

/// <summary>Something for each cell of the board and for the ring of cells around it.</summary>
public sealed class ExtrudedBoardTable<T>(int width, int height)
{
    private readonly int _width = width + 2;
    private readonly T?[] _items = new T?[(width + 2) * (height + 2)];

    public T? this[IntVector2 position]
    {
        get => this[position.x, position.y];
        set => this[position.x, position.y] = value;
    }

    public T? this[int x, int y]
    {
        get => _items[x + 1 + _width * (y + 1)];
        set => _items[x + 1 + _width * (y + 1)] = value;
    }

    /// <summary>The first cell that holds the item, column by column. Cells without one are not found by null.</summary>
    public IntVector2? KeyFor(T item)
    {
        if (item is null)
            return null;
        for (int x = -1; x < _width - 1; x++)
        {
            for (int y = -1; y < _items.Length / _width - 1; y++)
            {
                if (EqualityComparer<T>.Default.Equals(item, this[x, y]))
                    return new(x, y);
            }
        }
        return null;
    }

    public void Clear() => Array.Clear(_items);
}
