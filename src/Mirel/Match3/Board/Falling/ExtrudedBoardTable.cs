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

    public void Clear() => Array.Clear(_items);
}
